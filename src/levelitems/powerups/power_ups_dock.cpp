#include "levelitems/powerups/power_ups_dock.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/match_prefabs_cache.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "features/item_kinds.h"
#include "levelitems/hud_effects.h"
#include "levelitems/lessons/bomb_lesson.h"
#include "levelitems/level_tips.h"
#include "levelitems/powerups/power_up_charges.h"
#include "levelitems/powerups/powerups_metter.h"
#include "ui/base_ui_controller.h"
#include "ui/components/autosized_popup.h"
#include "ui/components/popup_trigger.h"
#include "ui/pieces/fly_picture.h"

namespace {

constexpr float kSlotDistance = 116;

std::size_t IndexOf(PowerUpType type) {
  return static_cast<std::size_t>(type) - 1;
}

}  // namespace

void PowerUpsDock::Created() {
  for (const PowerUpType type : kPowerUps) AddSlot(type);
  ShowSlots(false);
  ListenToBoard();
  _events.On(EventManager::OnPowerUpChangedEvent,
             [this](const EventData& data) { ShowSlots(data.Has("ShowUnlockAnim")); });
  _events.On(EventManager::OnInstaChargeCollectedEvent,
             [this](const EventData& data) { FlyInstaCharge(data); });
  _events.On(EventManager::OnShowAddResourceEffect,
             [this](const EventData& data) { FlyChipEffect(data, kPowerUpChip, GetObject()); });
  _events.On(EventManager::OnNeedTutor42Event, [this] { StartBombLesson(); });
}

// ---- Slots

void PowerUpsDock::AddSlot(PowerUpType type) {
  const std::string name = "PowerUp" + SlotNameOf(type);
  const Vec2 place{kSlotDistance * (static_cast<float>(IndexOf(type)) - 3), 0};
  const auto add = [&](const std::string& kind) {
    Object* part = Scenes().Make("Prefabs/UI/level_items/Slot" + kind, &GetObject());
    part->SetName(name + kind);
    part->Rect()->SetAnchoredPosition(part->Rect()->AnchoredPosition() + place);
    if (auto* tip = part->Get<PopupTrigger>())
      tip->SetTextId("UpgradesBonuses." + SlotNameOf(type));
    return part;
  };
  Slot& slot = _slots[IndexOf(type)];
  slot.empty = add("Empty");
  slot.button = add("");
  slot.lock = add("Lock");
  slot.buy = add("Buy");
  slot.buy->AddComponent<Overlay>();
  slot.greyed = slot.empty->Child("Greyed");
  slot.charged = slot.button->Child("Charged");
  for (const auto& icon : {slot.greyed, slot.charged})
    icon->Get<Image>()->SetSprite(SpriteOf(type));
  slot.empty->Get<PowerupsMetter>()->SetPowerUp(type);

  On(name + "OnClick", [this, type] { OnAvailablePowerupButtonClicked(type); });
  On(name + "OnDragged", [this, type] { OnAvailablePowerupButtonDragged(type); });
  On(name + "BuyOnClick", [this, type] { OpenPowerupBuyWindow(type, ""); });
}

const PowerUpsDock::Slot& PowerUpsDock::SlotOf(PowerUpType type) const {
  return _slots.at(IndexOf(type));
}

void PowerUpsDock::ShowSlots(bool unlocks) {
  for (const PowerUpType type : kPowerUps) CheckPowerUpBtnState(type, unlocks);
}

void PowerUpsDock::CheckPowerUpBtnState(PowerUpType type, bool unlocks) {
  const int state = Player().PowerUpsState.Get(type, -1);
  if (state < -1) return;
  if (state == 0 && unlocks) return Unlock(type);
  const bool isLocked = state < 1, isCharged = !isLocked && IsCharged(type);
  const Slot& slot = SlotOf(type);
  if (isCharged && !slot.button->IsActive()) {
    slot.button->SetScale(0.6f);
    ScaleTo(slot.button.Get(), {1, 1}, 0.35f).Curve(Ease::OutBack);
  }
  slot.button->SetActive(isCharged);
  slot.empty->SetActive(!isCharged);
  slot.greyed->SetActive(!isLocked);
  slot.lock->SetActive(isLocked);
  const bool isSold = !isLocked && !isCharged;
  // The second tap of a double tap isn't meant for the shop.
  if (isSold && !slot.buy->IsActive()) slot.buy->Get<Overlay>()->StandAnew();
  slot.buy->SetActive(isSold);
}

// A power-up that was just bought in the village comes charged.
void PowerUpsDock::Unlock(PowerUpType type) {
  constexpr float kFadeTime = 0.1f;
  const Slot& slot = SlotOf(type);
  ShowEffect("PowerUpUnlockFlash", PlaceOnCanvas(*slot.button), 3);
  ShowEffect("PowerUpUnlockStars", PlaceOnCanvas(*slot.button), 5);
  MusicManager::PlaySound("new_power-up_unlock");
  FadeTo(slot.lock.Get(), 0, kFadeTime);
  After(kFadeTime, [type] {
    Player().PowerUpsState[type] = 1;
    FillMeter(type);
  });
}

// Only shows the flight: the board adds the charge.
void PowerUpsDock::FlyInstaCharge(const EventData& data) {
  const std::string item = data.Get<std::string>("itemName");
  const PowerUpType type = GetPowerUpForInsta(GameData::GetInventoryItemFromString(item));
  const Object* target = type == PowerUpType::None ? &GetObject() : SlotOf(type).button.Get();
  FlyPicture(MatchPrefabsCache::GetItemSprite(item), {110, 110},
             ObjectToScreen(PlaceIn(data), *UICanvas()), target,
             {.ease = Ease::InOutCubic, .smallest = 1, .fade = 0.5f});
}

void PowerUpsDock::OpenPowerupBuyWindow(PowerUpType type, const std::string& fromScreen) {
  OpenWindow(UIConsts::FORM_ID::POWERUP_BUY, {{"powerup", type}, {"fromScreen", fromScreen}});
}

// ---- Tooltips

void PowerUpsDock::HidePowerupPopups() {
  for (AutosizedPopup* tooltip : GetObject().GetAllInChildren<AutosizedPopup>()) {
    tooltip->HidePopupForce();
  }
}

void PowerUpsDock::SetTriggers(bool on) {
  for (const Slot& slot : _slots) slot.button->Get<PopupTrigger>()->SetEnabled(on);
}

// ---- Lessons

void PowerUpsDock::StartBombLesson() {
  _bombLesson.Stop();  // the level may have been restarted
  if (!WasTipSeen("Tutorial_42")) _bombLesson = Run(TeachBomb(*this));
}

Button* PowerUpsDock::getPowerupButton(PowerUpType type) const {
  return SlotOf(type).button->Get<Button>();
}

Vec2 PowerUpsDock::GetPowerupPosition(PowerUpType type) const {
  return SlotOf(type).button->Rect()->AnchoredPosition();
}

void PowerUpsDock::SetBombBuyButtonInvisible() {
  SlotOf(PowerUpType::Bomb).buy->SetActive(false);
}

// A locked or charged slot has no buy button.
void PowerUpsDock::SetBombBuyButtonVisible() {
  CheckPowerUpBtnState(PowerUpType::Bomb, false);
}
