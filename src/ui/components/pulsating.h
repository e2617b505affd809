#pragma once

#include "engine/scene/component.h"

// Draws attention to a button.
class PulsatingButton : public Component {
 public:
  void Started() override;
};

// Makes a text shrink and grow.
class PulsatingText : public Component {
 public:
  void Started() override { Grow(); }

 private:
  void Grow();
};

// Rotates all the time, like a loading sign.
class CircleLoadingAnim : public Component {
 public:
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override { field("Speed", _speed); }

 private:
  float _speed = -100;  // degrees a second
};

// Drifts all the time, like a cloud, and comes back from the other side.
class Drift : public Component {
 public:
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override {
    field("Speed", _speed);
    field("Reach", _reach);
  }

 private:
  float _speed = 0.2f;  // a second, to the right
  float _reach = 14;    // to both sides of the middle
};
