#pragma once

#include "features/feature_strategy.h"

// What challenges have besides the rules of the board, which is won there when no chip is left.

// The rules of the board are all that a challenge needs so far.
class ChallengeLevelStrategy : public FeatureStrategy {};

// The one who set the challenge counts the player's moves in a speech bubble.
class ChallengeDialogsStrategy : public FeatureStrategy {
 public:
  static constexpr const char* ZARUROZ_DIALOG_ID = "ChallengeGreetings_1";

  void OnMatch(MatchBoard&, RefreshType, BoardPos, const CellList&) override { UpdateDialog(); }
  void OndEndDialogs(MatchBoard& board);  // the greeting is over; the bubble takes its place

 private:
  static void ShowBubleDialog();
  static void UpdateDialog();
};
