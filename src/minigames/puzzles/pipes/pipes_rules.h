#pragma once

#include <string>
#include <vector>

#include "engine/basics/random.h"
#include "minigames/puzzles/grid.h"

namespace minigames {

enum class PipeSlotType { Empty, Locked, Start, End, Line, Corner, Cross, Triple };
std::span<const EnumName> NamesOf(PipeSlotType);

struct PipesLevelData {
  // A letter for each cell, from the top: '.' empty, '#' locked, 'S' start, 'E' end, and the pipes
  // 'I', 'L', 'X' and 'T'. A pipe in lower case is put on a free cell when the level begins.
  std::vector<std::string> Rows;
  std::vector<int> Rotations;  // of starts and ends, in reading order: degrees counter-clockwise

  void Fields(FieldVisitor& field);
  std::string Problem() const;
};

// Pipes are turned and moved until every opening meets another.
class PipesRules {
 public:
  static constexpr BoardPos kSides[] = {
      {0, -1}, {1, 0}, {0, 1}, {-1, 0}};  // clockwise from the top

  struct Slot {
    PipeSlotType type = PipeSlotType::Empty;
    int turns = 0;        // quarters, clockwise
    bool isPool = false;  // pieces may be taken from it, and put on it
    bool removeOnLoad = false;

    bool HasPiece() const { return type >= PipeSlotType::Start; }
    bool CanTurn() const { return type >= PipeSlotType::Line; }
    bool OpensTo(int side) const;
  };

  PipesRules() = default;
  explicit PipesRules(const PipesLevelData& level);  // not scrambled
  void Scramble(Random& random);
  PipesLevelData SaveToData() const;  // for making levels

  const Grid<Slot>& Slots() const { return _slots; }
  bool Turn(BoardPos cell);  // false where nothing can be turned
  // Moves a loose piece to the free cell nearest to `place`, which is in cells. That may be
  // its own cell. Returns its new one.
  BoardPos Drop(BoardPos from, Vec2 place);
  bool IsSolved() const;

 private:
  std::vector<BoardPos> FreeCells() const;
  void MovePiece(BoardPos from, BoardPos to);

  Grid<Slot> _slots;
};

}  // namespace minigames
