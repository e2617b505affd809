/*
 * Keeps the colours, tumblers, target and selection of the lock. Tap takes out a matching pair but
 * leaves the gaps; Settle must follow to close empty rows and trip their tumblers, and DrawTarget
 * then picks new colours from what remains. The lock is open when no tumbler is left.
 */
#include "minigames/puzzles/lockpicking/lockpicking_rules.h"

#include <algorithm>

namespace minigames {

std::string LockpickingLevelData::Problem() const {
  if (std::ssize(Springs) != LockpickingRules::kRows) return "it needs a number for each row";
  // Without a tumbler the lock would count as open from the start.
  return std::ranges::count(Springs, 0) < std::ssize(Springs) ? "" : "it has no tumbler";
}

LockpickingRules::LockpickingRules(const LockpickingLevelData& level, Random& random)
    : _tumblers(level.Springs) {
  for (const BoardPos at : _pieces.Places()) _pieces[at] = random.Range(0, kColors);
  // The pieces stay and only the target is redrawn. The two uppermost pieces of the first column
  // can always be drawn as a target, so a draw with a match exists.
  do {
    DrawTarget(random);
  } while (!IsMovesExists());
}

bool LockpickingRules::IsMatch(BoardPos a, BoardPos b) const {
  if (!_pieces.Contains(b) || std::abs(a.x - b.x) + std::abs(a.y - b.y) != 1) return false;
  // Either order will do: target (0, 2) accepts a 2 beside a 0. Gaps are -1, which is no colour,
  // so they don't match a drawn target.
  return Target(_pieces[a], _pieces[b]) == _target || Target(_pieces[b], _pieces[a]) == _target;
}

bool LockpickingRules::IsMovesExists() const {
  return std::ranges::any_of(_pieces.Places(), [this](BoardPos at) {
    // Looking down and right visits each neighbouring pair once, as IsMatch tries both orders.
    return IsMatch(at, at + BoardPos{0, 1}) || IsMatch(at, at + BoardPos{1, 0});
  });
}

bool LockpickingRules::IsOpen() const {
  return std::ranges::count(_tumblers, 0) == std::ssize(_tumblers);
}

std::optional<BoardPos> LockpickingRules::Tap(BoardPos piece) {
  if (!_selected || !IsMatch(*_selected, piece)) {
    // A piece that doesn't match becomes the new selection, and tapping the selected piece again
    // keeps it.
    _selected = piece;
    return std::nullopt;
  }
  _pieces[piece] = _pieces[*_selected] = kNoPiece;
  return std::exchange(_selected, std::nullopt);
}

bool LockpickingRules::IsEmpty(int row) const {
  for (int x = 0; x < kColumns; ++x) {
    if (_pieces[{x, row}] != kNoPiece) return false;
  }
  return true;
}

std::vector<int> LockpickingRules::Settle(Random& random) {
  std::vector<int> emptied;
  for (int row = 0; row < kRows; ++row) {  // closing a row leaves those below it where they are
    if (!IsEmpty(row)) continue;
    emptied.push_back(row);
    _tumblers[static_cast<std::size_t>(row)] = 0;
    CloseRow(row, random);
  }
  return emptied;
}

// Moves each column down by one from the empty row upwards; going from the bottom avoids
// overwriting a piece before it is copied.
void LockpickingRules::CloseRow(int row, Random& random) {
  for (int x = 0; x < kColumns; ++x) {
    for (int y = row; y > 0; --y) _pieces[{x, y}] = _pieces[{x, y - 1}];
    _pieces[{x, 0}] = random.Range(0, kColors);
  }
  // The selection follows its piece: selected in row 1, it moves to row 2 when row 3 closes.
  if (_selected && _selected->y < row) ++_selected->y;
}

void LockpickingRules::DrawTarget(Random& random) {
  constexpr int kSecondAmong = 4;  // the pieces of the upper left decide the second colour
  std::vector<int> colors;
  for (int x = 0; x < kColumns; ++x) {
    // Column by column, so the first four entries are the upper pieces of the left column,
    // continuing into the next when it has gaps. After Settle no row is empty, so there are at
    // least seven entries to draw from.
    for (int y = 0; y < kRows; ++y) {
      if (_pieces[{x, y}] != kNoPiece) colors.push_back(_pieces[{x, y}]);
    }
  }
  const int count = static_cast<int>(colors.size());
  _target.first = colors[static_cast<std::size_t>(random.Range(0, count))];
  _target.second = colors[static_cast<std::size_t>(random.Range(0, kSecondAmong))];
}

}  // namespace minigames
