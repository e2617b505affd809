#pragma once

#include "data/game_enums.h"
#include "ui/base_ui_controller.h"

struct Season;

enum class SeasonWindowType {
  RewardByUpdateInfo,  // a gift for the season's update
  QuestInfo,           // introduces the quest
  QuestRemainsInfo,    // its last day
  QuestIsGone,         // too late: a consolation
};

// What is said about a season's quest. It is made when it is needed, and gone when it has closed.
class SeasonWindowUIController : public BaseUIController {
 public:
  static SeasonWindowUIController* Open(QuestType season, SeasonWindowType type);

  void Created() override;
  void Reset() override;
  void Step(float seconds) override;

 private:
  void Claim();
  int Gems() const;  // that it gives

  const Season* _season = nullptr;
  SeasonWindowType _type{};
};
