#pragma once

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
  const WayPointData* NearestRuneInSight();
  const WayPointData* NextObstacle();
  bool IsPointVisible(const WayPointData& point) const;
  void GetTheRightWayToMove();
  void HideArrow();
  void HintAtRune(const WayPointData* rune);  // null: at none
  void MoveUsed();

  void RememberPopUp(int obstacleId);
  void StopUpdateBoard();

  MatchBoard* _board = nullptr;
  bool _reloaded;
  bool _show = false;  // this level has guidance, and nobody talks over it
  bool _isArrowNeeded = false;
  bool _waitsForLesson = false;
  bool _showArrow = false;  // the camera rests
  bool _hasTarget = false;
  WayPointData _mainPoint;  // where the arrow leads
  WayPointData _nodePoint;  // the next point on the way that is out of sight
  float _timer = 0;         // since the way was planned
  float _pause = 0;         // after a find
  int _hintedRune = -1;     // the rock around it is pointed out

  // Level 1 tells again what to do when the player keeps missing the rune.
  bool _isCounting = false;
  int _movesCounted = 0;
};
