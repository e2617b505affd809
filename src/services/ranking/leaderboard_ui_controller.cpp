#include "services/ranking/leaderboard_ui_controller.h"

#include "board/match_board_data.h"
#include "data/player_settings.h"

namespace {

ScoresData LevelScores() {
  const auto& level = Player().MatchBoardData();
  return level && !level->Scores.StarPointsNeeded.empty() ? level->Scores : ScoresData(0);
}

}  // namespace

void LeaderboardUIController::Created() {
  BaseUIController::Created();
  _leaderBoard = Part<LeaderBoardList>("LeaderBoardList");
  _leaderBoard->SetNeedRepaint();
  On("RaycastBlockerOnClick", [this] { Hide(); });
  On("ButtonCloseOnClick", [this] { Hide(); });
  OnBack([this] { Hide(); });
}

bool LeaderboardUIController::OpenForm(const EventData& request) {
  if (std::exchange(Active, true)) return false;
  const ScoresData scores = LevelScores();
  _points = scores.StarPoints;
  _leaderBoard->Init(Player().CurrentLevelNumber, scores.StarPointsNeeded.back());
  return BaseUIController::OpenForm(request);
}

// Chips may still be falling behind the window.
void LeaderboardUIController::Step(float) {
  const int points = LevelScores().StarPoints;
  if (std::exchange(_points, points) != points) _leaderBoard->Refill();
}
