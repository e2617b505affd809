#pragma once

#include <optional>

#include "features/feature_strategy.h"
#include "features/way_point_graph.h"

// An arrow leads through the first levels: to a rune in sight, to the next obstacle, or to the tool
// that the player knows it needs.
class WayPointStrategy : public FeatureStrategy {
 public:
  explicit WayPointStrategy(bool reloaded) : _reloaded(reloaded) {}

  void OnInit(MatchBoard& board) override;
  void Update(MatchBoard& board, float seconds) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) override;

 private:
  const WayPoints& Points() const;
  const WayPointData* GetTheMainTarget();
  const WayPointData* PointBeside(const Cell& hidden);
  const WayPointData* NearestRuneInSight();
  const WayPointData* NextObstacle();
  bool IsPointVisible(const WayPointData& point) const;
  bool IsPlayerBusy() const;
  bool IsArrowWanted() const;
  void GetTheRightWayToMove();
  void HintAtRune(const WayPointData* rune);  // null: at none
  void RememberPopUp(int obstacleId);
  void MoveUsed();

  MatchBoard* _board = nullptr;
  bool _reloaded;
  std::optional<WayPointData> _target;  // where the arrow leads
  WayPointData _next;                   // the first point on the way that is out of sight
  float _untilPlan = 0, _rest = 0;      // seconds
  int _hintedRune = -1;                 // the rock around it is pointed out
  int _movesCounted = 0;  // level 1 tells again what to do when the player keeps missing the rune
};
