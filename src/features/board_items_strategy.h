#pragma once

#include "features/feature_strategy.h"
#include "features/item_placement.h"

// Hides the level's items and hands out those that the player finds: under a cleared tile, in a
// chest or in a rune's rock. A find leaves its cell at once, rises from the board, and is
// credited to the player a moment later.
class BoardItemsStrategy : public FeatureStrategy {
 public:
  static constexpr float COLLECT_ANIMATION_TIME = 2;     // seconds
  static constexpr float MIN_ITEM_POSITION_TO_FLY = 70;  // canvas units that an item rises

  // `needed`: what the player's quests and the season ask for
  BoardItemsStrategy(bool reloaded, ItemCounts needed)
      : _reloaded(reloaded), _needed(std::move(needed)) {}

  void OnInit(MatchBoard& board) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float value, BoardPos at) override;
  void Settle(MatchBoard& board) override;
  bool IsSettled() const override { return _waiting.empty() && FeatureStrategy::IsSettled(); }

 private:
  struct Find {
    ItemType item;
    int count;
    BoardPos at;
  };

  void Collect(Cell& cell, bool isFromChest);
  Find Identify(const Cell& cell);
  void CountItem(const Cell& cell);
  void EndAfterLastRune();
  void AskToFinish();
  void CollectRune(const Find& find);
  void HandOver(const Find& find);
  void HandOverWaiting();

  // ---- One for each kind of find
  void CollectResourcePotItem(const Find& find, EventData data);
  void CollectObstacleItem(const Find& find, const EventData& data);
  void CollectGems(const Find& find, const EventData& data);
  void CollectInstaCharger(const Find& find, EventData data);
  void CollectChronicleRune(const Find& find, EventData data);

  MatchBoard* _board = nullptr;
  bool _reloaded;
  ItemCounts _needed;
  bool _levelAlreadyPlayed = false;
  std::vector<Find> _waiting;  // charges, until the tip that explains them is closed
  bool _isTipOpen = false;
};

// Whether every goal of the level is met.
bool CheckFinishLevel(MatchBoard& board);
