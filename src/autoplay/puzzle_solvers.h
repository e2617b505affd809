#pragma once

// Solvers for the puzzles. They use the game's own rules, and some of them the level's solution.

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
// Prefers rows with a tumbler, then the emptiest ones, and avoids stranding pieces.
std::optional<CellPair> NextMatch(const LockpickingRules& rules);
// The match that lays the most planks. If none lays any, a random match, for its new tiles.
std::optional<CellPair> NextRectangle(const BridgeBuilderRules& rules, Random& random);
// Tries every direction of each mirror that the ray meets. `taps` receives the mirrors to turn.
bool SolveCave(LightCaveRules rules, std::vector<std::size_t>& taps, std::size_t fixed = 0);
// Deduces cells from the clues, one line at a time: 1 marked, 0 blank, -1 unknown.
Grid<int> ReasonOut(const NonogramRules& rules);
// Turns the pipes of an unscrambled level until they all meet.
bool TurnPipes(PipesRules& rules, int index = 0);
// The next move towards `solved`: a drag, or a tap if both cells are the same.
std::optional<CellPair> NextPipeMove(const PipesRules& rules, const PipesRules& solved);

}  // namespace minigames
