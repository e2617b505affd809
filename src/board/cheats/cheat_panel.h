#pragma once

#include "engine/basics/math.h"
#include "engine/scene/component.h"

// A panel of buttons for testing levels. It slides in from the side, and is shown only while
// cheats are on.
class CheatPanel : public Component {
 public:
  void Created() override;
  void Started() override;
  void Fields(FieldVisitor& field) override;

 private:
  void Slide(bool open);
  void ShowExperiment();

  Vec2 _openPos, _closePos;
  bool _opened = false;
};

// Shows for a moment whether cheats are on.
class CheatsEnabledController : public Component {
 public:
  void Started() override;
};

// The name of the level being played, and a button for the list of all levels
class MatchBoardGUI : public Component {
 public:
  void Created() override;
  void Started() override;
};
