#pragma once

#include <vector>

#include "app/events/event.h"
#include "engine/scene/component.h"
#include "levelitems/timers/power_up_timer_prefab_scipt.h"

// The stack of badges at the screen's edge, one for each timed effect.
class PowerUpTimer : public Component {
 public:
  void Enabled() override;
  void Disabled() override { _events.Clear(); }
  void LateStep(float seconds) override;

 private:
  void InstantiatePrefab(TimedEffect effect, float seconds);
  void ShowBonus();
  void CloseGaps();  // moves the remaining badges up

  std::vector<Ref<PowerUpTimerPrefabScipt>> _timerList;  // from the top
  EventListener _events;
};
