#include "app/start_game_point.h"

#include "app/audio/music_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/loading/loading_overlay.h"
#include "app/localization/localer.h"
#include "engine/machine/platform.h"
#include "engine/time/tween.h"

void StartGamePoint::Fields(FieldVisitor& field) {
  field("StartingScene", _startingScene);
}

void StartGamePoint::Created() {
  if (Prefs().Has("SystemLanguage")) {
    Localer::Init();
  } else {
    Localer::SetSystemLanguage();
  }
  GameManager::Instance()->FirstInit();
  MusicManager::InitMusicManager();
}

void StartGamePoint::Started() {
  if (_startingScene != UIConsts::SCENE_ID::NONE) Run(LeaveWhenReady());
}

Routine StartGamePoint::LeaveWhenReady() {
  co_await NextFrame();
  co_await Until([] { return GameManager::Instance()->IsInitialized(); });
  // The loading screen stays until it can fade into the new scene.
  Object& screen = GetObject();
  Scenes().KeepAcrossScenes(&screen);
  MusicManager::PlayMapTrack();
  GameManager::Flow().TransitToScene(_startingScene);
  const std::string startScene = Scenes().CurrentScene();
  co_await Until([&startScene] { return Scenes().CurrentScene() != startScene; });
  // Under a new player's loading card, it would show through.
  const Ref<LoadingOverlay> card = Scenes().FindComponent<LoadingOverlay>();
  const float fade = card && card->IsShown() ? 0 : 0.5f;
  FadeGroupTo(&screen, 0, fade);
  Scenes().Destroy(&screen, fade);
}
