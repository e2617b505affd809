#include "features/powerups/fire.h"

#include <array>

#include "board/match_board.h"
#include "engine/basics/lists.h"
#include "features/powerups/remove_by_power_up.h"

namespace {

bool CouldBurnCell(MatchBoard& board, const Cell* cell, int chip) {
  if (!cell || cell->Locked || !board.IsCellInActiveRect(*cell)) return false;
  return cell->TileType == TileType::TT_Crate || cell->IsIce() ||
         (chip > 0 && cell->ChipType == chip && !cell->IsChain());
}

// Cells that catch fire together, from the first one outward
std::vector<CellList> StepsOfFire(MatchBoard& board, BoardPos at) {
  constexpr std::array<BoardPos, 4> kSides = {{{-1, 0}, {0, -1}, {0, 1}, {1, 0}}};
  Cell* first = board.GetCell(at);
  if (!Fire::CanGetCell(board, first)) return {};
  std::vector<CellList> steps;
  CellList all{first};
  for (CellList front = all; !front.empty();) {
    CellList next;
    for (const Cell* cell : front) {
      for (const BoardPos side : kSides) {
        Cell* beside = board.GetCell(cell->BoardPos + side);
        if (!CouldBurnCell(board, beside, first->ChipType) || Contains(all, beside)) continue;
        all.push_back(beside);
        next.push_back(beside);
      }
    }
    steps.push_back(std::exchange(front, std::move(next)));
  }
  return steps;
}

}  // namespace

Fire::Fire(BoardPos at, MatchBoard& board) : PowerUpsBase(PowerUpType::None, 0, at, board) {}

bool Fire::CanGetCell(MatchBoard& board, const Cell* cell) {
  return cell && CouldBurnCell(board, cell, cell->ChipType);
}

CellList Fire::GetCells(MatchBoard& board, BoardPos at) {
  CellList cells;
  for (const CellList& step : StepsOfFire(board, at)) {
    cells.insert(cells.end(), step.begin(), step.end());
  }
  return cells;
}

void Fire::Start() {
  PowerUpsBase::Start();
  _steps = StepsOfFire(_board, _pos);
  _endTime = FIRE_SPREAD_SPEED * static_cast<float>(_steps.size());
  for (const CellList& step : _steps) {
    for (Cell* cell : step) cell->Locked = true;
  }
  if (_steps.empty()) return;
  Light(_steps.front());
  _board.View().PlaySound("fire_powerup_start");
}

void Fire::Light(const CellList& cells) {
  for (const Cell* cell : cells) {
    _board.View().ShowEffect("FireAnimation", *cell, 2 * FIRE_SPREAD_SPEED);
  }
}

void Fire::Update(float seconds) {
  PowerUpsBase::Update(seconds);
  const auto isBurnt = [this] {
    return _time >= FIRE_SPREAD_SPEED * static_cast<float>(_burnt + 1);
  };
  while (_burnt < _steps.size() && isBurnt()) BurnDown();
}

void Fire::End() {
  while (_burnt < _steps.size()) BurnDown();
}

void Fire::BurnDown() {
  constexpr float kAshTime = 1;
  const CellList& burnt = _steps[_burnt++];
  for (const Cell* cell : burnt) _board.View().ShowEffect("Ash", *cell, kAshTime);
  RemoveByPowerUp(_board, burnt,
                  {.points = MatchConsts::POINTS_FOR_POWERUP_PER_PIECE, .breaksAllIce = true});
  if (_burnt == _steps.size()) return;
  Light(_steps[_burnt]);
  _board.View().PlaySound("fire_powerup_extend");
}
