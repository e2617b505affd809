#include "features/crate_strategy.h"

#include <algorithm>
#include <array>

#include "board/match_board.h"
#include "board/steps/take_steps.h"
#include "data/user_data.h"

namespace {

void Hit(MatchBoard& board, Cell& crate, Cell::Blast blast) {
  crate.DestroyedWithBombOrPowerup = std::max(crate.DestroyedWithBombOrPowerup, blast);
  board.AddParalelAction(std::make_shared<GetTileAction>(board, crate));
  crate.Enabled = true;
  board.AddScorePoints(crate, MatchConsts::POINTS_FOR_BLOCKER);
  if (board.LevelNumber() == 2) board.Player().AddAnalyticsEvent("zz_002_030_destroyed_crate");
}

void CheckCrate(MatchBoard& board, BoardPos beside, Cell::Blast blast) {
  constexpr std::array<BoardPos, 4> kNeighbours = {{{0, -1}, {-1, 0}, {1, 0}, {0, 1}}};
  for (const BoardPos offset : kNeighbours) {
    Cell* cell = board.GetCell(beside + offset);
    const bool isCrate = cell && (cell->CellType == CellType::CT_Crate ||
                                  (cell->CellType == CellType::CT_Obstacle && cell->IsBlocker()));
    if (isCrate) Hit(board, *cell, blast);
  }
}

}  // namespace

void CrateStrategy::OnMatch(MatchBoard& board, RefreshType, BoardPos, const CellList& cells) {
  for (const Cell* cell : cells) {
    CheckCrate(board, cell->BoardPos, cell->DestroyedWithBombOrPowerup);
  }
}

void CrateStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos at) {
  if (type != BoardValueType::BVT_CheckCrate) return;
  CheckCrate(board, at, board.IsPowerUpStriking() ? Cell::PowerupBlast : Cell::NoBlast);
}
