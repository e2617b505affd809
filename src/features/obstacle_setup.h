#pragma once

#include <string>

#include "board/match_board_data.h"
#include "data/game_enums.h"

class MatchBoard;

// What obstacles of a level cost. All that are paid in one resource have one price.
struct ObstaclePrices {
  int woodCount = 0, stoneCount = 0, goldCount = 0;
};

struct ObstaclePrice {
  ResourceType resource = ResourceType::Wood;
  int amount = 0;
};

// Fills the board data's obstacles from the level's map and the catalogue.
ObstaclePrices SetUpObstacles(MatchBoard& board);

// What it takes besides a tool; an amount of 0 is nothing.
ObstaclePrice PriceOf(const ObstacleUnlockingData& obstacle, const ObstaclePrices& prices);
// Whether the obstacle names its price to the player, who then must have that much.
bool AsksForResources(const ObstacleUnlockingData& obstacle);

// Where the padlock of an obstacle hangs, in the world
Vec2 GetBestVisibleOBCell(const ObstacleUnlockingData& obstacle);
