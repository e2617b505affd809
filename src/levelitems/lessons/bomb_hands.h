#pragma once

#include "app/events/event.h"
#include "board/board_types.h"
#include "engine/scene/component.h"

class PowerUpUIButton;

// Base of the hands that show several times how to drag a bomb. The object "HandWithBomb" holds
// "Hand" and "Bomb"; "Explosion" marks where the bomb is dropped.
class BombHand : public Component {
 public:
  void Fields(FieldVisitor& field) override { field("showingAmount", _showingAmount); }

 protected:
  Routine Carry(Vec2 from, float seconds);
  Routine Drop();

  int _showingAmount = 3, _counter = 0;
};

// The lesson of level 2: all but the first crates are dark, and the hand moves from the bar to
// them, with arrows running ahead. It ends after a bomb is used, or after `showingAmount` runs.
class BombHandArrowTutorialController : public BombHand {
 public:
  void Started() override;
  void Step(float seconds) override;
  void InitAnimationActions();  // restarts the current run

 private:
  Routine Play();
  Routine RunArrows(Vec2 from);
  void EndLesson();

  BoardPos _goal;
  EventListener _events;
};

// Shows, on a picture of some chips, how to drop the bomb.
class BombHandTutorialController : public BombHand {
 public:
  void Started() override { Run(Play()); }

 private:
  Routine Play();
};

// Covers the bomb's button above a fader, and passes touches on to it.
class BombPowerupTutorialBtn : public Component {
 public:
  void Started() override;
  void LateStep(float seconds) override;
  void PointerClick(const PointerEvent& event) override;
  void BeginDrag(const PointerEvent& event) override;

 private:
  Ref<PowerUpUIButton> _powerUpBtn;
};
