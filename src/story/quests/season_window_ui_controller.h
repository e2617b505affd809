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

// What is said about a season's quest. It is made when it is needed, shows once nothing else is on
// the screen, and is gone when it has closed.
class SeasonWindowUIController : public BaseUIController {
 public:
  static void Open(QuestType season, SeasonWindowType type);
  static bool IsAny();  // also one that still waits for its turn

  void Created() override;
  void Reset() override;
  void Step(float seconds) override;

 private:
  Routine ShowInTurn();
  void Claim();
  int Gems() const;  // that it gives

  const Season* _season = nullptr;
  SeasonWindowType _type{};
};
