#pragma once

#include "engine/machine/audio.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/clock_stop.h"

// Stops the game's clock while another program is in front, and pauses its object's voice
// whenever the clock is stopped.
class StoryPause : public Component {
 public:
  void Created() override {
    _clockStop = GetObject().AddComponent<ClockStop>();
    _clockStop->SetEnabled(false);
  }
  void LateStep(float) override {
    _clockStop->SetEnabled(Scenes().InFrontSince() > GameClock().UnscaledTime());
    GameClock().Scale() == 0 ? Get<AudioSource>()->Pause() : Get<AudioSource>()->Resume();
  }
  void Disabled() override { _clockStop->SetEnabled(false); }

 private:
  Ref<ClockStop> _clockStop;
};
