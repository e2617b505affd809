#pragma once

#include "features/feature_strategy.h"

// Additions to the board's rules for challenges, which are won when no chip is left.

// Empty, as the board's rules are all that a challenge needs so far.
class ChallengeLevelStrategy : public FeatureStrategy {};

// The challenger counts the player's moves in a speech bubble.
class ChallengeDialogsStrategy : public FeatureStrategy {
 public:
  static constexpr const char* ZARUROZ_DIALOG_ID = "ChallengeGreetings_1";

  void OnMatch(MatchBoard&, RefreshType, BoardPos, const CellList&) override { UpdateDialog(); }
  void OndEndDialogs(MatchBoard& board);  // after the greeting: shows the bubble

 private:
  static void ShowBubleDialog();
  static void UpdateDialog();
};
