#include "features/item_in_rock_strategy.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "board/steps/take_steps.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/log.h"

namespace {

constexpr int kPool = 10;  // different runes
constexpr int kMiddlePiece = 4;

template <class F>
void ForEachAround(MatchBoard& board, BoardPos middle, F&& call) {
  for (int piece = 0; piece < 9; ++piece) {
    Cell* cell = board.GetCell(middle + BoardPos{piece % 3 - 1, piece / 3 - 1});
    if (cell) call(*cell, piece);
  }
}

std::vector<ItemType> ShuffledRunes(MatchBoard& board) {
  if (board.LevelNumber() == 1) return {ItemType::CronicleRune5};
  std::vector<ItemType> runes;
  for (int i = 0; i < kPool; ++i) {
    runes.push_back(ItemType{static_cast<int>(ItemType::CronicleRune1) + i});
  }
  board.Chance().Shuffle(runes);
  return runes;
}

bool WasFreed(const UserData& player, const Cell& cell) {
  if (!player.IsCurrentLevelSaved()) return false;
  const CellSaveData* saved = player.SavedActiveLevelData.Cells.Find(cell.GetUniqueId());
  return saved && saved->CellType == CellType::CT_Normal;
}

// Golden clamps hold the pieces together, except at the rune itself.
void MakeRock(Cell& cell, int piece) {
  if (!cell.Enabled && cell.CellType != CellType::CT_Rune) return;
  cell.TileType = TileType::TT_ItemRock;
  cell.Parts.Remove(CellPart::Tile);
  cell.RockPiece = piece;
  cell.IsRockTiedLeft = piece == 1 || piece == 2 || piece == 7 || piece == 8;
  cell.IsRockTiedUp = piece == 3 || piece == 5 || piece == 6 || piece == 8;
}

void ShowRune(MatchBoard& board, Cell& cell) {
  cell.Parts.Add(CellPart::ItemInRock);
  cell.Parts.Add(CellPart::MiniMapRune);
  cell.HiddenParts.Set(CellPart::ItemInRock, !cell.Visible);
  board.View().ItemInRockChanged(cell);
}

// Removes the clamps of a broken piece.
void Untie(MatchBoard& board, const Cell& gone) {
  Cell* right = board.GetCell(gone.BoardPos + BoardPos{1, 0});
  Cell* lower = board.GetCell(gone.BoardPos + BoardPos{0, 1});
  if (right && std::exchange(right->IsRockTiedLeft, false)) board.View().TileChanged(*right);
  if (lower && std::exchange(lower->IsRockTiedUp, false)) board.View().TileChanged(*lower);
}

bool IsBuried(MatchBoard& board, const Cell& rune) {
  bool isBuried = false;
  ForEachAround(board, rune.BoardPos, [&](Cell& cell, int piece) {
    if (piece == kMiddlePiece) return;
    if (cell.TileType == TileType::TT_ItemRock) isBuried = true;
    if (cell.TileType == TileType::TT_Normal_2) Untie(board, cell);
  });
  return isBuried;
}

void Free(MatchBoard& board, Cell& rune) {
  MatchBoardData& data = board.MatchBoardData();
  ++data.BadgeStatistic.ItemsInStonesCollected;
  ++data.AreaData[rune.AreaIndex].BadgeStatistic.ItemsInStonesCollected;
  std::erase(board.itemsInRock, &rune);
  board.View().RuneFreed(rune);
  board.AddParalelAction(std::make_shared<GetTileAction>(board, rune));
  board.AddScorePoints(rune, MatchConsts::POINTS_FOR_ITEM_IN_ROCK);
  rune.ChipType = 0;
  rune.CellType = CellType::CT_Normal;
  rune.Enabled = true;
}

// Older saves may name fewer runes than were collected: adds others that aren't buried.
void RepairSlots(MatchBoard& board, OrderedMap<int, std::string>& slots, int total, int collected) {
  const int known = static_cast<int>(slots.size());
  if (known == collected) return;
  for (int slot = known; slot < total; ++slot) slots[slot] = "empty";
  int slot = known;
  for (int i = 0; i < kPool && slot < collected; ++i) {
    const ItemType rune{static_cast<int>(ItemType::CronicleRune1) + i};
    const bool isBuried = std::ranges::any_of(
        board.itemsInRock, [rune](const Cell* cell) { return cell->HiddenItem == rune; });
    if (!isBuried) slots[slot++] = GameData::GetStringFromInventoryItem(rune);
  }
}

}  // namespace

