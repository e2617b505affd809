#include "board/steps/take_steps.h"

#include <algorithm>

#include "app/consts.h"
#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"

namespace {

constexpr float kTakeTime = 0.01f;
constexpr float kBlastTime = 0.3f;  // a blasted chip fades before others may replace it

bool IsBlasted(const CellList& cells) {
  return cells.size() == 1 && !cells[0]->IsGem() && !cells[0]->IsHeld() &&
         cells[0]->ChipAttributes.Has(CellAttribute::CA_SpecialChecked);
}

void ClearCrate(MatchBoard& board, Cell& cell, Cell::Blast blast) {
  ++board.MatchBoardData().BadgeStatistic.ClearedCrates;
  cell.CellType = CellType::CT_Normal;
  cell.Enabled = true;
  if (cell.ContainsUnderBlockerTile) {
    cell.TileType = cell.UnderBlockerTileType;
    cell.ContainsUnderBlockerTile = false;
    cell.UnderBlockerTileType = TileType::TT_None;
  }
  cell.Parts.Remove(CellPart::Blocker);
  board.View().TileChanged(cell);
  board.CountForDailyQuest(DailyQuestType::Destroy_X_Crates);
  if (blast == Cell::NoBlast) return;
  board.CountForDailyQuest(blast == Cell::BombBlast
                               ? DailyQuestType::Destroy_X_CratesWithCreatedExplosives
                               : DailyQuestType::Destroy_X_CratesWithPowerUps);
}

}  // namespace

GetCellAction::GetCellAction(MatchBoard& board, CellList cells, bool showEffect)
    : TimedStep(IsBlasted(cells) ? kBlastTime : kTakeTime),
      _board(board),
      _cells(std::move(cells)),
      _showEffect(showEffect) {}

void GetCellAction::Start() {
  std::erase_if(_cells, [this](Cell* cell) {
    _board.RemoveFromJustSwaped(*cell);
    cell->ChipAttributes.Clear();
    const bool stays = BreakLayers(*cell) || cell->IsGem();
    if (stays) cell->DestroyedWithBombOrPowerup = Cell::NoBlast;
    return stays;
  });
  for (Cell* cell : _cells) {
    if (cell->ChipType == MatchConsts::SCT_Amphora) _amphoras.push_back(cell);
    if (cell->ChipType == MatchConsts::SCT_Bomb) _bombs.push_back(cell);
    cell->Locked = true;
    if (cell->FallingAction) cell->FallingAction->Break();
    if (!cell->IsChip()) continue;
    _board.SetBoardValue(BoardValueType::BVT_ChipGet, cell->ChipType, 0, cell->BoardPos);
    if (_showEffect) _board.View().ChipTaken(*cell);
  }
  ++_board.FallCount;
}

bool GetCellAction::BreakLayers(Cell& cell) {
  bool stays = false;
  if (cell.IsIce() && cell.RemoveIceWithBomb) {
    cell.RemoveIceWithBomb = false;
    _board.BreakIce(cell, cell.Ice);
    stays = true;
  }
  if (!cell.IsHeld() || cell.Locked) return stays;
  if (cell.IsChain()) _board.BreakChain(cell);
  if (cell.IsIce()) _board.BreakIce(cell);
  _lockedCells.push_back(&cell);
  cell.Locked = true;
  return true;
}

void GetCellAction::Update(float seconds) {
  if (!_chipsRemoved) RemoveChips();
  TimedStep::Update(seconds);
}

void GetCellAction::RemoveChips() {
  _chipsRemoved = true;
  for (Cell* cell : _cells) {
    ++_board.RemovedChipsCount;
    _board.SetChip(*cell, 0);
  }
}

void GetCellAction::End() {
  --_board.FallCount;
  for (Cell* cell : _cells) {
    Unlock(*cell);
    if (!cell->Locked) TryRecreateSpecialChip(*cell);
  }
  for (Cell* cell : _lockedCells) Unlock(*cell);
  _board.SetMustRefresh(RefreshType::RT_Normal);
}

void GetCellAction::Unlock(Cell& cell) {
  if (!cell.FallingIntoThisCell) cell.Locked = false;
  cell.DestroyedWithBombOrPowerup = Cell::NoBlast;
}

