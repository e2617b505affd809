#include "features/powerups/tornado.h"

#include <algorithm>

#include "board/match_board.h"
#include "board/steps/take_steps.h"
#include "features/powerups/remove_by_power_up.h"

namespace {

bool CanCatch(MatchBoard& board, const Cell* cell) {
  if (PowerUpsBase::CanGetCell(board, cell)) return true;
  return cell && cell->CellType == CellType::CT_Crate && board.IsCellInActiveRect(*cell);
}

}  // namespace

Tornado::Tornado(BoardPos at, MatchBoard& board)
    : PowerUpsBase(PowerUpType::Tornado, MatchConsts::TornadoTime, at, board) {}

CellList Tornado::GetCells(MatchBoard& board, BoardPos at) {
  CellList cells;
  const int reach = static_cast<int>(kReach);
  for (int dx = -reach; dx <= reach; ++dx) {
    for (int dy = -reach; dy <= reach; ++dy) {
      Cell* cell = board.GetCell(at + BoardPos{dx, dy});
      if (CanCatch(board, cell) && at.DistanceTo(cell->BoardPos) <= kReach) cells.push_back(cell);
    }
  }
  return cells;
}

void Tornado::Start() {
  PowerUpsBase::Start();
  const CellList found = GetCells(_board, _pos);
  SetOffSpecialChips(found);
  std::ranges::copy_if(found, std::back_inserter(_cells),
                       [](const Cell* cell) { return !cell->Locked; });
  std::ranges::stable_sort(_cells, {},
                           [this](const Cell* cell) { return cell->BoardPos.DistanceTo(_pos); });
  for (Cell* cell : _cells) cell->Locked = true;
  _board.View().TornadoSpins(*_board.GetCell(_pos), _cells);
  _board.View().PlaySound("tornado");
}

void Tornado::SetOffSpecialChips(const CellList& found) {
  CellList specials;
  std::ranges::copy_if(found, std::back_inserter(specials), &Cell::IsGlowingChip);
  if (!specials.empty()) RemoveByPowerUp(_board, specials, {.showsEffect = true});
}

// The funnel grows and reaches one chip after another.
void Tornado::Update(float seconds) {
  PowerUpsBase::Update(seconds);
  const auto isReached = [this](const Cell& cell) {
    return _time >= cell.BoardPos.DistanceTo(_pos) * MatchConsts::TornadoTimePerCell;
  };
  while (_caught < _cells.size() && isReached(*_cells[_caught])) Catch(*_cells[_caught++]);
}

// Breaks ice and chains, as nothing can hold a chip against the storm.
void Tornado::Catch(Cell& cell) {
  if (cell.IsIce()) _board.BreakIce(cell, cell.Ice);
  while (cell.IsChain()) _board.BreakChain(cell);
  if (cell.TileType < TileType::TT_Ground) return;
  cell.DestroyedWithBombOrPowerup = Cell::PowerupBlast;
  _board.AddParalelAction(std::make_shared<GetTileAction>(_board, cell));
}

void Tornado::End() {
  RemoveByPowerUp(_board, _cells, {.takesGround = false, .checksCrates = true});
  _board.SetBoardValue(BoardValueType::BVT_EndBonus, 3);
  ReportUse();
}
