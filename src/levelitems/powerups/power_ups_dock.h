#pragma once

#include <array>
#include <string>

#include "app/events/event.h"
#include "engine/scene/object.h"
#include "levelitems/powerups/power_up_arming.h"

class Button;

// The bar of the seven power-ups. It shows each slot according to the player's record, passes
// taps and drags to the board, and updates when the board uses or returns a power-up.
class PowerUpsDock : public Component {
 public:
  void Created() override;
  void Destroyed() override { _events.Clear(); }

  // ---- For the lessons
  Button* getPowerupButton(PowerUpType type) const;
  Vec2 GetPowerupPosition(PowerUpType type) const;  // anchored in the bar
  void SetBombBuyButtonInvisible();
  void SetBombBuyButtonVisible();

  // ---- The slots' tooltips
  void HidePowerupPopups();
  void ActivateTriggers() { SetTriggers(true); }
  void DeactivateTriggers() { SetTriggers(false); }

  void OpenPowerupBuyWindow(PowerUpType type, const std::string& fromScreen);
  static bool IsTouch();

 private:
  struct Slot {
    Ref<Object> empty, button, lock, buy;
    Ref<Object> greyed, charged;  // the power-up's picture on the first two
  };

  // ---- Looks (power_ups_dock.cpp)
  void AddSlot(PowerUpType type);
  const Slot& SlotOf(PowerUpType type) const;
  void ShowSlots(bool unlocks);
  void CheckPowerUpBtnState(PowerUpType type, bool unlocks);
  void Unlock(PowerUpType type);
  void FlyInstaCharge(const EventData& data);
  void SetTriggers(bool on);
  void StartBombLesson();

  // ---- Use (power_ups_dock_use.cpp)
  void ListenToBoard();
  void OnAvailablePowerupButtonClicked(PowerUpType type);
  void OnAvailablePowerupButtonDragged(PowerUpType type);
  void HandToBoard(PowerUpType type);
  void TakeInHand(PowerUpType type);
  void PutBack(PowerUpType type);
  Routine PutBackOnMouseUp(PowerUpType type);
  void OnPowerUpDropped();
  void OnPowerUpUsed(PowerUpType type);
  void FollowUseWithTips(PowerUpType type);
  void UnSelectPowerup();

  std::array<Slot, 7> _slots;
  PowerUpArming _arming;
  PowerUpType _inHand = PowerUpType::None;  // held by the player; its button is greyed
  RoutineHandle _bombLesson, _putBack;
  EventListener _events;
};
