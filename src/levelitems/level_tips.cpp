#include "levelitems/level_tips.h"

#include "app/events/event_manager.h"
#include "data/player_settings.h"

bool IsOnLevel(int level) {
  return Player().CurrentLevelNumber == level;
}

bool WasTipSeen(const std::string& id) {
  return Player().IsTutorialShowed(id);
}

bool IsTipOnScreen(const std::string& id) {
  return IsTipShowing(id);
}

void AskForTip(const std::string& id, EventData details) {
  details.Set("id", id);
  EventManager::OnTutorialNeededEvent.Call(details);
}

bool IsBoardDarkened() {
  return HasTutorialFader();
}

void EndLesson(const std::string& id) {
  CloseTutorialFader();
  Player().SetTutorialShowed(id);
  DropTipHold(id);
}

void DropTipHold(const std::string& id) {
  ReleaseTips(id);
}
