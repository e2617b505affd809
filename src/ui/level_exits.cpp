#include "ui/level_exits.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"

void EnterScene(UIConsts::SCENE_ID scene) {
  GameManager::Flow().SceneToTransit = scene;
  GameManager::Flow().TransitToScene(scene);
}

void DropAttempt() {
  UserData& player = Player();
  EventManager::OnCommitResourcesEvent.Call();
  player.ClearSavedLevel();
  ++player.RestartCounter;
  player.ResurrectionsWithAds = 0;
  player.StartLevelTime = player.SavedTimeForLevel = 0;
  player.ObstacleItems.clear();
}

void SaveProgress(std::function<void(bool success)> done) {
  const auto answer = [done = std::move(done)](bool success) {
    if (!success) LogError("Success=false");
    if (done) done(success);
  };
  Settings().Save(answer, true);
}

void SaveAndEnterScene(UIConsts::SCENE_ID scene, std::function<void()> stayed) {
  SaveProgress([scene, stayed = std::move(stayed)](bool success) {
    if (success) return EnterScene(scene);
    TheLevelInPlay().TakeUpAgain();
    if (stayed) stayed();
  });
}
