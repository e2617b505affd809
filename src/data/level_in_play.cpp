#include "data/level_in_play.h"

#include <utility>

#include "app/events/event_manager.h"
#include "data/level_resources.h"
#include "data/user_data.h"

LevelInPlay& TheLevelInPlay() {
  static LevelInPlay level;
  return level;
}

void LevelInPlay::Begin(std::shared_ptr<UserData> player) {
  _player = std::move(player);
  _state = State::Running;
}

bool LevelInPlay::Finish() {
  if (!IsRunning()) return false;
  _state = State::Finished;
  _player->IsLevelFinished = true;
  _player->CopyItemsToInventory();
  return true;
}

void LevelInPlay::Leave() {
  BringRecordUpToDate();
  if (IsRunning() || _state == State::Won) CreditLevelResources(*_player);
  if (_state == State::Won) _player->SavedActiveLevelData = {};
  Forget();
}

void LevelInPlay::TakeUpAgain() {
  if (_state == State::Dropped) _state = State::Running;
}

void LevelInPlay::Store(const std::function<void()>& write) {
  BringRecordUpToDate();
  if (IsRunning()) {
    CreditLevelResources(*_player);
    write();
    TakeBackLevelResources(*_player);
  } else if (_state == State::Won) {
    CreditLevelResources(*_player);
    SavedLevelData shown = std::exchange(_player->SavedActiveLevelData, {});
    write();
    _player->SavedActiveLevelData = std::move(shown);
  } else {
    write();
  }
}

void LevelInPlay::BringRecordUpToDate() {
  if (IsRunning()) EventManager::OnNeedSaveLevelEvent.Call();
  if (_state == State::Finished) RecordWin();  // the event may also have finished it
}

// Happens before the player presses the last button. The window still counts the collected
// resources, and may add some.
void LevelInPlay::RecordWin() {
  EventManager::OnFinishLevelButtonPressed.Call();
  SavedLevelData shown = _player->SavedActiveLevelData;
  _player->OnWinLevel(std::to_string(_player->CurrentLevelNumber));
  _player->SavedActiveLevelData = std::move(shown);
}

bool LevelInPlay::NoteWin(const UserData& player) {
  return &player != _player.get() || std::exchange(_state, State::Won) != State::Won;
}

void LevelInPlay::NoteCleared(const UserData& player) {
  const bool isOpen = IsRunning() || _state == State::Finished;
  if (isOpen && &player == _player.get()) _state = State::Dropped;
}
