#pragma once

#include "features/feature_strategy.h"
#include "features/obstacle_popups.h"

// Obstacles close the areas behind them. A tap opens an obstacle's pop-up; when the player has paid
// there with a tool, resources or a won puzzle, the obstacle gives way and its area opens.
class ObstaclesStrategy : public FeatureStrategy {
 public:
  void OnInit(MatchBoard& board) override;
  void Update(MatchBoard& board, float seconds) override;
  void OnMatch(MatchBoard& board, RefreshType type, BoardPos lastCell, const CellList&) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int id, float value,
                  BoardPos at) override;

 private:
  void ListenToWindows();
  void RestoreOpened();
  ObstacleUnlockingData* Find(int id);
  template <class F>
  void ForEachInArea(int area, F&& call);

  // ---- Looking at an obstacle
  void MoveBoardToObstacle(int id);
  void LookAt(BoardPos at);
  void BlinkPadlocks();

  // ---- Opening
  void CreateUnlockingSequence(int id, bool noAnim = false, float covered = 0);
  void UnlockObstacle(ObstacleUnlockingData& obstacle);
  void Pay(const ObstacleUnlockingData& obstacle);
  void UnlockLockedArea(const ObstacleUnlockingData& obstacle, int area, bool animated);
  void CheckUnlockedAreaForObstacles(int area);
  void RemoveItemAfterUnlock();

  MatchBoard* _board = nullptr;
  ObstaclePopups _popups;
  ItemType _itemToRemoveAfterUnlock = ItemType::None;

  bool _blinkPadlock = false;
  float _lockedBlinkTimer = 0;
  bool _zoomed = false;  // the next match zooms back in
};
