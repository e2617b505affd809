#include "board/strategies/board_move_strategy.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "board/match_board.h"

namespace {

void Follow(MatchBoard& board, BoardPos at, long chips) {
  EventManager::OnBoardCameraMove.Call({{"board", &board}, {"boardPos", at}, {"cellCount", chips}});
}

}  // namespace

void BoardMoveStrategy::OnMatch(MatchBoard& board, RefreshType type, BoardPos lastCell,
                                const CellList& cells) {
  if (type != RefreshType::RT_Humman || board.MatchBoardData().IsChestWorks || cells.empty()) {
    return;
  }
  Follow(board, lastCell, std::ranges::count(cells, cells.front()->ChipType, &Cell::ChipType));
}

void BoardMoveStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float,
                                   BoardPos at) {
  if (type == BoardValueType::BVT_MoveByArrows) Follow(board, at, 1);
}
