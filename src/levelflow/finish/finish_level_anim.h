#pragma once

#include "app/events/event_data.h"
#include "engine/scene/component.h"

// Announces a reached goal; its check mark then turns into a button that finishes the level.
class FinishLevelAnim : public Component {
 public:
  void Created() override;

  void Play() { Run(Animate()); }
  void OnShowGoalAchievedPopup(const EventData& data);

 private:
  Routine Animate();

  Ref<Object> _popup, _finishButton;
};
