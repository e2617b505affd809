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
  int needed = 0;  // items for the player's quests
  int others = 0;
  int groundCells = 0, blockerCells = 0;
};
ItemPlan PlanItems(int level, int groundCells, int blockerCells, int needed, bool hasPowerUps);

// Hides the items that the level's map names, those that the player needs, and some more.
// `needed`: what quests and the season ask for.
void HideItems(MatchBoard& board, const ItemCounts& needed);

// Hides a key for each chest that needs one. `reloaded`: the level's cells come from a save, and
// missing keys are added there.
void CheckBoardForKeys(MatchBoard& board, bool reloaded);

// An outline hints at the place of an item; several items may outline the same cell.
void ShowHighLighteOnCell(MatchBoard& board, Cell& itemCell, Cell& cell);
void HideHighLights(MatchBoard& board, Cell& itemCell);
