#pragma once

#include <vector>

#include "data/game_enums.h"

bool IsRefill(ItemType item);

// The contents of the level's bag, from the left: the two refills, then the items in the
// player's record. A tool on its way to an obstacle stays in the record until the obstacle has
// opened, but is in no slot.
class BagContents {
 public:
  static constexpr int kVisibleSlots = 7;

  std::vector<ItemType> Slots(const std::vector<ItemType>& held);
  bool TakeOut(ItemType item, const std::vector<ItemType>& held);  // false if it isn't in a slot

  // The first visible slot, as close to the wanted one as possible
  static int FirstVisible(int wanted, int slots);

 private:
  ItemType _taken = ItemType::None;
  long _heldThen = 0;  // how many of `_taken` the record held then
};
