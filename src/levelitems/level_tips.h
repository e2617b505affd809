#pragma once

#include <string>

#include "data/player_settings.h"
#include "story/tips/tips.h"

// Helpers for the tips that the bar, the bag and the pop-ups show in the first levels.

inline bool IsOnLevel(int level) {
  return Player().CurrentLevelNumber == level;
}

// Called when the player has done what a lesson on the darkened board asked for.
inline void EndLesson(const std::string& id) {
  CloseTutorialFader();
  Player().SetTutorialShowed(id);
  ReleaseTips(id);
}
