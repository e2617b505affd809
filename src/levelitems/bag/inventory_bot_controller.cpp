#include "levelitems/bag/inventory_bot_controller.h"

#include <algorithm>
#include <array>

#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "app/match_prefabs_cache.h"
#include "app/ui_consts.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/machine/input.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "features/item_kinds.h"
#include "levelitems/bag/inventory_slot.h"
#include "levelitems/hud_effects.h"
#include "levelitems/lessons/pickaxe_lesson.h"
#include "levelitems/level_tips.h"
#include "ui/pieces/pressed_outside.h"

namespace {

using Tips = TutorialConsts;

constexpr float SLOTS_DX_DY = 104;
constexpr float kSlideTime = UIConsts::SHOW_TWEEN_TIME / 2;
constexpr float kFlightTime = UIConsts::EFFECTS_FLY_OBSTACLE_TWEEN_TIME;

float PlaceOfSlot(std::size_t index) {
  return SLOTS_DX_DY * static_cast<float>(index);
}

ItemType ItemIn(const EventData& data) {
  return GameData::GetInventoryItemFromString(data.Get<std::string>("itemName"));
}

Object* MakeFlyer(ItemType item, Vec2 at) {
  Object* flyer = Scenes().Make("Prefabs/UI/level_items/FlyingItem", UICanvas());
  flyer->Get<Image>()->SetSprite(MatchPrefabsCache::GetItemSprite(NameOf(item)));
  flyer->SetPosition(at);
  return flyer;
}

}  // namespace

void InventoryBotController::Created() {
  _drawer = Find("Drawer");
  _content = Find("Content");
  _head = Find("InventoryHead");
  _buttonLeft = Find("InventoryButtonLeft");
  _buttonRight = Find("InventoryButtonRight");
  _openPos = _drawer->Rect()->AnchoredPosition();
  _closePos = _openPos + Vec2{_drawer->Rect()->Size().x + 150, 0};  // clears a notch, too
  _drawer->Rect()->SetAnchoredPosition(_closePos);
  _drawer->SetActive(false);

  On("InventoryHeadOnClick", [this] { _opened ? SlideClose() : SlideOpen(); });
  On("InventoryButtonLeftOnClick", [this] { ScrollUpgradesList(-1); });
  On("InventoryButtonRightOnClick", [this] { ScrollUpgradesList(1); });
  GameInput().OnBack(this, [this] { return AnswerBack(); });

  _events.On(EventManager::OnObstacleItemCollectedEvent,
             [this](const EventData& data) { FlyIn(data); });
  _events.On(EventManager::OnObstacleItemUsedEvent,
             [this](const EventData& data) { UseOnObstacle(data); });
  _events.On(EventManager::OnNeedAddItemToBagEvent,
             [this](const EventData& data) { BagOpen(data.Get<float>("time")); });
  _events.On(EventManager::OnTryToCloseInventory, [this] { After(0, [this] { SlideClose(); }); });
  _events.On(EventManager::OnRefreshInvenoryItemCounterEvent, [this] { RefreshCounters(); });
  // Repeats a lesson if the player left the level during it.
  _events.On(EventManager::OnStartLevelAnimationFinishedEvent, [this] {
    for (const Ref<InventorySlot>& slot : _slotList) {
      const ItemKind kind = KindOf(slot->GetItemType());
      if (kind == ItemKind::Tool || kind == ItemKind::ChestKey) ExplainFind(*slot);
    }
  });
}

void InventoryBotController::Started() {
  if (IsOnLevel(4)) Run(TeachPickaxe(*this));
}

void InventoryBotController::Step(float) {
  ShowContents();
  if (!CanClose()) {
    SlideOpen();  // a queued tip may appear after the bag has closed
  } else if (_opened && PressedOutside({_drawer.Get(), _head.Get()})) {
    SlideClose();
  }
}

// ---- Slots

