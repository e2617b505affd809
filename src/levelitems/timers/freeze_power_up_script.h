#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class PowerUpTimerPrefabScipt;

// The freezer's button beside the bar. A freezer stops the level's clock and its count of moves for
// some minutes. The first comes with a dialogue and a tip, and a second when that has run out.
class FreezePowerUpScript : public Component {
 public:
  static constexpr int kFirstLevel = 19;

  void Created() override;
  void Started() override { UpdateInfo(); }
  void Step(float seconds) override;
  void Destroyed() override { _events.Clear(); }

 private:
  void UpdateInfo();
  void OnPowerupButtonClick();
  void OnBuyButtonClick();
  void Use();
  void StartCountdown();

  void Introduce();
  void PointAtButton();
  void FollowTip();
  void OnFirstFreezeEnded();

  Ref<PowerUpTimerPrefabScipt> _powerupTimer;
  DelayedCall _timerToCome;
  bool _looksFrozen = false;
  EventListener _events;
};
