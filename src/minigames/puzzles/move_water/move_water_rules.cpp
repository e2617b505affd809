/*
 * Builds the hex field of a level, lays each pipe into it as bits for the sides it crosses, and
 * shuffles the loose hexes. Every hex keeps both the pipes it shows and the answer that belongs in
 * its place, so a swap exchanges only the shown pipes and solving is a comparison of the two. The
 * constructor relies on a level for which Problem() found nothing.
 */
#include "minigames/puzzles/move_water/move_water_rules.h"

#include <algorithm>

#include "engine/files/named_fields.h"

namespace minigames {
namespace {

// -1 when the two don't touch.
int SideTowards(Vec2 from, Vec2 to) {
  for (int side = 0; side < kHexSides; ++side) {
    if (HexNeighbour(Rounded(from), side) == Rounded(to)) return side;
  }
  return -1;
}

}  // namespace

BoardPos HexNeighbour(BoardPos at, int side) {
  constexpr BoardPos kFromEvenRow[] = {{1, 0}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}, {0, 1}};
  const BoardPos step = kFromEvenRow[side];
  // An odd row lies half a hex to the right, so its steps to another row go one column further:
  // side 1 of {2, 2} is {2, 1}, but side 1 of {2, 1} is {3, 0}.
  return at + step + BoardPos{step.y != 0 ? at.y % 2 : 0, 0};
}

void MoveWaterLevel::Fields(FieldVisitor& field) {
  FIELDS(Columns, Rows, Pipes, Locked);
}

bool MoveWaterLevel::HasHex(BoardPos at) const {
  // With 5 columns, row 0 has x from 0 to 4 and row 1 from 0 to 3.
  return at.y >= 0 && at.y < Rows && at.x >= 0 && at.x < Columns - at.y % 2;
}

std::string MoveWaterLevel::Problem() const {
  if (Pipes.empty() || Pipes.size() > kColors) return "it needs one to four pipes";
  const auto isHex = [this](Vec2 place) { return HasHex(Rounded(place)); };
  const auto isGap = [](Vec2 from, Vec2 to) { return SideTowards(from, to) < 0; };
  if (!std::ranges::all_of(Locked, isHex)) return "a locked hex is outside the field";
  for (const Pipe& pipe : Pipes) {
    if (pipe.Way.size() < 3) return "a pipe has nothing between its ends";
    if (!std::ranges::all_of(pipe.Way, isHex)) return "a pipe leaves the field";
    if (std::ranges::adjacent_find(pipe.Way, isGap) != pipe.Way.end()) return "a pipe has a gap";
  }
  return {};
}

MoveWaterRules::MoveWaterRules(const MoveWaterLevel& level, Random& random) {
  for (const BoardPos at : Grid<bool>(level.Columns, level.Rows).Places()) {
    if (level.HasHex(at)) _hexes.push_back({at});
  }
  for (std::size_t color = 0; color < level.Pipes.size(); ++color) Lay(level.Pipes[color], color);
  for (const Vec2 place : level.Locked) HexAt(place).locked = true;
  // Answers and locks must be complete before this copy and the shuffle, which leaves locked hexes
  // solved.
  for (Hex& hex : _hexes) hex.pipes = hex.answer;

  constexpr int kMostShuffles = 100;  // loose hexes that all look alike are always solved
  for (int i = 0; i < kMostShuffles && IsSolved(); ++i) Shuffle(random);
}

MoveWaterRules::Hex& MoveWaterRules::HexAt(Vec2 place) {
  return *std::ranges::find(_hexes, Rounded(place), &Hex::place);
}

void MoveWaterRules::Lay(const MoveWaterLevel::Pipe& pipe, std::size_t color) {
  for (std::size_t i = 1; i < pipe.Way.size(); ++i) {
    const Vec2 from = pipe.Way[i - 1], to = pipe.Way[i];
    // Each step marks both hexes. From {0, 0} to {1, 0} the first gets side 0 (bit 1), the second
    // side 3 (bit 8).
    HexAt(from).answer[color] |= 1u << SideTowards(from, to);
    HexAt(to).answer[color] |= 1u << SideTowards(to, from);
  }
  HexAt(pipe.Way.front()).locked = HexAt(pipe.Way.back()).locked = true;
}

void MoveWaterRules::Shuffle(Random& random) {
  std::vector<HexPipes> loose;
  for (const Hex& hex : _hexes) {
    if (!hex.locked) loose.push_back(hex.pipes);
  }
  random.Shuffle(loose);
  auto next = loose.begin();
  // Skips the same locked hexes as the loop above, so there is exactly one set of pipes for each
  // loose hex.
  for (Hex& hex : _hexes) {
    if (!hex.locked) hex.pipes = *next++;
  }
}

bool MoveWaterRules::Swap(std::size_t a, std::size_t b) {
  if (_hexes[a].locked || _hexes[b].locked) return false;
  std::swap(_hexes[a].pipes, _hexes[b].pipes);
  return true;
}

bool MoveWaterRules::IsSolved() const {
  return std::ranges::all_of(_hexes, [](const Hex& hex) { return hex.pipes == hex.answer; });
}

}  // namespace minigames
