#include "levelitems/level_tips.h"

#include "app/events/event_manager.h"
#include "data/lists.h"
#include "data/player_settings.h"

bool IsOnLevel(int level) {
  return Player().CurrentLevelNumber == level;
}

bool WasTipSeen(const std::string& id) {
  return Player().IsTutorialShowed(id);
}

bool IsTipOnScreen(const std::string&) {
  return false;  // TODO(tips): Tutorials::Instance()->CurrentTutorials has the id
}

void AskForTip(const std::string& id, EventData details) {
  details.Set("id", id);
  EventManager::OnTutorialNeededEvent.Call(details);
}

void CloseTip(const std::string& id) {
  EventManager::OnTutorialCloseNeededEvent.Call({{"id", id}});
}

void MarkTipSeenForGood(const std::string& id) {
  AddOnce(Player().TutorialsShowed, id);
}

bool IsBoardDarkened() {
  return false;  // TODO(tips): Tutorials::Instance()->CurrentFader
}

void EndLesson(const std::string& id) {
  // TODO(tips): close Tutorials::Instance()->CurrentFader
  Player().SetTutorialShowed(id);
  DropTipHold(id);
}

void DropTipHold(const std::string&) {
  // TODO(tips): remove the id from Tutorials::Instance()->CurrentTutorials
}
