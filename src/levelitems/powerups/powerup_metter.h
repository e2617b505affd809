#pragma once

#include "app/events/event.h"
#include "data/game_enums.h"
#include "engine/time/tween.h"
#include "engine/ui/controls.h"

// The bottle beside the bar. It fills with blue chips over several levels. When full, it is
// replaced by a button that charges a power-up for free.
class PowerupMetter : public Component {
 public:
  static constexpr int MAX_FILLER_VALUE = 500;

  void Created() override;
  void Destroyed() override { _events.Clear(); }
  void Started() override;
  void LateStep(float seconds) override;

  void OnFreePowerUpButtonClicked();

 private:
  void Pour(int drops);
  void UpdateMask(int points);
  void ShowButton(bool shown);
  Routine TeachOnce();
  void ShowArrow();
  void HideArrow();
  void AddPowerup(PowerUpType type);

  Ref<Object> _meter, _button, _arrow;
  Ref<Image> _liquid;
  int _currentCount = 0;
  bool _isFull = false;
  Tween _fill;
  EventListener _events;
};
