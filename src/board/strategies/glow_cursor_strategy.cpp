#include "board/strategies/glow_cursor_strategy.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "board/match_board.h"

float GlowAt(float cells) {
  constexpr float GLOWCURSOR_MAXDISTANCE = 4, GLOWCURSOR_MINDISTANCE = 1;
  constexpr float kFarthest = 8, kFaint = 0.2f;
  if (cells > kFarthest) return 0;
  const float away = std::max(cells - GLOWCURSOR_MINDISTANCE, 0.0f);
  return std::max(kFaint, 1 - away / (GLOWCURSOR_MAXDISTANCE - GLOWCURSOR_MINDISTANCE));
}

void GlowCursorStrategy::OnInit(MatchBoard& board) {
  FindItems(board);
  EventManager::OnDownsonRodEvent.Call({{"enable", true}});
}

void GlowCursorStrategy::FindItems(MatchBoard& board) {
  _itemsCache.clear();
  for (Cell& cell : board.Cells()) {
    const bool isChest = cell.CellType == CellType::CT_TreasureChest;
    if (cell.HiddenItem != ItemType::None && !isChest) _itemsCache.push_back(&cell);
  }
}

void GlowCursorStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float,
                                    BoardPos at) {
  switch (type) {
    case BoardValueType::BVT_RestoreLevel:
      return FindItems(board);
    case BoardValueType::BVT_OnCellMouseEnter:
      return Glow(board);
    case BoardValueType::BVT_HiddenItemFound: {
      const auto found = std::ranges::find(_itemsCache, at, &Cell::BoardPos);
      if (found != _itemsCache.end()) _itemsCache.erase(found);
      return Glow(board);
    }
    case BoardValueType::BVT_MouseLeaveOnUI:
    case BoardValueType::BVT_UnloadLevel:
      return EventManager::OnDownsonRodEvent.Call({{"disable", true}});
    case BoardValueType::BVT_MouseLeaveFromUI:
      return EventManager::OnDownsonRodEvent.Call({{"enable", true}});
    default:
      return;
  }
}

void GlowCursorStrategy::Glow(MatchBoard& board) const {
  if (!board.CellOnMouse) return;
  float nearest = static_cast<float>(MatchConsts::MAX_MAP_SIZE);
  for (const Cell* cell : _itemsCache) {
    if (!cell->Visible || cell->AreaIndex != board.MatchBoardData().ActiveArea) continue;
    nearest = std::min(nearest, cell->BoardPos.DistanceTo(board.CellOnMouse->BoardPos));
  }
  EventManager::OnDownsonRodEvent.Call({{"alpha", GlowAt(nearest)}});
}
