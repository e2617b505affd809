#pragma once

#include <vector>

#include "data/game_enums.h"

bool IsRefill(ItemType item);

// What the slots of the level's bag show, from the left: the two refills, then what the player's
// record holds. A tool on its way to an obstacle is in the record until the obstacle has opened,
// and in no slot.
class BagContents {
 public:
  static constexpr int kVisibleSlots = 7;

  std::vector<ItemType> Slots(const std::vector<ItemType>& held);
  bool TakeOut(ItemType item, const std::vector<ItemType>& held);  // false: it is not in a slot

  // The first visible slot, as near to the wanted one as the slots allow
  static int FirstVisible(int wanted, int slots);

 private:
  ItemType _taken = ItemType::None;
  long _heldThen = 0;  // of its kind
};
