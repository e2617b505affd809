#pragma once

#include "board/match_board_data.h"

class MatchBoard;

// Fills the board data's obstacles from the level's map and the catalogue.
void SetUpObstacles(MatchBoard& board);

// Whether the player must be able to pay the price. Other obstacles take what there is.
bool AsksForResources(const ObstacleUnlockingData& obstacle);
