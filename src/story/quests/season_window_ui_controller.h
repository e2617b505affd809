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

// A window about a season's quest. It opens once nothing else is on the screen, and is destroyed
// when it closes.
class SeasonWindowUIController : public BaseUIController {
 public:
  static void Open(QuestType season, SeasonWindowType type);
  static bool IsAny();  // even one that still waits for its turn

  void Created() override;
  void Reset() override;
  void Step(float seconds) override;

 private:
  Routine ShowInTurn();
  void Claim();
  int Gems() const;  // in its gift

  const Season* _season = nullptr;
  SeasonWindowType _type{};
};
