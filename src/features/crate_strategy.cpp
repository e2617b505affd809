#include "features/crate_strategy.h"

#include <array>

#include "board/match_board.h"
#include "board/steps/take_steps.h"
#include "data/user_data.h"

namespace {

void Hit(MatchBoard& board, Cell& crate) {
  board.AddParalelAction(std::make_shared<GetTileAction>(board, crate));
  crate.Enabled = true;
  board.AddScorePoints(crate, MatchConsts::POINTS_FOR_BLOCKER);
  if (board.LevelNumber() == 2) board.Player().AddAnalyticsEvent("zz_002_030_destroyed_crate");
}

void CheckCrate(MatchBoard& board, BoardPos beside) {
  constexpr std::array<BoardPos, 4> kNeighbours = {{{0, -1}, {-1, 0}, {1, 0}, {0, 1}}};
  for (const BoardPos offset : kNeighbours) {
    Cell* cell = board.GetCell(beside + offset);
    const bool isCrate = cell && (cell->CellType == CellType::CT_Crate ||
                                  (cell->CellType == CellType::CT_Obstacle && cell->IsBlocker()));
    if (isCrate) Hit(board, *cell);
  }
}

}  // namespace

void CrateStrategy::OnMatch(MatchBoard& board, RefreshType, BoardPos, const CellList& cells) {
  for (const Cell* cell : cells) {
    CheckCrate(board, cell->BoardPos);
    if (!cell->DestroyedWithBombOrPowerup) continue;
    board.CountForDailyQuest(DailyQuestType::Destroy_X_CratesWithPowerUps);
  }
}

void CrateStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos at) {
  if (type == BoardValueType::BVT_CheckCrate) CheckCrate(board, at);
}
