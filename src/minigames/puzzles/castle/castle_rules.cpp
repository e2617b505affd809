#include "minigames/puzzles/castle/castle_rules.h"

#include <algorithm>

#include "engine/files/named_fields.h"

namespace minigames {

std::span<const EnumName> NamesOf(ERuleType) {
  static constexpr EnumName names[] = {
      {"CR_None", -1},         {"CR_Left1", 0},   {"CR_Left2", 1},  {"CR_LeftHZ", 2},
      {"CR_NotSameRow", 3},    {"CR_Above1", 4},  {"CR_Above2", 5}, {"CR_AboveHZ", 6},
      {"CR_NotSameColumn", 7}, {"CR_Adjacent", 8}};
  return names;
}

bool Holds(ERuleType relation, BoardPos first, BoardPos second) {
  const int left = second.x - first.x, above = first.y - second.y;
  switch (relation) {
    case ERuleType::CR_Left1:
      return above == 0 && left == 1;
    case ERuleType::CR_Left2:
      return above == 0 && left == 2;
    case ERuleType::CR_LeftHZ:
      return above == 0 && left > 0;
    case ERuleType::CR_NotSameRow:
      return above != 0;
    case ERuleType::CR_Above1:
      return left == 0 && above == 1;
    case ERuleType::CR_Above2:
      return left == 0 && above == 2;
    case ERuleType::CR_AboveHZ:
      return left == 0 && above > 0;
    case ERuleType::CR_NotSameColumn:
      return left != 0;
    case ERuleType::CR_Adjacent:
      return std::abs(left) + std::abs(above) == 1;
    default:
      return false;
  }
}

void CastleRuleData::Fields(FieldVisitor& field) {
  FIELDS(Item_A, RuleType_A, Item_B, RuleType_B, Item_C, X, Y);
}

void CastleLevelData::Fields(FieldVisitor& field) {
  FIELDS(Rules, Start, Solution);
}

std::string CastleLevelData::Problem() const {
  if (std::ssize(Start) != CastleRules::kColumns * CastleRules::kFloors) return "it needs 15 rooms";
  const auto isPlaced = [this](int item) {
    return item >= 0 && item < CastleRules::kItems && std::ranges::count(Start, item) == 1;
  };
  for (const int item : Start) {
    if (item != CastleRules::kNoItem && !isPlaced(item))
      return "an item is unknown, or placed twice";
  }
  for (const CastleRuleData& clue : Rules) {
    if (clue.RuleType_A == ERuleType::CR_None) return "a clue has no relation";
    if (!isPlaced(clue.Item_A) || !isPlaced(clue.Item_B) ||
        (clue.HasThird() && !isPlaced(clue.Item_C))) {
      return "a clue names an item that is not in the castle";
    }
  }
  return Rules.empty() ? "it has no clues" : "";
}

CastleRules::CastleRules(const CastleLevelData& level) : _clues(level.Rules) {
  auto item = level.Start.begin();
  for (const BoardPos room : _rooms.Places()) _rooms[room] = *item++;
}

BoardPos CastleRules::GetItemPos(int item) const {
  for (const BoardPos room : _rooms.Places()) {
    if (_rooms[room] == item) return room;
  }
  return {-1, -1};
}

bool CastleRules::Swap(BoardPos a, BoardPos b) {
  if (_rooms[a] == kNoItem || _rooms[b] == kNoItem) return false;
  std::swap(_rooms[a], _rooms[b]);
  return true;
}

bool CastleRules::IsMet(const CastleRuleData& clue) const {
  const BoardPos middle = GetItemPos(clue.Item_B);
  return Holds(clue.RuleType_A, GetItemPos(clue.Item_A), middle) &&
         (!clue.HasThird() || Holds(clue.RuleType_B, middle, GetItemPos(clue.Item_C)));
}

bool CastleRules::IsSolved() const {
  return std::ranges::all_of(_clues, [this](const CastleRuleData& clue) { return IsMet(clue); });
}

}  // namespace minigames
