#include "levelitems/bag/inventory_ui_controller.h"

#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "levelitems/bag/inventory_slot.h"

std::vector<InventoryPage> InventoryPages(const OrderedMap<ItemType, int>& owned) {
  constexpr auto kOnPage = InventoryUIController::SLOTS_ROWS * InventoryUIController::SLOTS_COLS;
  std::vector<InventoryPage> pages(1);
  for (const auto& [item, count] : owned) {
    if (item < ItemType::anvil || item > ItemType::map || count <= 0) continue;
    if (pages.back().size() == kOnPage) pages.emplace_back();
    pages.back().emplace_back(item, count);
  }
  return pages;
}

void InventoryUIController::Created() {
  BaseUIController::Created();
  CreateSlots();
  On("InventoryButtonLeftOnClick", [this] { ShowPage(_currentPage - 1); });
  On("InventoryButtonRightOnClick", [this] { ShowPage(_currentPage + 1); });
  On("InventoryButtonCloseOnClick", [this] { Hide(); });
  On("InventoryUIBlockerOnClick", [this] { Hide(); });
  OnBack([this] { Hide(); });
}

void InventoryUIController::CreateSlots() {
  constexpr float SLOTS_DX_DY = 106;
  const Ref<Object> container = Part("SlotsContainer");
  for (std::size_t i = 0; i < SLOTS_ROWS * SLOTS_COLS; ++i) {
    InventorySlot* slot = InventorySlot::Make(*container);
    const Vec2 cell{static_cast<float>(i % SLOTS_COLS), -static_cast<float>(i / SLOTS_COLS)};
    slot->GetObject().SetPosition(cell * SLOTS_DX_DY);
    slot->SetTooltipParent(GetObject());
    Slots.emplace_back(slot);
  }
}

void InventoryUIController::Reset() {
  _pages = InventoryPages(Player().InventoryItems);
  ShowPage(0);
  UpdateStatisticButtons();
}

void InventoryUIController::ShowPage(std::size_t page) {
  if (page >= _pages.size()) return;
  _currentPage = page;
  InventoryPage items = _pages[page];
  items.resize(Slots.size(), {ItemType::None, 0});
  for (std::size_t i = 0; i < Slots.size(); ++i)
    Slots[i]->RefillSlot(items[i].first, items[i].second);
  Part("InventoryButtonLeft")->SetActive(page > 0);
  Part("InventoryButtonRight")->SetActive(page + 1 < _pages.size());
}

void InventoryUIController::UpdateStatisticButtons() {
  const UserData& player = Player();
  Part<Label>("InventoryRunesCounter")
      ->SetText(Localer::GetText("ChronicleRuneseCount", player.GetItemsCount("ChronicleRune")));
  Part<Label>("SRefillPowerup")
      ->SetText(std::to_string(player.GetItemsCount(ItemType::refill_powerup)));
  Part<Label>("SRefillTimer")
      ->SetText(std::to_string(player.GetItemsCount(ItemType::refill_timer)));
}
