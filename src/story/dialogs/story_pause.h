#pragma once

#include "engine/machine/audio.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/clock_stop.h"

// Beside the voice that tells the story, which waits for whoever hears it: the game's time stands
// while another program is in front, and whenever it stands, the voice does.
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
