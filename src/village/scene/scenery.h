#pragma once

#include "engine/drawing/drawable.h"

// Bobs a little while its picture is on the screen.
class Cloud : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;

 private:
  Routine Bob();

  Vec2 _rest;
  float _moveTime = 1;
  RoutineHandle _bobbing;
};

// A picture that scrolls through its frame endlessly, such as water or mist.
class ScrollSprite : public SpriteRenderer {
 public:
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter) override;

 private:
  float _scrollSpeed = 0;    // widths per second, to the left
  float _currentOffset = 0;  // 0 to 1
};

// The valley brightens with every building: the pictures inside it lose their gloom, and the
// mist lifts.
class VillageMood : public Component {
 public:
  void Started() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;

 private:
  void Show();

  Color _gloom;
  Ref<Object> _mist;
  float _cheer = 0;  // 0 to 1
};
