#pragma once

#include <vector>

#include "board/cell.h"
#include "engine/basics/ordered_map.h"

class MatchBoard;

// Which items a new level hides, and where.

using ItemCounts = OrderedMap<ItemType, int>;

// How many items of each kind a level may hide, and how many of its cells hide one.
struct ItemPlan {
  int pots = 0, universalCharges = 0;
  int needed = 0;  // of what the player's quests ask for
  int others = 0;
  int groundCells = 0, blockerCells = 0;
};
ItemPlan PlanItems(int level, int groundCells, int blockerCells, int needed, bool hasPowerUps);

// Hides what the level's map names, what the player needs, and some more. `needed` is what quests
// and the season ask for.
void HideItems(MatchBoard& board, const ItemCounts& needed);

// A key for each chest that needs one. `reloaded`: the level's cells come from a save, which gets
// the missing keys.
void CheckBoardForKeys(MatchBoard& board, bool reloaded);

// An outline hints at where an item lies; items may share a cell of it.
void ShowHighLighteOnCell(MatchBoard& board, Cell& itemCell, Cell& cell);
void HideHighLights(MatchBoard& board, Cell& itemCell);
