#include "app/events/event_manager.h"
#include "app/helpers.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/ui/controls.h"
#include "levelitems/level_tips.h"
#include "levelitems/powerups/jump_charge.h"
#include "levelitems/powerups/power_up_charges.h"
#include "levelitems/powerups/power_ups_dock.h"
#include "ui/components/popup_trigger.h"
#include "ui/pieces/fly_picture.h"

namespace {

constexpr float kShowTime = 0.5f;  // until a newly charged slot is visible
constexpr float kLiftTime = 0.1f;  // so that the board doesn't take the finger's lift for an aim

PowerUpData DataOf(PowerUpType type) {
  return Catalogue().XMLPowerUpData.Get(type);
}

}  // namespace

bool PowerUpsDock::IsTouch() {
  return GameInput().Held();
}

void PowerUpsDock::ListenToBoard() {
  _events.On(EventManager::OnPowerUpDropedOnFieldEvent, [this] { OnPowerUpDropped(); });
  _events.On(EventManager::OnPowerUpUsedEvent,
             [this](const EventData& data) { OnPowerUpUsed(data.Get<PowerUpType>("type")); });
  // An interrupted morningstar, as when the moves run out, is never reported as used.
  _events.On(EventManager::OnMorningstarCounterHideEvent, [this] {
    _arming.Ended(PowerUpType::Morningstar);
    _arming.Unselect();
    PutBack(PowerUpType::Morningstar);
  });
  _events.On(EventManager::OnAddPowerUpFromMeterEvent, [this](const EventData& data) {
    const auto type = data.Get<PowerUpType>("type");
    const char* use = DataOf(type).AttachIconToCursor ? "Tutorial_9_drag" : "Tutorial_9_tap";
    After(kShowTime, [use, button = SlotOf(type).button] {
      ShowTip("Tutorial_9", {.at = button.Get(), .name = use});
    });
  });
}

// ---- Taking

void PowerUpsDock::OnAvailablePowerupButtonClicked(PowerUpType type) {
  switch (_arming.WhatATapDoes(type, !DataOf(type).RunWithoutClick)) {
    case PowerUpArming::Tap::Select:
      TakeInHand(type);
      _arming.Select(type);
      After(kLiftTime, [type] { EventManager::OnPowerUpSelectedEvent.Call({{"type", type}}); });
      return;
    case PowerUpArming::Tap::Fire:
      UnSelectPowerup();
      return HandToBoard(type);
    case PowerUpArming::Tap::Nothing:
      return;
  }
}

void PowerUpsDock::OnAvailablePowerupButtonDragged(PowerUpType type) {
  if (!DataOf(type).AttachIconToCursor || !_arming.CanDrag()) return;
  TakeInHand(type);
  HandToBoard(type);
}

// The board spends the charge of a power-up that it starts; one that it refuses stays charged.
// So do boots while the jump meter is full: its tooltip then tells how to jump.
void PowerUpsDock::HandToBoard(PowerUpType type) {
  if (type == PowerUpType::Boots && JumpCharge(Player()).IsFull()) {
    return FindDock("JumpMeter")->Get<PopupTrigger>()->PointerEnter({});
  }
  EventManager::OnPowerUpClickedEvent.Call({{"type", type}});
  if (!IsCharged(type)) _arming.Fired(type);
}

void PowerUpsDock::TakeInHand(PowerUpType type) {
  _putBack.Stop();
  PutBack(_inHand);
  _inHand = type;
  getPowerupButton(type)->SetInteractable(false);
  HidePowerupPopups();
}

// ---- What comes back

void PowerUpsDock::PutBack(PowerUpType type) {
  if (type == PowerUpType::None) return;
  if (type == _inHand) _inHand = PowerUpType::None;
  getPowerupButton(type)->SetInteractable(true);
}

Routine PowerUpsDock::PutBackOnMouseUp(PowerUpType type) {
  co_await Until([] { return !IsTouch(); });
  co_await Seconds(kLiftTime);
  PutBack(type);
}

// The board may return another power-up than the one just dragged out. It then holds neither.
void PowerUpsDock::OnPowerUpDropped() {
  constexpr float kUnselectDelay = 0.2f;
  _putBack = Run(PutBackOnMouseUp(_inHand));
  After(kUnselectDelay, [this] { UnSelectPowerup(); });
}

void PowerUpsDock::UnSelectPowerup() {
  if (_arming.Unselect() && IsTipShowing("Tutorial_68")) {
    EventManager::OnCheckHandTutorialState.Call();
  }
}

void PowerUpsDock::OnPowerUpUsed(PowerUpType type) {
  constexpr int kPowerSlotChance = 10;
  constexpr float kRechargeDelay = 2;
  PutBack(type);
  _arming.Ended(type);
  if (type == PowerUpType::Bomb) {
    Player().SetTutorialShowed(IsOnLevel(2) ? "Tutorial_43_1" : "Tutorial_42_1");
  }
  // A lasting power-up that ends, such as wind, doesn't unselect the one in the player's hand.
  if (_inHand == PowerUpType::None) UnSelectPowerup();

  if (Player().PowerSlots && HelperFunctions::GetEventWithChance(kPowerSlotChance)) {
    After(kRechargeDelay, [type] { FillMeter(type); });
  }
  FollowUseWithTips(type);
}

void PowerUpsDock::FollowUseWithTips(PowerUpType type) {
  constexpr float kPause = 1.5f;
  if (WasTipSeen("Tutorial_10") || !WasTipSeen("Tutorial_9")) return;
  CloseTip("Tutorial_9");
  After(kPause, [button = SlotOf(type).button] { ShowTip("Tutorial_10", {.at = button.Get()}); });
}
