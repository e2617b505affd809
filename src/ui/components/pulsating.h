#pragma once

#include "engine/scene/component.h"

// Draws the eye to a button.
class PulsatingButton : public Component {
 public:
  void Started() override;
};

// Lets a text breathe.
class PulsatingText : public Component {
 public:
  void Started() override { Grow(); }

 private:
  void Grow();
};

// Turns all the time, such as a loading sign.
class CircleLoadingAnim : public Component {
 public:
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override { field("Speed", _speed); }

 private:
  float _speed = -100;  // degrees a second
};

// Moves along all the time, such as a cloud, and comes back from the other side.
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
