#pragma once

#include <vector>

#include "app/events/event.h"
#include "data/chip_sequence.h"
#include "data/game_enums.h"
#include "engine/scene/component.h"

// Shows the column of colours to match, and pays a pot for each complete one.
class SequenceDock : public Component {
 public:
  void Created() override;
  void Started() override { InitSequence(); }
  void Step(float) override;

  const ChipSequence& Sequence() const { return _sequence; }

 private:
  void InitSequence();
  void OnMatch(int chipTypeA, int chipTypeB);
  void ShowGlows();
  void ShowLights();
  void CompleteColumn();
  void GiveReward();
  void CheckBonusGoals() const;
  void ShowTips();

  ChipSequence _sequence;
  std::vector<Ref<Object>> _slots, _lights;  // from the top
  int _bonusGoalCount = 0;                   // 0 if the level has another bonus goal
  bool _bonusGoal3Sequence = false;
  int _movesCounter = 0;  // for the tips
  EventListener _events;
};

// A rising "+20" with a picture, which adds the amount to the player's stock and disappears.
class SequenceRewardAnim : public Component {
 public:
  void ShowAnim(ResourceType prizeType, int prizeAmount);
};
