#include "levelitems/bag/bag_contents.h"

#include <algorithm>

#include "engine/basics/lists.h"

bool IsRefill(ItemType item) {
  return item == ItemType::refill_powerup || item == ItemType::refill_timer;
}

std::vector<ItemType> BagContents::Slots(const std::vector<ItemType>& held) {
  if (std::ranges::count(held, _taken) < _heldThen) _taken = ItemType::None;
  std::vector<ItemType> slots{ItemType::refill_powerup, ItemType::refill_timer};
  slots.insert(slots.end(), held.begin(), held.end());
  RemoveOne(slots, _taken);
  if (std::ssize(slots) < kVisibleSlots) slots.resize(kVisibleSlots, ItemType::None);
  return slots;
}

bool BagContents::TakeOut(ItemType item, const std::vector<ItemType>& held) {
  if (!Contains(held, item) || !Contains(Slots(held), item)) return false;
  _taken = item;
  _heldThen = std::ranges::count(held, item);
  return true;
}

int BagContents::FirstVisible(int wanted, int slots) {
  return std::clamp(wanted, 0, std::max(slots - kVisibleSlots, 0));
}
