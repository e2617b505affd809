#include "minigames/village_minigame/minigame_button_script.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/match_prefabs_cache.h"
#include "data/player_settings.h"
#include "engine/ui/controls.h"
#include "minigames/mini_games_levels_container.h"
#include "minigames/minigame_kinds.h"
#include "minigames/village_minigame/minigame_start_window.h"
#include "story/tips/tips.h"

namespace {

const VillageMinigame& OfferedGame() {
  const VillageMinigame* game = FindVillageMinigame(Player().CurrentVillageMinigame);
  return game ? *game : *FindVillageMinigame(EMinigameType::Difference);
}

// After its last level, a kind starts again with the first.
void CheckLevelNumber(EMinigameType kind) {
  int& level = Player().VillageMinigameLevels[kind];
  if (level >= MiniGamesLevelsContainer::Count(kind)) level = 0;
}

}  // namespace

void MinigameButtonScript::Created() {
  Get<Button>()->OnClick([this] { MinigameButtonOnClick(); });
  _events.On(EventManager::OnMinigameStartWindowNeeded, [this] { ShowMinigameStartWindow(); });
}

void MinigameButtonScript::Started() {
  Find<Image>("Character")->SetSprite(MatchPrefabsCache::GetChipSprite(OfferedGame().portrait));
}

void MinigameButtonScript::MinigameButtonOnClick() {
  if (!GameManager::Flow().IsClickAllowed(Name())) return;
  MusicManager::PlaySound("button_click");
  Player().SetTutorialShowed(TutorialConsts::TUTORIAL_91);
  CloseTip(TutorialConsts::TUTORIAL_91);

  const VillageMinigame& game = OfferedGame();
  Player().CurrentVillageMinigame = game.type;
  CheckLevelNumber(game.type);
  if (Player().IsDialogShowed(game.introDialogue)) return ShowMinigameStartWindow();
  // The village asks for the start window when the dialogue has ended.
  EventManager::OnMinigameDialogueNeeded.Call({{"dialogueName", game.introDialogue}});
}

void MinigameButtonScript::ShowMinigameStartWindow() {
  if (!_startWindow) _startWindow = MinigameStartWindow::Open();
}
