#include "shop/shelf/shop_ui_controller.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "engine/ui/label.h"
#include "services/vostrel_analytics_wrapper.h"
#include "shop/daily/daily_reward7_window_ui_controller.h"
#include "shop/sales/sales.h"
#include "shop/shelf/item_slot_ui_controller.h"
#include "shop/shelf/shelf_layout.h"
#include "story/tips/tips.h"
#include "ui/pieces/text_size.h"
#include "ui/ui_button.h"

namespace {

constexpr int kLessonLevel = 7;

// Skips a tip that can't be shown now, so that the lesson never waits for it.
Routine Tip(const char* id, Object* at, std::string clickable) {
  if (!ShowTip(id, {.at = at, .onlyClickable = std::vector{clickable}})) CloseTip(id);
  while (IsTipShowing(id)) co_await NextFrame();
}

}  // namespace

void ShopUIController::Created() {
  ShopWindow::Created();
  _shelf = Part<ScrollView>("ShopScrollRect");
  BuildShelf();
  Part<ShopTab>("ShopTabButton_1")->SetSelected(true);

  OnButton("ButtonClose", [this] { Close(); });
  OnButton("DailyRewardsButton", [this] { OpenDailyRewardsInstead(); });
  On("RaycastBlockerOnClick", [this] {
    Close();
    if (Player().CurrentLevelNumber == kLessonLevel) {
      Player().AddAnalyticsEvent("zz_006_080_close_shop");
    }
  });
  OnBack([this] { CanClose() ? Close() : GameManager::Instance()->MinimizeApp(); });
  _events.On(EventManager::OnGemsCountChangedEvent, [this] { ReInit(); });
}

void ShopUIController::BuildShelf() {
  Object* content = _shelf->Content();
  std::vector<ShelfLayout::Slot> sizes;
  for (const auto& [type, item] : Catalogue().XMLshopItemsData) {
    const bool isPack = GameData::IsTreasurePack(type);
    Object* slot = Scenes().Make(
        isPack ? "Prefabs/UI/shop/ItemSlotBig" : "Prefabs/UI/shop/ItemSlotSmall", content);
    slot->SetName(std::string(NameOf(type)));
    _slots.emplace_back(slot->Get<ItemSlotUIController>())->InitItemSlot(type, *this);
    sizes.push_back({slot->Rect()->Size().x, isPack});
  }
  const ShelfLayout layout(sizes);
  content->Rect()->SetSize({layout.width, content->Rect()->Size().y});
  for (std::size_t i = 0; i < _slots.size(); ++i) {
    _slots[i]->GetObject().Rect()->SetAnchoredPosition(layout.places[i]);
  }
}

ItemSlotUIController* ShopUIController::GetSlotItemByType(ShopItemType type) const {
  for (const auto& slot : _slots) {
    if (slot->GetItemType() == type) return slot.Get();
  }
  return nullptr;
}

bool ShopUIController::OpenForm(const EventData& request) {
  _origin = ShopOrigin(request);
  VostrelAnalyticsWrapper::StoreOpen();
  ReInit();
  // The daily window doesn't lead back to a level that waits for the player's decision.
  const bool isAwaited = _origin.fromScreen == "outoftime" || _origin.fromScreen == "resurrect";
  Part("DailyRewardsButton")->SetActive(!isAwaited);
  return ShopWindow::OpenForm(request);
}

void ShopUIController::ReInit() {
  std::vector<Label*> names;
  for (const auto& slot : _slots) {
    slot->ReInit();
    names.push_back(slot->Find<Label>("NameText").Get());
  }
  ShareTextSize(names);
}

// ---- The lesson: a free bag of gems, then the flash sale

void ShopUIController::OnShowed() {
  // Another tip would hide the lesson's words. The gift is given all the same.
  const bool isSeen = IsShopGiftWaiting() || !IsAnyTipShowing();
  if (IsShopLessonDue() && isSeen) _lesson = Run(Lesson());
}

Routine ShopUIController::Lesson() {
  _shelf->SetEnabled(false);
  ItemSlotUIController* bag = GetSlotItemByType(ShopItemType::BagOfGems);
  if (bag && !Player().IsTimedSaleShown(kTutorialBag)) {
    bag->GiveAwayOnce();
    co_await Tip(TutorialConsts::TUTORIAL_48, &bag->GetObject(), bag->Name());
    if (!Player().IsTimedSaleShown(kTutorialBag)) {
      co_await Tip(TutorialConsts::TUTORIAL_49, &bag->GetObject(), bag->Name());
    }
  }
  co_await Tip(TutorialConsts::TUTORIAL_50, &GetObject(), "");
  if (ItemSlotUIController* box = GetSlotItemByType(ShopItemType::BoxOfGems)) {
    StartFlashSale();
    box->ReInit();
    co_await Tip(TutorialConsts::TUTORIAL_51, &box->GetObject(), box->Name());
  }
  MarkTipSeenForGood(TutorialConsts::TUTORIAL_51);
  _shelf->SetEnabled(true);
}

// ---- Leaving

void ShopUIController::Close() {
  if (!CanClose() || IsSliding()) return;
  EventManager::OnHideTreasureChestPopupEvent.Call({{"reverse", true}});
  Hide();
  _origin.Return();
}

void ShopUIController::OpenDailyRewardsInstead() {
  if (!CanClose()) return;
  Hide();
  OpenDailyRewards(DailyReward7WindowUIController::kQuestTab);
}

// ---- Tabs

void ShopTab::Fields(FieldVisitor& field) {
  field("NormalSprite", _normalSprite);
  field("SelectedSprite", _selectedSprite);
}

void ShopTab::SetSelected(bool isSelected) {
  isSelected ? GetObject().MoveToFront() : GetObject().MoveToBack();
  Get<Image>()->SetSprite(isSelected ? _selectedSprite : _normalSprite);
}
