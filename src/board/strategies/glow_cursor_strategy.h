#pragma once

#include "board/strategies/board_strategy.h"

// For players who own the dowsing rod: the nearer the pointer is to a hidden item, the brighter it
// glows.
class GlowCursorStrategy : public IBoardStrategy {
 public:
  void OnInit(MatchBoard& board) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos at) override;

 private:
  void FindItems(MatchBoard& board);
  void Glow(MatchBoard& board) const;

  CellList _itemsCache;  // cells with an item that nobody has found
};

// How brightly it glows over the board, `cells` away from the nearest item.
float GlowAt(float cells);
