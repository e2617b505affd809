#include "story/tips/witch_controller.h"

#include "app/audio/music_manager.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/basics/random.h"
#include "engine/drawing/animator.h"
#include "engine/drawing/particles.h"
#include "engine/scene/object.h"

int NextClipNumber(int before, int count, Random& random) {
  if (count < 2) return 1;
  if (before < 1) return random.Range(1, count + 1);
  return (before - 1 + random.Range(1, count)) % count + 1;
}

void WitchController::Fields(FieldVisitor& field) {
  field("Trail", _trail);
  field("ClipsCount", _clipsCount);
}

// Sent by her animation clips.
void WitchController::Created() {
  On("TurnOnTrail", [this] { _trail->SetEnabled(true); });
  On("TurnOffTrail", [this] { _trail->SetEnabled(false); });
  On("PlaySleignBells", [] { MusicManager::PlaySingleSound("sleighbells"); });
}

void WitchController::Started() {
  if (!Player().GiveRewardForTheHalloweenUpdate) Run(PlayAnim());
}

Routine WitchController::PlayAnim() {
  for (int clip = 0;;) {
    clip = NextClipNumber(clip, _clipsCount, GameRandom());
    Get<Animator>()->SetInt("ClipNum", clip);
    co_await Seconds(1);
    Get<Animator>()->SetInt("ClipNum", 0);
    co_await Until([this] { return Get<Animator>()->Current() == "Idle"; });
    co_await Seconds(GameRandom().Range(3.0f, 7.0f));
  }
}
