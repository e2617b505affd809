#pragma once

#include <string>
#include <vector>

#include "engine/basics/math.h"
#include "engine/files/named_fields.h"
#include "engine/scene/component.h"

struct Device;

// Screens of phones that don't report which parts a notch or rounded corners cover:
// "Data/SafeAreaData".
struct SafeAreaTable {
  struct Maker {
    std::string name;                 // the first word of the device's model
    std::vector<std::string> models;  // those with a notch
    void Fields(FieldVisitor& field) { FIELDS(name, models); }
  };
  struct Screen {
    Vec2 size, safeSize;
    std::vector<Maker> makers;
    void Fields(FieldVisitor& field) { FIELDS(size, safeSize, makers); }
  };
  std::vector<Screen> screens;
  void Fields(FieldVisitor& field) { field("screens", screens); }
};

// The part of the screen that nothing covers, at full height: the phone is held sideways.
Rect SafeAreaOf(const Device& device, const SafeAreaTable& table);
// How many pixels to leave free at the left, and at the right.
float NotchInset(const Device& device, const Rect& safeArea);

// Moves an element at the left or right edge of the screen out of the way of a notch.
class CheckScreenSafeArea : public Component {
 public:
  void Started() override;
  void Fields(FieldVisitor& field) override { field("MoveX", _moveX); }

  // Sliding panels add it to their final position.
  Vec2 GetOffsetForNotchedScreen() const;

 private:
  bool _moveX = true;
};
