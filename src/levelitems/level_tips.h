#pragma once

#include <string>

#include "data/player_settings.h"
#include "story/tips/tips.h"

// How the bar, the bag and the pop-ups take part in the tips of the first levels.

inline bool IsOnLevel(int level) {
  return Player().CurrentLevelNumber == level;
}

// The player has done what a darkened board asked for.
inline void EndLesson(const std::string& id) {
  CloseTutorialFader();
  Player().SetTutorialShowed(id);
  ReleaseTips(id);
}
