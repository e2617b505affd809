#include "board/strategies/signals_strategy.h"

#include <algorithm>
#include <utility>

#include "app/events/event_manager.h"
#include "board/match_board.h"

void SignalsStrategy::OnMatch(MatchBoard& board, RefreshType type, BoardPos lastCell,
                              const CellList& cells) {
  if (type != RefreshType::RT_Humman || cells.empty() || board.MatchHandled) return;

  constexpr std::size_t kLargeMatch = 4;
  const int first = cells.front()->ChipType;
  int chipA = first;
  for (const Cell* cell : cells) {
    if (cell->BoardPos == lastCell) chipA = cell->ChipType;
  }
  const auto other =
      std::ranges::find_if(cells, [&](const Cell* cell) { return cell->ChipType != chipA; });
  int chipB = other == cells.end() ? -1 : (*other)->ChipType;

  const bool isLarge = cells.size() >= kLargeMatch;
  if (isLarge && lastCell == BoardPos::Zero) {
    _pendingChip = first;
    return;
  }
  if (const int pending = std::exchange(_pendingChip, -1); pending != -1) {
    if (isLarge) chipA = pending;
    chipB = isLarge ? first : pending;
  }
  EventManager::OnMatchSwapEvent.Call({{"typeA", chipA}, {"typeB", chipB}});
}

void SignalsStrategy::OnSetValue(MatchBoard&, BoardValueType type, int, float, BoardPos) {
  if (type == BoardValueType::BVT_CascadesFinished) EventManager::OnAllCellsStopMoving.Call();
}
