/*
 * Reads a level's letters into slots, scrambles them, and checks whether all openings meet. Side n
 * of kSides is bit n of an opening mask, and a slot's turns rotate that mask, so the shapes are
 * stored only once. Pool cells can take loose pieces; moving a piece carries its type and turns
 * but leaves the pool flag with the cell. Problem() must pass before a level is used, since the
 * constructor and Scramble() count on its rotations and free cells.
 */
#include "minigames/puzzles/pipes/pipes_rules.h"

#include <algorithm>
#include <cctype>

namespace minigames {
namespace {

constexpr int kTurns = 4;
enum Opening { kUp = 1, kRight = 2, kDown = 4, kLeft = 8 };

// Both are indexed by PipeSlotType.
constexpr std::string_view kLetters = ".#SEILXT";
// The sides each type opens to before it is turned.
constexpr int kOpenings[] = {0,
                             0,
                             kDown,
                             kUp,
                             kLeft | kRight,
                             kUp | kLeft,
                             kUp | kRight | kDown | kLeft,
                             kUp | kRight | kLeft};

// True for starts and ends, the only pieces that take a rotation from the level.
bool IsFixed(const PipesRules::Slot& slot) {
  return slot.HasPiece() && !slot.CanTurn();
}

}  // namespace

std::span<const EnumName> NamesOf(PipeSlotType) {
  static constexpr EnumName names[] = {{"Empty", 0}, {"Locked", 1}, {"Start", 2}, {"End", 3},
                                       {"Line", 4},  {"Corner", 5}, {"Cross", 6}, {"Triple", 7}};
  return names;
}

void PipesLevelData::Fields(FieldVisitor& field) {
  field("Rows", Rows);
  field("Rotations", Rotations);
}

std::string PipesLevelData::Problem() const {
  std::ptrdiff_t fixed = 0;
  for (const std::string& row : Rows) {
    if (row.size() != Rows[0].size()) return "its rows differ in length";
    if (row.find_first_not_of(".#SEILXTilxt") != row.npos) return "a letter is unknown";
    fixed += std::ranges::count(row, 'S') + std::ranges::count(row, 'E');
  }
  // Also stops a level without rows, before the constructor below reads its first one.
  if (fixed == 0 || fixed != std::ssize(Rotations)) return "each start and end needs a rotation";

  const PipesRules rules(*this);
  int spare = 0;
  for (const BoardPos cell : rules.Slots().Places()) {
    // Three free cells and two lower-case pipes leave one spare. The cells those pipes leave
    // behind don't count, as Scramble() doesn't put any pipe there either.
    spare += rules.Slots()[cell].isPool - rules.Slots()[cell].removeOnLoad;
  }
  return spare < 0 ? "it has more loose pipes than free cells" : "";
}

bool PipesRules::Slot::OpensTo(int side) const {
  // Turns the side back to find its bit. A corner opens up and left; after one turn, side 1 looks
  // at bit 0 (up) and side 0 at bit 3 (left), so it opens right and up. Adding kTurns keeps the
  // remainder from going negative.
  return kOpenings[static_cast<int>(type)] >> (side - turns + kTurns) % kTurns & 1;
}

PipesRules::PipesRules(const PipesLevelData& level)
    : _slots(static_cast<int>(level.Rows[0].size()), static_cast<int>(level.Rows.size())) {
  auto rotation = level.Rotations.begin();
  for (const BoardPos at : _slots.Places()) {
    const char letter = level.Rows[static_cast<std::size_t>(at.y)][static_cast<std::size_t>(at.x)];
    Slot& slot = _slots[at];
    slot.type = static_cast<PipeSlotType>(kLetters.find(static_cast<char>(std::toupper(letter))));
    slot.removeOnLoad = std::islower(letter) != 0;
    // Degrees count the other way: 90 becomes 3 clockwise turns. The outer remainder turns the 4
    // that 0 degrees gives back into 0.
    if (IsFixed(slot)) slot.turns = (kTurns - *rotation++ / 90 % kTurns) % kTurns;

    // Locked cells in the first and last column, except the corners, can hold loose pieces as
    // well.
    const bool isInTray = (at.x == 0 || at.x == _slots.Columns() - 1) && at.y > 0 &&
                          at.y < _slots.Rows() - 1 && slot.type == PipeSlotType::Locked;
    slot.isPool = slot.type == PipeSlotType::Empty || isInTray;
  }
}

void PipesRules::Scramble(Random& random) {
  // Taken before any pipe moves, so a cell that is vacated below is not given to another pipe.
  std::vector<BoardPos> free = FreeCells();
  random.Shuffle(free);
  for (const BoardPos at : _slots.Places()) {
    if (_slots[at].CanTurn()) _slots[at].turns = random.Range(0, kTurns);
  }
  for (const BoardPos at : _slots.Places()) {
    // Clearing the flag keeps a second scramble from moving the pipe out again. Its old cell joins
    // the pool, so the player can fill it.
    if (!std::exchange(_slots[at].removeOnLoad, false)) continue;
    _slots[at].isPool = true;
    MovePiece(at, free.back());
    free.pop_back();
  }
}

// The reverse of the constructor: 3 turns are written as 90 degrees. Turns of ordinary pipes
// aren't kept, and lower-case letters survive only until Scramble().
PipesLevelData PipesRules::SaveToData() const {
  PipesLevelData level;
  for (const BoardPos at : _slots.Places()) {
    const Slot& slot = _slots[at];
    const char letter = kLetters[static_cast<std::size_t>(slot.type)];
    if (at.x == 0) level.Rows.emplace_back();
    level.Rows.back() += slot.removeOnLoad ? static_cast<char>(std::tolower(letter)) : letter;
    if (IsFixed(slot)) level.Rotations.push_back((kTurns - slot.turns) % kTurns * 90);
  }
  return level;
}

std::vector<BoardPos> PipesRules::FreeCells() const {
  std::vector<BoardPos> cells = _slots.Places();
  std::erase_if(cells, [this](BoardPos at) { return !_slots[at].isPool || _slots[at].HasPiece(); });
  return cells;
}

void PipesRules::MovePiece(BoardPos from, BoardPos to) {
  // The turns left behind don't matter, because an empty slot opens to no side.
  _slots[to].type = std::exchange(_slots[from].type, PipeSlotType::Empty);
  _slots[to].turns = _slots[from].turns;
}

bool PipesRules::Turn(BoardPos cell) {
  Slot& slot = _slots[cell];
  if (slot.CanTurn()) slot.turns = (slot.turns + 1) % kTurns;
  return slot.CanTurn();
}

BoardPos PipesRules::Drop(BoardPos from, Vec2 place) {
  if (!_slots[from].isPool || !_slots[from].HasPiece()) return from;
  std::vector<BoardPos> cells = FreeCells();
  // The piece's own cell isn't free while it lies there. Adding it lets the piece return and keeps
  // the list from being empty.
  cells.push_back(from);
  const BoardPos nearest =
      std::ranges::min(cells, {}, [place](BoardPos at) { return Distance(at.ToVec2(), place); });
  if (nearest != from) MovePiece(from, nearest);
  return nearest;
}

bool PipesRules::IsSolved() const {
  for (const BoardPos at : _slots.Places()) {
    for (int side = 0; side < kTurns; ++side) {
      if (!_slots[at].OpensTo(side)) continue;
      const BoardPos next = at + kSides[side];
      // The opposite side is two further on: right (1) must meet left (3). An opening at the edge
      // fails before the neighbour is read. No path from start to end is traced, so a closed loop
      // passes too.
      if (!_slots.Contains(next) || !_slots[next].OpensTo((side + 2) % kTurns)) return false;
    }
  }
  return true;
}

}  // namespace minigames
