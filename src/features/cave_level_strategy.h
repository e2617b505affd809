#pragma once

#include "features/feature_strategy.h"

// A cave is dug from top to bottom. The camera follows the player down, a gauge beside the board
// shows the depth, and a rare plant at the bottom ends the level.
class CaveLevelStrategy : public FeatureStrategy {
 public:
  void OnInit(MatchBoard& board) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int id, float value,
                  BoardPos at) override;

 private:
  void Restore(MatchBoard& board);
  void DigTo(MatchBoard& board, int row);
  void UpdateMeter(bool animated) const;
  void ReachBottom(MatchBoard& board);
  void MoveCameraToCaveBottom(MatchBoard& board);
  static void FinishCaveLevel(MatchBoard& board);

  // Rows of the map
  int _cameraStartLine = 0;
  int _groundStartLine = 0, _groundEndLine = 0;  // the first and the last one with earth
  int _lastBlowingLine = -1;                     // the deepest one dug so far
};
