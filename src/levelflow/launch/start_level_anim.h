#pragma once

#include "data/level_time.h"
#include "engine/scene/component.h"
#include "hud/docks/rune_dock.h"

// The banner that opens a level with its number and its bonus goal. The level begins when it has
// closed.
class StartLevelAnim : public Component {
 public:
  void Created() override;
  void Started() override { Run(Play()); }

 private:
  Routine Play();
  void ShowGoal();
  void FlyIn();
  void HideAnim();

  Ref<Object> _textsContainer;
  Ref<RuneDock> _runes;
  TimeStopHold _timeStop;
};