// Removes the slots of used items, so that the slots behind them move up, tooltips included.
void InventoryBotController::ShowContents() {
  const std::vector<ItemType> items = _contents.Slots(Player().ObstacleItems);
  if (std::ranges::equal(items, _slotList, {}, {},
                         [](auto& slot) { return slot->GetItemType(); })) {
    return;
  }
  const auto mustGo = [&](std::size_t i) {
    const ItemType shown = _slotList[i]->GetItemType();
    return i == items.size() || (shown != ItemType::None && shown != items[i]);
  };
  for (std::size_t i = 0; i <= items.size(); ++i) {
    while (i < _slotList.size() && mustGo(i)) {
      Scenes().Destroy(&_slotList[i]->GetObject());
      _slotList.erase(_slotList.begin() + static_cast<std::ptrdiff_t>(i));
    }
    if (i == items.size()) break;
    InventorySlot& slot = i < _slotList.size() ? *_slotList[i] : AddSlot();
    slot.RefillSlot(items[i], 1);
    MoveXTo(&slot.GetObject(), PlaceOfSlot(i), kSlideTime);
  }
  RefreshCounters();
  SetFirstElementId(_currentSlotIndex);
}

void InventoryBotController::RefreshCounters() {
  for (const Ref<InventorySlot>& slot : _slotList) {
    const ItemType item = slot->GetItemType();
    if (IsRefill(item)) slot->RefillSlot(item, Player().GetItemsCount(item));
  }
}

InventorySlot& InventoryBotController::AddSlot() {
  InventorySlot& slot = *InventorySlot::Make(*_content);
  slot.GetObject().SetPosition({PlaceOfSlot(_slotList.size()), 0});
  slot.SetTooltipParent(GetObject());
  _slotList.emplace_back(&slot);
  return slot;
}

InventorySlot* InventoryBotController::FindSlotWithItem(ItemType item) const {
  const auto found = std::ranges::find_if(
      _slotList, [item](const Ref<InventorySlot>& slot) { return slot->GetItemType() == item; });
  return found == _slotList.end() ? nullptr : found->Get();
}

void InventoryBotController::SetFirstElementId(int index) {
  const int slots = static_cast<int>(_slotList.size());
  _currentSlotIndex = BagContents::FirstVisible(index, slots);
  _buttonLeft->SetActive(_currentSlotIndex > 0);
  _buttonRight->SetActive(_currentSlotIndex < slots - BagContents::kVisibleSlots);
  CancelTweens(_content.Get());
  MoveXTo(_content.Get(), -PlaceOfSlot(static_cast<std::size_t>(_currentSlotIndex)), kSlideTime);
}

void InventoryBotController::ScrollTo(const InventorySlot& slot) {
  const auto index = static_cast<int>(
      std::ranges::find_if(_slotList, [&](const auto& other) { return other == &slot; }) -
      _slotList.begin());
  SetFirstElementId(std::clamp(_currentSlotIndex, index - BagContents::kVisibleSlots + 1, index));
}

Vec2 InventoryBotController::SlotPosition(const InventorySlot& slot) const {
  const float scrolled = -PlaceOfSlot(static_cast<std::size_t>(_currentSlotIndex));
  return PlaceOnCanvas(slot.GetObject()) + (_openPos - _drawer->Rect()->AnchoredPosition()) +
         Vec2{scrolled - _content->Position().x, 0};
}

Vec2 InventoryBotController::GetNextSlotPosition() const {
  if (const InventorySlot* empty = FindSlotWithItem(ItemType::None)) return SlotPosition(*empty);
  return _slotList.empty() ? Vec2() : SlotPosition(*_slotList.back()) + Vec2{SLOTS_DX_DY, 0};
}

Image* InventoryBotController::GetinvImage(std::size_t index) const {
  return index < _slotList.size() ? _slotList[index]->Icon.Get() : nullptr;
}

// ---- Coming and going

// The item is already the last one in the player's record.
void InventoryBotController::FlyIn(const EventData& data) {
  const ItemType item = ItemIn(data);
  ShowContents();
  Ref<InventorySlot> slot;
  for (const Ref<InventorySlot>& other : _slotList) {
    if (other->GetItemType() == item) slot = other;
  }
  if (item == ItemType::None || !slot || data.Has("NoAnim")) return;
  ScrollTo(*slot);
  if (!IsRefill(item)) slot->Icon->SetAlpha(0);

  Object* flyer = MakeFlyer(item, PlaceIn(data));
  MoveTo(flyer, SlotPosition(*slot), kFlightTime).Curve(Ease::InOutCubic);
  ScaleTo(flyer, {0.7f, 0.7f}, kFlightTime).Curve(Ease::InCubic);
  Scenes().Destroy(flyer, kFlightTime);
  ++_flying;
  After(kFlightTime, [this, slot] {
    --_flying;
    if (slot) Land(*slot);
  });
}

