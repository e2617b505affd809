#pragma once

#include "engine/scene/component.h"

struct DailyQuest;

// The daily quest: what to do, how far it is, what it pays, and for how long.
class DailyQuestPage : public Component {
 public:
  void UpdateDailyTaskInfo();
  void Step(float seconds) override;

  void OfferCollect();
  void ShowCollect();

  static std::string TaskText(const DailyQuest& quest);

 private:
  Routine ShowPopupAnimation();
};
