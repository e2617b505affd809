#pragma once

#include <string>
#include <string_view>

#include "features/feature_strategy.h"

enum class BonusGoalNames {
  ClearSand,
  ClearGrass,
  ClearDirt,
  ExploreMap,
  Jump_X,
  Sequences_X,
  Resource_X,
  FindHiddenArea,
  UseEveryPowerup,
  Cascade5,
  SequencesInRow,
  FindAllHiddenItems,
  Empty,
};

// A goal as a level's map writes it: "cleargrass", "jump_3".
struct BonusGoal {
  BonusGoalNames goal = BonusGoalNames::Empty;
  std::string_view name;
  int value = 0;  // the number after the name
};
BonusGoal ParseBonusGoal(std::string_view text);

// Checks whether the player has met the bonus goal that a level has besides its usual ones.
class BonusGoalStrategy : public FeatureStrategy {
 public:
  void OnInit(MatchBoard& board) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) override;

 private:
  void CountResources(MatchBoard& board);
  void OnBonusGoalAchieved(MatchBoard& board, const EventData& data);
  void ShowBonusGoalCompleted(MatchBoard& board);

  BonusGoal _active;
  bool _completedBonus = false;
};
