#include "features/powerups/lightning.h"

#include <algorithm>

#include "board/match_board.h"
#include "board/steps/take_steps.h"
#include "features/powerups/remove_by_power_up.h"

namespace {

constexpr float kFirstStrike = 0.1f, kBetweenStrikes = 0.03f, kBurnTime = 0.2f, kEndTime = 1.1f;

float TimeOfStrike(std::size_t index) {
  return kFirstStrike + kBetweenStrikes * static_cast<float>(index);
}

}  // namespace

Lightning::Lightning(BoardPos at, MatchBoard& board)
    : PowerUpsBase(PowerUpType::Lightning, kEndTime, at, board) {}

bool Lightning::CanGetCell(MatchBoard& board, const Cell* cell) {
  return PowerUpsBase::CanGetCell(board, cell) && !cell->IsGem();
}

CellList Lightning::GetCells(MatchBoard& board, BoardPos at) {
  CellList cells;
  const int chip = board.GetCellId(at.x, at.y);
  for (Cell& cell : board.Cells()) {
    if (cell.ChipType == chip && CanGetCell(board, &cell)) cells.push_back(&cell);
  }
  return cells;
}

void Lightning::Start() {
  PowerUpsBase::Start();
  _targets = GetCells(_board, _pos);
  std::ranges::stable_sort(_targets, {},
                           [this](const Cell* cell) { return cell->BoardPos.DistanceTo(_pos); });
  for (Cell* cell : _targets) cell->Locked = true;
  _endTime = kEndTime + kBetweenStrikes * static_cast<float>(_targets.size());
  _board.View().PlaySound("lightning");
}

void Lightning::Update(float seconds) {
  PowerUpsBase::Update(seconds);
  while (_struck < _targets.size() && _time >= TimeOfStrike(_struck)) Strike(*_targets[_struck++]);
  while (_burnt < _struck && _time >= TimeOfStrike(_burnt) + kBurnTime) Burn(*_targets[_burnt++]);
}

void Lightning::Strike(Cell& cell) {
  _board.View().LightningStrikes(*_targets.front(), cell);
  if (cell.IsGlowingChip()) {
    cell.Locked = false;
    return _board.BlowSpecialChip(cell);
  }
  if (cell.IsHeld()) return;
  _taken.push_back(&cell);
  if (cell.TileType >= TileType::TT_Ground) {
    _board.AddParalelAction(std::make_shared<GetTileAction>(_board, cell));
  }
}

// Ice melts and a chain breaks; the chip below stays. A blast may already have taken the chip.
void Lightning::Burn(Cell& cell) {
  if (!cell.IsChip() || cell.IsGlowingChip()) return;
  if (cell.IsHeld()) {
    cell.RemoveIceWithBomb = cell.IsIce();
    cell.Locked = false;
    _board.AddParalelAction(std::make_shared<GetCellAction>(_board, CellList{&cell}, false));
  } else {
    _board.View().ChipTaken(cell);
  }
  _board.SetBoardValue(BoardValueType::BVT_CheckCrate, 0, 0, cell.BoardPos);
  _board.AddScorePoints(cell, MatchConsts::POINTS_FOR_POWERUP_PER_PIECE);
}

void Lightning::End() {
  RemoveByPowerUp(_board, _taken, {.takesGround = false});
  _board.SetBoardValue(BoardValueType::BVT_EndBonus, 3);
}
