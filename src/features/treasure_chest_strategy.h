#pragma once

#include "features/feature_strategy.h"

struct TreasureChest;

// Treasure chests, each with one item in it. A tap opens the chest's pop-up; a key from the bag or
// a solved puzzle opens the chest.
class TreasureChestStrategy : public FeatureStrategy {
 public:
  static constexpr int SCORE_FOR_OPEN_TC = 50;
  static constexpr float KEY_TIME = 2.4f;  // the key flies to the chest and turns

  void OnInit(MatchBoard& board) override;
  void Update(MatchBoard& board, float seconds) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int id, float value,
                  BoardPos at) override;

 private:
  void Press(MatchBoard& board, BoardPos at);
  void ShowPopup(MatchBoard& board, const TreasureChest& chest);
  void ClosePopup();

  void OnChestKeyUsedEvent(MatchBoard& board, const EventData& data);
  void Unlock(MatchBoard& board, TreasureChest& chest);
  void FinishUnlockingAnimation(MatchBoard& board, const TreasureChest& chest);
  void GiveReward(MatchBoard& board, const TreasureChest& chest);
  void HearOfItem(MatchBoard& board, bool isFromRock, BoardPos at);

  const TreasureChest* _pressed = nullptr;  // its pop-up opens after a moment, or is open
  float _overTimer = 0;
  bool _popupVisible = false;
  float _pause = KEY_TIME;  // before the next chest opens
};
