#pragma once

#include <string_view>

#include "engine/basics/ref.h"

class Object;

// The one golden arrow of a visit. Once it has been made, no other comes until it is forgotten.
class GoldenArrow {
 public:
  bool IsMade() const { return _isMade; }

  void PointAtNextLevel();
  void PointAtDock(std::string_view button);  // of the gems panel
  void Forget() { _isMade = false; }          // whoever hides it also destroys it
  void Remove();

 private:
  bool Make(const Object* target, int side);

  bool _isMade = false;
  Ref<Object> _arrow, _hintPanel;
};