void InventoryBotController::Land(InventorySlot& slot) {
  Object& icon = slot.Icon->GetObject();
  slot.Icon->SetAlpha(1);
  icon.SetScale(1.3f);
  ScaleTo(&icon, {1, 1}, 0.25f).Curve(Ease::OutBack);
  ExplainFind(slot);
}

std::optional<Vec2> InventoryBotController::TakeOut(ItemType item) {
  ShowContents();
  if (!_contents.TakeOut(item, Player().ObstacleItems)) return {};
  const InventorySlot& slot = *FindSlotWithItem(item);
  ScrollTo(slot);
  return SlotPosition(slot);
}

// The item flies to the middle of the screen, where the camera brings the obstacle.
void InventoryBotController::UseOnObstacle(const EventData& data) {
  const auto unlock = [id = data.Get<int>("obstacleId")] {
    EventManager::OnPlayObstacleUnlockAnimEvent.Call({{"obstacleId", id}});
  };
  if (data.Has("woodCount") || data.Has("stoneCount") || data.Has("goldCount")) return unlock();
  const std::optional<Vec2> from = TakeOut(ItemIn(data));
  if (!from) return;
  EventManager::OnNeedAddItemToBagEvent.Call({{"time", 3.0f}});
  Object* flyer = MakeFlyer(ItemIn(data), *from);
  flyer->SetScale(0.7f);
  ScaleTo(flyer, {1.4f, 1.4f}, kFlightTime);
  MoveTo(flyer, {}, kFlightTime).Curve(UIConsts::EFFECTS_FLY_OBSTACLE_EASE);
  Scenes().Destroy(flyer, kFlightTime);
  After(kFlightTime, unlock);
}

// ---- The drawer

void InventoryBotController::BagOpen(float seconds) {
  SlideOpen();
  _timeToClose = std::max(_timeToClose, seconds);
  After(_timeToClose, [this] { SlideClose(); });
}

void InventoryBotController::SlideOpen() {
  if (std::exchange(_opened, true)) return;
  _drawer->SetActive(true);
  CancelTweens(_drawer.Get());
  MoveAnchoredTo(_drawer.Get(), _openPos, kSlideTime).Curve(Ease::OutSine);
}

void InventoryBotController::SlideClose() {
  if (!_opened || !CanClose()) return;
  _opened = false;
  CancelTweens(_drawer.Get());
  MoveAnchoredTo(_drawer.Get(), _closePos, kSlideTime).Then([this] { _drawer->SetActive(false); });
  if (IsOnLevel(2) && WasTipSeen(Tips::TUTORIAL_12) && !WasTipSeen(Tips::TUTORIAL_53)) {
    After(1, [] { ShowTip(Tips::TUTORIAL_53); });
  }
}

bool InventoryBotController::AnswerBack() {
  if (!_opened) return false;
  CanClose() ? SlideClose() : GameManager::Instance()->MinimizeApp(true);
  return true;
}

// ---- Tips

bool InventoryBotController::CanClose() const {
  constexpr std::array kAtSlots{Tips::TUTORIAL_12, Tips::TUTORIAL_28, Tips::TUTORIAL_76};
  return _flying == 0 && std::ranges::none_of(kAtSlots, [](auto tip) { return IsTipShowing(tip); });
}

void InventoryBotController::ExplainFind(InventorySlot& slot) {
  const ItemType item = slot.GetItemType();
  const bool isTool = KindOf(item) == ItemKind::Tool, isKey = KindOf(item) == ItemKind::ChestKey;
  const auto pointAtSlot = [&](const char* tip) {
    ShowTip(tip, {.at = &slot.GetObject(), .name = std::string(NameOf(item))});
  };
  if (!IsOnLevel(1) && !isTool && !isKey) pointAtSlot(Tips::TUTORIAL_12);
  if (IsOnLevel(2) && isKey && Player().Tutorials && !WasTipSeen(Tips::TUTORIAL_67)) {
    LevelBoard()->Tutorials.ShowFirstChest();
  }
  if (IsOnLevel(5) && item == ItemType::OB_hatchet && WasTipSeen(Tips::TUTORIAL_75)) {
    pointAtSlot(Tips::TUTORIAL_76);
  }
}
