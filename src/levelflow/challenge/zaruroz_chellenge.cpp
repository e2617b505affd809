#include "levelflow/challenge/zaruroz_chellenge.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/scene/object.h"
#include "engine/ui/label.h"
#include "levelflow/level_figures.h"

void ZarurozChellenge::Started() {
  if (GameManager::Flow().GetCurrentScene() != UIConsts::SCENE_ID::VAZUR3_CHALLANGE) return;
  _events.On(EventManager::OnEventToZarurozDialog, [this](const EventData& data) {
    const std::string command = data.Get<std::string>("command");
    if (command == "show") Appear();
    if (command == "update") ShowMovesLeft();
  });
  TryInit();
}

void ZarurozChellenge::TryInit() {
  constexpr float kPause = 0.5f;
  if (!LevelBoard()) {
    After(kPause, [this] { TryInit(); });
    return;
  }
  Find<Label>("BubbleText")->SetText(Localer::GetText("ZarurozChallenge", LevelData().FewestMoves));
  ShowMovesLeft();
}

void ZarurozChellenge::Appear() {
  constexpr int kFirstChallenge = 11;
  GameManager& game = *GameManager::Instance();
  FadeGroupTo(&GetObject(), 1, 0.5f);
  if (!Player().IsTutorialShowed("22") && LevelData().LevelType == LevelType::Challenge) {
    game.ShowTutorialDelayed("22", 0.5f);
  }
  if (!Player().IsTutorialShowed("7") && Player().CurrentLevelNumber == kFirstChallenge) {
    game.ShowTutorialDelayed("7", 0.6f);
  }
}

void ZarurozChellenge::ShowMovesLeft() {
  const int left = std::max(0, LevelData().FewestMoves - LevelData().MovesUsed);
  Find<Label>("MovesText")->SetText(Localer::GetText("ZarurozChallengeRemeining", left));
}
