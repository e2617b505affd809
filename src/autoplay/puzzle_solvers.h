#pragma once

// Players for the puzzles. They see what a person sees, through the rules that the game plays by.

#include <optional>
#include <utility>
#include <vector>

#include "minigames/mini_games_levels_container.h"
#include "minigames/puzzles/bridge_builder/bridge_builder_rules.h"
#include "minigames/puzzles/castle/castle_rules.h"
#include "minigames/puzzles/light_cave/light_cave_rules.h"
#include "minigames/puzzles/lockpicking/lockpicking_rules.h"
#include "minigames/puzzles/move_water/move_water_rules.h"
#include "minigames/puzzles/nonogram/nonogram_rules.h"
#include "minigames/puzzles/pipes/pipes_rules.h"

namespace minigames {

using CellPair = std::pair<BoardPos, BoardPos>;

std::optional<std::pair<std::size_t, std::size_t>> NextSwap(const MoveWaterRules& rules);
std::optional<CellPair> NextSwap(const CastleRules& rules, const CastleLevelData& level);
// Works on the rows with a tumbler, the emptiest first, and strands no piece there.
std::optional<CellPair> NextMatch(const LockpickingRules& rules);
// The match that lays most planks. Where none lays any, some other one, for its new tiles.
std::optional<CellPair> NextRectangle(const BridgeBuilderRules& rules, Random& random);
// Tries every way of each mirror that the ray meets. `taps` gets the mirrors to turn.
bool SolveCave(LightCaveRules rules, std::vector<std::size_t>& taps, std::size_t fixed = 0);
// What follows from the clues one line at a time: 1 marked, 0 blank, -1 can't be told.
Grid<int> ReasonOut(const NonogramRules& rules);
// Turns the pipes of a level as it is written until they all meet.
bool TurnPipes(PipesRules& rules, int index = 0);
// Towards that solution: a drag, or a tap where both cells are the same.
std::optional<CellPair> NextPipeMove(const PipesRules& rules, const PipesRules& solved);

}  // namespace minigames