// A building of the village may bring special chips back: at most one of each kind.
void GetCellAction::TryRecreateSpecialChip(Cell& cell) {
  constexpr int kAmphora = 4, kBomb = 5;  // chips that make one
  if (!_board.Player().Spawner) return;
  const bool isBomb = ::Contains(_bombs, &cell);
  if (!isBomb && !::Contains(_amphoras, &cell)) return;
  if (_board.Chance().Range(1, 100) >= Consts::CHANCE_OF_GLOWINGPIECE) return;
  _board.SetBoardValue(BoardValueType::BVT_RecreateGlowingPiece, isBomb ? kBomb : kAmphora, 0,
                       cell.BoardPos);
  (isBomb ? _bombs : _amphoras).clear();
}

void GetTileAction::Start() {
  SetComplete();
  if (_cell.TileBefore) return;
  _cell.TileBefore = _cell.TileType;
  if (_cell.TileType <= TileType::TT_Normal_2) return;

  if (_cell.CanContainItem()) HideMandatoryItem();
  CountTile();
  if (_cell.TileType == TileType::TT_ItemRock && _board.LevelNumber() == 1) {
    EventManager::OnDestroyItemRock.Call({{"itemrock", _cell.BoardPos}});
  }
  if (!_cell.IsHeld()) _cell.Parts.Remove(CellPart::Blocker);
  if (!_cell.ContainsUnderBlockerTile) {
    _cell.TileType = TileType::TT_Normal_2;
    _cell.Parts.Remove(CellPart::Tile);
  }
  _board.View().TileBroken(_cell, *_cell.TileBefore);
}

// The last tiles hold the mandatory items that are hidden nowhere else.
void GetTileAction::HideMandatoryItem() {
  MatchBoardData& data = _board.MatchBoardData();
  --data.ValidTiles;
  std::vector<ItemType>& items = data.MandatoryItems;
  if (data.ValidTiles >= std::ssize(items)) return;
  const auto lost = std::ranges::find_if(items, [this](ItemType item) {
    const auto isHere = [item](const Cell& cell) { return cell.HiddenItem == item; };
    return !::Contains(_board.Player().ObstacleItems, item) &&
           std::ranges::none_of(_board.Cells(), isHere);
  });
  if (lost == items.end()) return;
  _cell.HiddenItem = *lost;
  items.erase(lost);
}

void GetTileAction::CountTile() {
  BadgeStatistic& goals = _board.MatchBoardData().BadgeStatistic;
  const auto count = [&](int& cleared, int total, std::string_view bonusGoal) {
    ++goals.GroundTilesCollected;
    if (++cleared >= total) EventManager::OnBonusGoalAchieved.Call({{"type", bonusGoal}});
  };
  switch (_cell.TileType) {
    case TileType::TT_Ground:
      return count(goals.ClearedDirt, goals.TotalDirt, "dirtCleared");
    case TileType::TT_Grass:
      return count(goals.ClearedGrass, goals.TotalGrass, "grassCleared");
    case TileType::TT_Sand:
      return count(goals.ClearedSand, goals.TotalSand, "sandCleared");
    case TileType::TT_LevelTile:
      ++goals.ClearedLevelTiles;
      if (FieldAreaData* area = _board.MatchBoardData().AreaData.Find(_cell.AreaIndex)) {
        ++area->BadgeStatistic.ClearedLevelTiles;
      }
      _board.Tutorials.LevelTileTaken(_cell);
      return;
    default:
      return;
  }
}

void FinishTile(MatchBoard& board, Cell& cell) {
  if (!cell.TileBefore) return;
  const TileType before = *std::exchange(cell.TileBefore, {});
  const Cell::Blast blast = std::exchange(cell.DestroyedWithBombOrPowerup, Cell::NoBlast);
  if (cell.CellType == CellType::CT_Crate) ClearCrate(board, cell, blast);
  board.UpdateBoardStatistic(before == TileType::TT_LevelTile);
  board.SetBoardValue(BoardValueType::BVT_TileGet, static_cast<int>(cell.TileType),
                      static_cast<float>(before), cell.BoardPos);
  EventManager::OnGetTileAction.Call();
}
