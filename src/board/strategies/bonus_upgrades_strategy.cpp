#include "board/strategies/bonus_upgrades_strategy.h"

#include <utility>

#include "board/match_board.h"
#include "board/steps/fly_step.h"

void BonusUpgradesStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int id, float,
                                       BoardPos at) {
  if (type == BoardValueType::BVT_RecreateGlowingPiece) {
    _cell = board.GetCell(at);
    _size = id;
  }
  if (type != BoardValueType::BVT_CascadesFinished) return;
  Cell* cell = std::exchange(_cell, nullptr);
  if (cell && cell->WillHaveChip()) CreateGlowingPiece(board, *cell, _size);
}
