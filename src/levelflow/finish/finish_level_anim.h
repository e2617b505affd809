#pragma once

#include "app/events/event_data.h"
#include "engine/scene/component.h"

// Tells that the level's goal is reached; its check mark then turns into a button that finishes.
class FinishLevelAnim : public Component {
 public:
  void Created() override;

  void Play() { Run(Animate()); }
  void OnShowGoalAchievedPopup(const EventData& data);

 private:
  Routine Animate();

  Ref<Object> _popup, _finishButton;
};
