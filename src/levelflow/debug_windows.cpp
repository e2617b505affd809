#include "levelflow/debug_windows.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/level/level_files.h"
#include "board/level/level_summary.h"
#include "board/level/map_reader.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "levelflow/finish/finish_level_anim.h"
#include "ui/base_ui_controller.h"
#include "ui/debug_list.h"
#include "ui/ui_creator.h"

using FORM_ID = UIConsts::FORM_ID;

namespace {

constexpr int kFewestMoves = 25;  // made up, as no map of the campaign is a challenge

void PretendLevelWasPlayed() {
  const auto level = std::make_shared<MatchBoardData>();
  level->Scores = ScoresData(2000);
  level->Scores.StarPoints = 1200;
  level->MoveCount = level->MovesUsed = 24;
  level->FewestMoves = kFewestMoves;
  level->BadgeStatistic = {.TrasureChestsTotal = 2,
                           .TrasureChestsOpened = 1,
                           .ClearedCrates = 12,
                           .TotalCrates = 12,
                           .GroundTilesTotal = 140,
                           .GroundTilesCollected = 131};
  Player().SetMatchBoardData(level, &level->BadgeStatistic);
}

// Describes the player's next level, which the save doesn't know before it was entered.
EventData OfferOf(std::string_view type) {
  UserData& player = Player();
  const std::string file = LevelFiles().GetLevelFile(player.GetNeededRandomLevelIndex(), player);
  const auto text = Resources().Text("Data/Levels/" + file);
  if (const auto map = text ? ReadMap(file, *text) : std::nullopt) {
    MatchLevelInfo info = SummaryOf(*map, player.CurrentLevelNumber);
    if (type == "challenge") info.FewestMoves = kFewestMoves;
    Settings().OnMapLoadComplete(info);
  }
  return {{"level", player.CurrentLevelNumber}, {"type", type}};
}

void OpenTemplate(const std::string& path, const EventData& request = {}) {
  PretendLevelWasPlayed();
  BaseUIController* window =
      Scenes().FindComponent<UICreator>()->ShowWindowFromTemplate("Prefabs/UI/" + path);
  if (!window) return;
  window->FormID = FORM_ID::NONE;
  window->Dynamic = true;
  window->OpenForm(request);
}

void ShowGoalReached() {
  Object* canvas = GameManager::Flow().UiCreator()->currentCanvas.Get();
  Object* popup = Scenes().Make("Prefabs/UI/finishlevel_window/FinishLevelAnim", canvas);
  if (popup) popup->Get<FinishLevelAnim>()->Play();
}

}  // namespace

void AddLevelFlowToDebugList() {
  AddToDebugList("Play", [] { OpenWindow(FORM_ID::PLAY_WINDOW, OfferOf("normal")); });
  AddToDebugList("Cave", [] { OpenWindow(FORM_ID::SPECIAL_PLAY_WINDOW, OfferOf("cave")); });
  AddToDebugList("Challenge", [] {
    OpenTemplate("special_play_window/ChallengePlayWindow", OfferOf("challenge"));
  });
  AddToDebugList("NoMove", [] { OpenWindow(FORM_ID::NOMOVE_WINDOW); });
  AddToDebugList("Resurrect", [] { OpenTemplate("nomove_window/ResurrectWindow"); });
  AddToDebugList("GoalReached", ShowGoalReached);
  AddToDebugList("Result", [] {
    OpenTemplate("statistic_window/StatisticWindow", {{"giveMoveBonus", true}});
  });
  AddToDebugList("CaveResult", [] { OpenTemplate("statistic_window/CaveStatisticWindow"); });
  AddToDebugList("ChallengeResult",
                 [] { OpenTemplate("statistic_window/ChallengeStatisticWindow"); });
}
