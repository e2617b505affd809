#pragma once

#include <string_view>

#include "engine/basics/ref.h"

class Object;

// The one golden arrow of a visit. Once it has been made, no other comes until it is removed.
class GoldenArrow {
 public:
  bool IsMade() const { return static_cast<bool>(_arrow); }

  void PointAtNextLevel();
  void PointAtDock(std::string_view button);  // of the gems panel
  void Remove();

 private:
  bool Make(const Object* target, int side);

  Ref<Object> _arrow, _hintPanel;
};
