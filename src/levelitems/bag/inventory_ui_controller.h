#pragma once

#include <utility>
#include <vector>

#include "data/game_enums.h"
#include "engine/basics/ordered_map.h"
#include "ui/base_ui_controller.h"

class InventorySlot;

// The finds among the player's items, with their counts. There is always at least one page.
using InventoryPage = std::vector<std::pair<ItemType, int>>;
std::vector<InventoryPage> InventoryPages(const OrderedMap<ItemType, int>& owned);

// The player's collection, page by page, and below it the runes and the refills.
class InventoryUIController : public BaseUIController {
 public:
  static constexpr std::size_t SLOTS_ROWS = 4, SLOTS_COLS = 7;

  void Created() override;
  void Reset() override;
  void ReInit() override { UpdateStatisticButtons(); }

  std::vector<Ref<InventorySlot>> Slots;  // row by row

 private:
  void CreateSlots();
  void ShowPage(std::size_t page);
  void UpdateStatisticButtons();

  std::vector<InventoryPage> _pages;
  std::size_t _currentPage = 0;
};
