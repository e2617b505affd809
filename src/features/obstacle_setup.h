#pragma once

#include "board/match_board_data.h"

class MatchBoard;

// Fills the board data's obstacles from the level's map and the catalogue.
void SetUpObstacles(MatchBoard& board);

// Whether the obstacle names its price to the player, who then must have that much.
bool AsksForResources(const ObstacleUnlockingData& obstacle);
