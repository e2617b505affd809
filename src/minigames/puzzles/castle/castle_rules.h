#pragma once

#include <string>
#include <vector>

#include "minigames/puzzles/grid.h"

namespace minigames {

// Where one item is relative to another. "HZ": at any distance.
enum class ERuleType {
  CR_None = -1,
  CR_Left1,
  CR_Left2,
  CR_LeftHZ,
  CR_NotSameRow,
  CR_Above1,
  CR_Above2,
  CR_AboveHZ,
  CR_NotSameColumn,
  CR_Adjacent,
};
std::span<const EnumName> NamesOf(ERuleType);

// Places are (column, floor), and floor 0 is the lowest.
bool Holds(ERuleType relation, BoardPos first, BoardPos second);

// A clue card: it relates item A to B, and if there is a third, also B to C.
struct CastleRuleData {
  int Item_A = -1, Item_B = -1, Item_C = -1;
  ERuleType RuleType_A = ERuleType::CR_None, RuleType_B = ERuleType::CR_None;
  float X = 0, Y = 0;  // of the card's middle in the clue area

  void Fields(FieldVisitor& field);
  bool HasThird() const { return Item_C >= 0 && RuleType_B != ERuleType::CR_None; }
};

struct CastleLevelData {
  std::vector<CastleRuleData> Rules;
  // The item in each room, floor by floor from the lowest; -1: none.
  std::vector<int> Start, Solution;

  void Fields(FieldVisitor& field);
  std::string Problem() const;
};

// Items swap rooms until every clue holds.
class CastleRules {
 public:
  static constexpr int kColumns = 3, kFloors = 5, kItems = 14, kNoItem = -1;

  CastleRules() = default;
  explicit CastleRules(const CastleLevelData& level);

  const Grid<int>& Rooms() const { return _rooms; }
  BoardPos GetItemPos(int item) const;  // (-1, -1) when it is not in the castle
  bool Swap(BoardPos a, BoardPos b);    // false when one of the rooms is empty
  bool IsMet(const CastleRuleData& clue) const;
  bool IsSolved() const;

 private:
  std::vector<CastleRuleData> _clues;
  Grid<int> _rooms{kColumns, kFloors, kNoItem};
};

}  // namespace minigames
