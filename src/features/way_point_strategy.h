#pragma once

#include "features/feature_strategy.h"
#include "features/way_point_graph.h"

// An arrow leads through the first levels: to a rune in sight, to the next obstacle, or to the
// tool for it, once the player knows that it is needed.
class WayPointStrategy : public FeatureStrategy {
 public:
  explicit WayPointStrategy(bool reloaded) : _reloaded(reloaded) {}

  void OnInit(MatchBoard& board) override;
  void Update(MatchBoard& board, float seconds) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) override;

 private:
  const WayPoints& Points() const;
  const Cell* GetTheMainTarget();
  const Cell* NearestRune();
  const WayPointData* NextObstacle();
  const Cell* NextOnTheWayTo(const Cell& place);
  bool IsInSight(const Cell& cell) const;
  bool IsInReach(const Cell& cell) const;
  bool IsPlayerBusy() const;
  bool IsArrowWanted() const;
  void GetTheRightWayToMove();
  void HintAtRune(const Cell* rune);  // null for none
  void RememberPopUp(int obstacleId);
  void MoveUsed();

  MatchBoard* _board = nullptr;
  bool _reloaded;
  const Cell* _target = nullptr;      // where the arrow leads
  const Cell* _next = nullptr;        // where it points: a place on the way there
  const Cell* _hintedRune = nullptr;  // the rocks around it are highlighted
  float _untilPlan = 0, _rest = 0;    // seconds
  int _movesCounted = 0;              // after some, level 1 repeats how to free the rune
};
