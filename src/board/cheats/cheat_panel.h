#pragma once

#include "engine/basics/math.h"
#include "engine/scene/component.h"

// A panel of buttons for whoever tests levels. It slides in from the side; the panels around the
// board show it only while cheats are switched on.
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

// Says for a moment whether cheats are switched on.
class CheatsEnabledController : public Component {
 public:
  void Started() override;
};

// The name of the level being played, and the way to the list of all levels
class MatchBoardGUI : public Component {
 public:
  void Created() override;
  void Started() override;
};
