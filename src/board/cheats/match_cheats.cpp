#include "board/cheats/match_cheats.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "app/events/event_manager.h"
#include "app/ui_consts.h"
#include "board/match_board.h"
#include "board/steps/take_steps.h"
#include "data/level_resources.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/basics/log.h"
#include "engine/machine/input.h"

namespace {

constexpr float kRefreshDelay = 1;
constexpr float kSpeedStep = 0.1f;

void SetChip(MatchBoard& board, int chip) {
  Cell& cell = *board.CellOnMouse;
  if (cell.Locked || !cell.Enabled || !cell.IsChip()) return;
  board.SetChip(cell, chip);
  if (cell.IsGlowingChip()) board.View().SpecialChipMade(cell);
}

void RefreshLater(MatchBoard& board) {
  board.AddParalelAction(std::make_shared<ExecuteAction>(
      [&board] { board.SetMustRefresh(RefreshType::RT_Normal); }, kRefreshDelay));
}

// Takes all tiles whose type is in the range, in the part that is in play.
void CollectTiles(MatchBoard& board, TileType from, TileType to) {
  for (Cell& cell : board.Cells()) {
    const bool isNear =
        board.IsCellInActiveRect(cell) && cell.AreaIndex == board.MatchBoardData().ActiveArea;
    if (!isNear || cell.TileType < from || cell.TileType > to) continue;
    board.AddParalelAction(std::make_shared<GetTileAction>(board, cell));
  }
  RefreshLater(board);
}

void OpenChestsAndVeins(MatchBoard& board) {
  for (const Cell& cell : board.Cells()) {
    if (!board.IsCellInActiveRect(cell)) continue;
    if (cell.TileAttributes.Has(CellAttribute::CA_TC_Start)) {
      board.SetBoardValue(BoardValueType::BVT_UnlockTreasureChestByCheat, 0, 0, cell.BoardPos);
    }
  }
  for (const ResourceVein& vein : board.MatchBoardData().ResourceVeinsData) {
    const Cell* center = board.GetCell(vein.CenterPos());
    if (!center || !board.IsCellInActiveRect(*center)) continue;
    board.SetBoardValue(BoardValueType::BVT_DepleteVeinByCheat, 0, 0, vein.CenterPos());
  }
  RefreshLater(board);
}

void MoveByArrows(MatchBoard& board) {
  constexpr std::pair<std::string_view, BoardPos> kSteps[] = {
      {"Up", {0, -3}}, {"Down", {0, 3}}, {"Left", {-3, 0}}, {"Right", {3, 0}}};
  for (const auto& [key, step] : kSteps) {
    if (!GameInput().KeyHeld(key)) continue;
    board.SetBoardValue(BoardValueType::BVT_MoveByArrows, 0, 0, board.CenterPos() + step);
  }
}

bool IsCtrlHeld() {
  return GameInput().KeyHeld("Left Ctrl");
}

void MeetAllGoals(MatchBoardData& data) {
  constexpr int kPointsLess = 250;
  BadgeStatistic& goals = data.BadgeStatistic;
  goals.GroundTilesCollected = goals.GroundTilesTotal;
  goals.TrasureChestsOpened = goals.TrasureChestsTotal;
  goals.ResourceVeinsDepleted = goals.ResourceVeinsTotal;
  goals.ItemsInStonesCollected = goals.ItemsInStonesTotal;
  goals.ClearedCrates = goals.TotalCrates;
  goals.ClearedLevelTiles = goals.TotalLevelTiles;
  goals.Badge = true;
  goals.MapExplored = 100;
  data.Scores.StarPoints -= kPointsLess;
}

void Win(MatchBoard& board, int stars, bool withAllGoals = IsCtrlHeld()) {
  MatchBoardData& data = board.MatchBoardData();
  data.Scores.Stars = stars;
  if (stars == 0) data.Scores.StarPoints = 0;
  if (withAllGoals) MeetAllGoals(data);
  board.BoardState = GameBoardState::GBS_BlowingAllBeforeFinish;
  board.SetBoardValue(BoardValueType::BVT_AllLevelStuffCleared);
}

void CompleteAllLevels(MatchBoard& board) {
  constexpr int kLevels = 200, kCompleted = 2;
  UserData& player = board.Player();
  for (int level = 1; level <= kLevels; ++level) {
    MapPointData& point = player.MapPointsData[std::to_string(level)];
    point.Id = std::to_string(level);
    point.Stars = 3;
    point.State = kCompleted;
    point.AnimationShowed = true;
    point.Badge = level > 1 || IsCtrlHeld();
  }
  for (const char* ending : {"final_king", "final_200", "final_not_200"}) {
    std::erase(player.TutorialsShowed, ending);
  }
}

void NormalSpeed(MatchBoard&) {
  GameClock().SetScale(1);
}
void Faster(MatchBoard&) {
  GameClock().SetScale(GameClock().Scale() + kSpeedStep);
}
void Slower(MatchBoard&) {
  GameClock().SetScale(std::max(GameClock().Scale() - kSpeedStep, 0.0f));
}

void Save(MatchBoard& board) {
  board.SaveCurrentLevel();
  Settings().Save();
}

void AddResources(MatchBoard& board) {
  for (const auto kind : {ResourceType::Gold, ResourceType::Wood, ResourceType::Stone}) {
    GainInLevel(board.Player(), kind, 1000);
  }
}

void RunOutOfTime(MatchBoard& board) {
  board.Player().TimeEnded = true;
  EventManager::OnOpenFormNeededEvent.Call({{"form", UIConsts::FORM_ID::OUT_OF_TIME_WINDOW}});
}

void GiveMoves(MatchBoard& board) {
  if (board.Player().TimedMode) return;
  board.MatchBoardData().MoveCount = 16;
  EventManager::OnChangeMovesEvent.Call();
}

struct Cheat {
  std::string_view key;
  void (*run)(MatchBoard&);
};
constexpr Cheat kCheats[] = {
    {"1", [](MatchBoard& board) { SetChip(board, 1); }},
    {"2", [](MatchBoard& board) { SetChip(board, 2); }},
    {"3", [](MatchBoard& board) { SetChip(board, 3); }},
    {"4", [](MatchBoard& board) { SetChip(board, 4); }},
    {"5", [](MatchBoard& board) { SetChip(board, MatchConsts::SCT_Amphora); }},
    {"6", [](MatchBoard& board) { SetChip(board, MatchConsts::SCT_Bomb); }},
    {"K", [](MatchBoard& board) { board.CellOnMouse->HiddenItem = ItemType::OB_crank_wheel; }},
    {"R",
     [](MatchBoard& board) {
       CollectTiles(board, TileType::TT_LevelTile, TileType::TT_LevelTile);
     }},
    {"A",
     [](MatchBoard& board) { CollectTiles(board, TileType::TT_Ground, TileType::TT_TopDirt); }},
    {"W", OpenChestsAndVeins},
    {"H", CompleteAllLevels},
    {"Home", NormalSpeed},
    {"\\", NormalSpeed},
    {"PageUp", Faster},
    {"]", Faster},
    {"PageDown", Slower},
    {"[", Slower},
    {"Return", [](MatchBoard& board) { board.MatchOnCheat(); }},
    {"P", [](MatchBoard& board) { board.MatchCore.NoMoreMove(); }},
    {"M", GiveMoves},
    {"O", RunOutOfTime},
    {"S", Save},
    {"=", AddResources},
    {"G", [](MatchBoard& board) { board.Player().AddGems(100); }},
    {"F1",
     [](MatchBoard& board) { MatchCheats::UnlockPowerUp(board.Player(), PowerUpType::Bomb); }},
    {"F2",
     [](MatchBoard& board) { MatchCheats::UnlockPowerUp(board.Player(), PowerUpType::Boots); }},
    {"F3",
     [](MatchBoard& board) { MatchCheats::UnlockPowerUp(board.Player(), PowerUpType::Lightning); }},
    {"F4",
     [](MatchBoard& board) { MatchCheats::UnlockPowerUp(board.Player(), PowerUpType::Wind); }},
    {"F5",
     [](MatchBoard& board) { MatchCheats::UnlockPowerUp(board.Player(), PowerUpType::Zoom); }},
    {"F6",
     [](MatchBoard& board) { MatchCheats::UnlockPowerUp(board.Player(), PowerUpType::Tornado); }},
    {"F7",
     [](MatchBoard& board) {
       MatchCheats::UnlockPowerUp(board.Player(), PowerUpType::Morningstar);
     }},
    {"F9", [](MatchBoard& board) { Win(board, 0); }},
    {"F10", [](MatchBoard& board) { Win(board, 1); }},
    {"F11", [](MatchBoard& board) { Win(board, 2); }},
    {"F12", [](MatchBoard& board) { Win(board, 3); }},
};

}  // namespace

