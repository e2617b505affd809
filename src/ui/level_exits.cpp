#include "ui/level_exits.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/level_board.h"
#include "board/match_board_data.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"

void EnterScene(UIConsts::SCENE_ID scene) {
  GameManager::Flow().SceneToTransit = scene;
  GameManager::Flow().TransitToScene(scene);
}

void SaveAndGoHome() {
  EnterScene(UIConsts::SCENE_ID::VILLAGE);
  Settings().Save();
}

void GiveUpAttempt(UIConsts::SCENE_ID next, std::function<void()> stayed) {
  UserData& player = Player();
  const auto before = std::make_shared<const UserData>(player);
  EventManager::OnCommitResourcesEvent.Call();
  // Keeps what was paid for: the map of the runes, and a running freezer, which can be used
  // again.
  const bool hasMap = player.EyeBallMapOpened;
  player.ClearSavedLevel();
  player.EyeBallMapOpened = hasMap;
  if (LevelData().doubleResouceTimerData.timeAndMovesFreezed) ++player.FreezePowerupCount;
  ++player.RestartCounter;
  player.ResurrectionsWithAds = 0;
  const auto answer = [next, before, stayed = std::move(stayed)](bool isSaved) {
    if (isSaved) return EnterScene(next);
    Player() = *before;
    TheLevelInPlay().TakeUpAgain();
    if (stayed) stayed();
  };
  // A frame later, to include the caller's remaining changes.
  GameClock().AfterUnscaled(0, [next, answer] {
    next == UIConsts::SCENE_ID::VILLAGE ? SaveAndGoHome()
                                        : Settings().Save(SaveTo::Account, answer);
  });
}
