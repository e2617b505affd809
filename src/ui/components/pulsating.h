#pragma once

#include "engine/component.h"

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
