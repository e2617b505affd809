#pragma once

#include "app/events/event.h"
#include "board/board_types.h"
#include "engine/scene/component.h"

class PowerUpUIButton;

// Base of the hands that show, some times over, how a bomb is dragged. The object "HandWithBomb"
// holds "Hand" and "Bomb"; "Explosion" lies where it is dropped.
class BombHand : public Component {
 public:
  void Fields(FieldVisitor& field) override { field("showingAmount", _showingAmount); }

 protected:
  Routine Carry(Vec2 from, float seconds);
  Routine Drop();

  int _showingAmount = 3, _counter = 0;
};

// The lesson of level 2: all but the first crates is dark, and the hand goes from the bar to them,
// with arrows running ahead. A bomb ends it, or the player has seen that often enough.
class BombHandArrowTutorialController : public BombHand {
 public:
  void Started() override;
  void Step(float seconds) override;
  void InitAnimationActions();  // begins the current run anew

 private:
  Routine Play();
  Routine RunArrows(Vec2 from);
  void EndLesson();

  BoardPos _goal;
  EventListener _events;
};

// On a page it drops the bomb on a group of chips.
class BombHandTutorialController : public BombHand {
 public:
  void Started() override { Run(Play()); }

 private:
  Routine Play();
};

// Lies over the bomb's button where a fader covers that, and passes touches on to it.
class BombPowerupTutorialBtn : public Component {
 public:
  void Started() override;
  void LateStep(float seconds) override;
  void PointerClick(const PointerEvent& event) override;
  void BeginDrag(const PointerEvent& event) override;

 private:
  Ref<PowerUpUIButton> _powerUpBtn;
};