void ItemInRockStrategy::OnInit(MatchBoard& board) {
  BuryRunes(board);
  CountRunes(board);
  EventManager::OnChronicleRuneInit.Call(
      {{"ItemsInStonesTotal", board.Player().TotalRunesOnLevel}, {"reloaded", _reloaded}});
  _events.On(EventManager::OnCompasArrowSpin, [this, &board](const EventData& data) {
    if (data.Has("spin") && !data.Get<bool>("spin")) UpdateCompass(board, false);
  });
}

void ItemInRockStrategy::BuryRunes(MatchBoard& board) {
  std::vector<ItemType> pool = ShuffledRunes(board);
  CellGrid& cells = board.Cells();
  for (int x = 0; x < cells.Width(); ++x) {
    for (int y = 0; y < cells.Height(); ++y) {
      Cell& cell = *cells.Get(x, y);
      if (cell.CellType != CellType::CT_Rune || WasFreed(board.Player(), cell)) continue;
      if (pool.empty()) {
        LogError("There is no rune left for {}: it stays plain rock", cell.BoardPos.ToString());
        cell.CellType = CellType::CT_Normal;
        cell.Enabled = true;
        cell.ChipType = MatchConsts::ChipAvailableValue;
        board.MatchCore.InitChipAsFalling(cell);
        MakeRock(cell, kMiddlePiece);
        continue;
      }
      cell.HiddenItem = pool.front();
      pool.erase(pool.begin());
      board.itemsInRock.push_back(&cell);
      ++board.MatchBoardData().AreaData[cell.AreaIndex].BadgeStatistic.ItemsInStonesTotal;
    }
  }
  for (Cell* rune : board.itemsInRock) {
    ForEachAround(board, rune->BoardPos, MakeRock);
    ShowRune(board, *rune);
  }
}

void ItemInRockStrategy::CountRunes(MatchBoard& board) {
  UserData& player = board.Player();
  auto& slots = player.SavedActiveLevelData.RunesInUI;
  int total = static_cast<int>(board.itemsInRock.size());
  if (_reloaded && !slots.empty()) {
    const BadgeStatistic& saved = player.SavedActiveLevelData.BoardData.BadgeStatistic;
    total = saved.ItemsInStonesTotal;
    RepairSlots(board, slots, total, saved.ItemsInStonesCollected);
  } else {
    slots.clear();
    for (int slot = 0; slot < total; ++slot) slots[slot] = "empty";
  }
  player.TotalRunesOnLevel = board.MatchBoardData().BadgeStatistic.ItemsInStonesTotal = total;
}

void ItemInRockStrategy::OnMatch(MatchBoard& board, RefreshType, BoardPos, const CellList&) {
  UpdateCompass(board, false);
}

void ItemInRockStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float value,
                                    BoardPos) {
  const bool wasRock = static_cast<int>(value) >= static_cast<int>(TileType::TT_ItemRock);
  if (type == BoardValueType::BVT_TileGet && wasRock) CheckRunes(board);
  if (type == BoardValueType::BVT_RestoreLevel) CheckRunes(board);
  if (type == BoardValueType::BVT_CameraMoves) UpdateCompass(board, true);
}

// Frees at most one rune: taking its own rock calls this again, for the next one.
void ItemInRockStrategy::CheckRunes(MatchBoard& board) {
  Cell* free = nullptr;
  for (Cell* rune : board.itemsInRock) {
    if (!IsBuried(board, *rune) && !free) free = rune;
  }
  if (free) Free(board, *free);
}

// Points the compass to the nearest buried rune.
void ItemInRockStrategy::UpdateCompass(MatchBoard& board, bool needMoveInUpdate) {
  if (!board.Player().UpgradeCompass || board.itemsInRock.empty()) return;
  const Vec2 here = board.Camera().Position();
  const Cell* nearest = *std::ranges::min_element(board.itemsInRock, {}, [here](const Cell* rune) {
    return (WorldPosOf(rune->BoardPos) - here).Length();
  });
  EventData data{{"cell", nearest->BoardPos}};
  if (needMoveInUpdate) {
    std::vector<Vec2> places;
    for (const Cell* rune : board.itemsInRock) places.push_back(WorldPosOf(rune->BoardPos));
    data.Set("moveInUpdate", true);
    data.Set("runesPositions", places);
  }
  EventManager::OnCompasArrowEvent.Call(data);
}