void MatchCheats::CheckMatchCheats(MatchBoard& board) {
  if (!IsCheatEnabled) return;
  GameInput().SetMultiTouch(true);  // otherwise a level handles only one finger
  const std::vector<Touch>& fingers = GameInput().Touches();
  if (std::ranges::count(fingers, Touch::Phase::Began, &Touch::phase) > 0) {
    if (fingers.size() == 3) {
      LogInfo("powerupsunlocked");
      UnlockAllPowerUps(board.Player());
    }
    if (fingers.size() == 4) Win(board, 3, true);
  }
  if (!board.CellOnMouse) return;
  MoveByArrows(board);
  for (const Cheat& cheat : kCheats) {
    if (GameInput().KeyPressed(cheat.key)) cheat.run(board);
  }
}

void MatchCheats::UnlockPowerUp(UserData& player, PowerUpType type) {
  const bool isNew = player.PowerUpsState[type] < 0;
  if (isNew) player.PowerUpsState[type] = 1;
  player.PowerUpCounter[type] = 1;
  EventManager::OnPowerUpChangedEvent.Call(isNew ? EventData{{"ShowUnlockAnim", true}}
                                                 : EventData{});
}

void MatchCheats::UnlockAllPowerUps(UserData& player) {
  using enum PowerUpType;
  for (const auto type : {Bomb, Boots, Lightning, Morningstar, Tornado, Wind, Zoom}) {
    UnlockPowerUp(player, type);
  }
}

void MatchCheats::CheckCheatcode(char letter) {
  InputCheatcode += letter;
  if (!UnlockCheatcode.starts_with(InputCheatcode)) InputCheatcode.assign(1, letter);
}
