#pragma once

#include "engine/scene/component.h"

struct DailyQuest;

// The daily quest: its task, progress, reward and remaining time.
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
