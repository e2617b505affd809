#include "board/cheats/match_cheats.h"

#include "app/events/event_manager.h"
#include "app/ui_consts.h"
#include "board/match_board.h"
#include "board/steps/take_steps.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/basics/log.h"
#include "engine/machine/input.h"

namespace {

constexpr float kRefreshDelay = 1;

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

// Takes the tiles from one type to another in the part that is in play.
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

void MoveBy(MatchBoard& board, BoardPos step) {
  board.SetBoardValue(BoardValueType::BVT_MoveByArrows, 0, 0, board.CenterPos() + step * 3);
}

void Win(MatchBoard& board, int stars) {
  BadgeStatistic& goals = board.MatchBoardData().BadgeStatistic;
  goals.GroundTilesCollected = goals.GroundTilesTotal;
  goals.TrasureChestsOpened = goals.TrasureChestsTotal;
  goals.ResourceVeinsDepleted = goals.ResourceVeinsTotal;
  goals.ItemsInStonesCollected = goals.ItemsInStonesTotal;
  goals.ClearedCrates = goals.TotalCrates;
  goals.ClearedLevelTiles = goals.TotalLevelTiles;
  goals.Badge = true;
  goals.MapExplored = 100;
  board.MatchBoardData().Scores.Stars = stars;
  board.SetBoardValue(BoardValueType::BVT_AllLevelStuffCleared);
}

void Save(MatchBoard& board) {
  board.SaveCurrentLevel();
  Settings().Save([](bool success) {
    if (!success) LogError("Success=false");
  });
}

void AddResources(MatchBoard& board) {
  auto& collected = board.Player().SavedActiveLevelData.BoardData.CollectedResources;
  for (const auto kind : {ResourceType::Gold, ResourceType::Wood, ResourceType::Stone}) {
    collected[kind] += 1000;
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
    {"Up",
     [](MatchBoard& board) {
       MoveBy(board, {0, -1});
     }},
    {"Down",
     [](MatchBoard& board) {
       MoveBy(board, {0, 1});
     }},
    {"Left",
     [](MatchBoard& board) {
       MoveBy(board, {-1, 0});
     }},
    {"Right",
     [](MatchBoard& board) {
       MoveBy(board, {1, 0});
     }},
    {"Keypad Enter", [](MatchBoard& board) { board.MatchOnCheat(); }},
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
  if (!IsCheatEnabled || !board.CellOnMouse) return;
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
