#include "levelflow/results/statistic_window_ui_controller.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "board/cheats/match_cheats.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "levelflow/level_figures.h"
#include "levelflow/results/badge_reward.h"
#include "levelflow/results/result_rules.h"
#include "levelflow/results/stars_controller.h"
#include "services/qstat.h"
#include "services/ranking/leader_board_list.h"
#include "ui/level_exits.h"
#include "ui/pieces/counting_label.h"
#include "ui/ui_button.h"

namespace {

constexpr float DELAY_TIME = 1;
constexpr int kPointsForBadge = 250;
constexpr const char* kResourceCounters[] = {"FoodCounter", "WoodCounter", "StoneCounter"};
constexpr const char* kSendButton = "StatisticWindowSendServerButton";

using Goals = BadgeStatistic;
constexpr struct {
  const char* label;
  int Goals::*done;
  int Goals::*total;
} kCounts[] = {
    {"ChestsCountText", &Goals::TrasureChestsOpened, &Goals::TrasureChestsTotal},
    {"VeinsCountText", &Goals::ResourceVeinsDepleted, &Goals::ResourceVeinsTotal},
    {"RocksCountText", &Goals::ItemsInStonesCollected, &Goals::ItemsInStonesTotal},
    {"TilesCountText", &Goals::GroundTilesCollected, &Goals::GroundTilesTotal},
    {"CratesCountText", &Goals::ClearedCrates, &Goals::TotalCrates},
};

int ThreeStarPoints() {
  const std::vector<int>& needed = LevelData().Scores.StarPointsNeeded;
  return needed.empty() ? 0 : needed.back();
}

int StarsWon(const MatchBoardData& level) {
  if (level.BadgeStatistic.Badge) return 3;
  const int total = level.Scores.StarPoints + level.MoveCount * MatchConsts::POINTS_FOR_MOVE_BONUS;
  LogInfo("Score with the bonus for moves: {}", total);
  return StarsFor(total, level.Scores.StarPointsNeeded);
}

}  // namespace

void StatisticWindowUIController::Created() {
  ResultWindowBase::Created();
  _leaderBoard = Part<LeaderBoardList>("LeaderBoardList");
  Part("AdditionalFon")->SetActive(false);
  ConnectSendButton();
}

// For testers.
void StatisticWindowUIController::ConnectSendButton() {
  const Ref<UIButton> button = Part<UIButton>(kSendButton);
  button->SetLabel(Localer::GetText("SendStats"));
  On(std::string(kSendButton) + "OnClick", [button] {
    button->Disable();
    LevelData().SessionData["scores"] = std::to_string(LevelData().Scores.StarPoints);
    QStat::PostSessionToServer();
  });
  _events.On(EventManager::OnStatisticSendOk,
             [button] { button->SetLabel(Localer::GetText("SendStatsOk")); });
  _events.On(EventManager::OnStatisticSendFail, [button] {
    button->SetLabel(Localer::GetText("SendStatsFail"));
    button->Enable();
  });
}

bool StatisticWindowUIController::OpenForm(const EventData& request) {
  const MatchBoardData& level = LevelData();
  const int number = Player().CurrentLevelNumber;
  TryRescale();
  SetActive(true);
  _canClose = false;
  Part(kSendButton)->SetActive(false);
  Part("ButtonYes")->SetActive(false);
  _badge->ShowBadge(false);
  _badge->UpdateBadgePopoup();
  _movesShown = level.MoveCount;
  Part<Label>("MovesLeftCountText")->SetText(std::to_string(_movesShown));
  Part<Label>("LevelNameText")
      ->SetText(fmt::format("{} {}", Localer::GetText("LevelName"), number));
  ShowCounts(false);
  Part<StarsController>("StatisticWindowStars")->PlayStars(StarsWon(level));

  _leaderBoard->Init(number, ThreeStarPoints());
  EventManager::OnHideLevelTilesClearedNotify.Call();
  EventManager::OnPointsCountChangedEvent.Call();
  _leaderBoard->UpdateUserLeaderBoard(level.Scores.StarPoints);
  Run(ShowResults(request.Has("giveMoveBonus")));
  return true;
}

void StatisticWindowUIController::Step(float) {
  if (GameInput().Held()) _skippedAnimation = true;
}

Wait StatisticWindowUIController::SkippableWait(float seconds) const {
  const Wait time = Seconds(seconds);
  return {[this, time] { return _skippedAnimation || time.ready(); }};
}

Routine StatisticWindowUIController::ShowResults(bool giveMoveBonus) {
  co_await Seconds(DELAY_TIME);
  _skippedAnimation = false;
  const Takings takings = LevelTakings();
  for (std::size_t kind = 0; kind < takings.size(); ++kind) {
    CountUp(*Part<CountingLabel>(kResourceCounters[kind]), takings[kind]);
  }
  co_await SkippableWait(DELAY_TIME);

  const float seconds = CountdownOf(_movesShown).seconds;
  Tween countdown =
      ChangeValue(&GetObject(), static_cast<float>(_movesShown), 0, seconds,
                  [this](float moves) { CountMovesDownTo(static_cast<int>(moves), false); });
  co_await SkippableWait(seconds);
  countdown.Cancel();
  CountMovesDownTo(0, true);

  ShowCounts(true);
  GiveBadgeBonus(giveMoveBonus);
  if (giveMoveBonus) RecordWin(LevelData().BadgeStatistic.Badge);
  co_await Seconds(0.5f);

  _badge->TryGetRewardForBadges();
  Settings().Save();
  Part(kSendButton)->SetActive(MatchCheats::IsCheatEnabled);
  Part("ButtonYes")->SetActive(true);
  FadeIn("ButtonYes", 0);
  _canClose = true;
}

void StatisticWindowUIController::ShowCounts(bool isFinal) {
  const Goals& goals = LevelData().BadgeStatistic;
  for (const auto& count : kCounts) {
    Part<Label>(count.label)->SetText(DoneOf(isFinal ? goals.*count.done : 0, goals.*count.total));
  }
}

// Points pop up only every few moves.
void StatisticWindowUIController::CountMovesDownTo(int moves, bool isLast) {
  const int spent = _movesShown - moves;
  if (spent <= 0) return;
  const Ref<Label> label = Part<Label>("MovesLeftCountText");
  label->SetText(std::to_string(_movesShown = moves));
  MusicManager::PlaySingleSound("level_summary_counting");

  const Vec2 place = isLast ? Vec2{} : label->GetObject().Position();
  EventData how{
      {"x", static_cast<int>(place.x)}, {"y", static_cast<int>(place.y)}, {"useOffset", false}};
  const int step = CountdownOf(LevelData().MoveCount).movesPerPopUp;
  const bool popsUp = (_movesSincePopUp += spent) >= step;
  if (popsUp) {
    _movesSincePopUp -= step;
    how.Set("popuptext", fmt::format("+{}", MatchConsts::POINTS_FOR_MOVE_BONUS));
  }
  if (isLast || !popsUp) how.Set("dontneedanim", true);
  if (!isLast) {
    how.Set("force", true);
    how.Set("transform", label->GetObject().Parent());
  }
  AddPoints(spent * MatchConsts::POINTS_FOR_MOVE_BONUS, how);
}

// A badge is worth three stars, and some points on top.
void StatisticWindowUIController::GiveBadgeBonus(bool giveMoveBonus) {
  const MatchBoardData& level = LevelData();
  if (!level.BadgeStatistic.Badge) return;
  if (level.Scores.Stars <= 2) {
    AddPoints(ThreeStarPoints() + GameRandom().Range(0, 50) - level.Scores.StarPoints,
              {{"x", 0}, {"y", 0}, {"dontneedanim", true}});
  }
  if (!giveMoveBonus) return;
  const Vec2 place = _badge->GetObject().Position(), middle = UIConsts::DESIGN_RESOLUTION / 2;
  AddPoints(kPointsForBadge,
            {{"x", middle.x + place.x}, {"y", middle.y - place.y}, {"dontneedanim", true}});
  _badge->ShowBadge(true);
  MusicManager::PlaySound("rewarding chime 55");
}

// The score's dock adds them to the level's score.
void StatisticWindowUIController::AddPoints(int points, EventData how) {
  how.Set("points", points);
  EventManager::OnAddScorePoints.Call(how);
  _leaderBoard->UpdateUserLeaderBoard(LevelData().Scores.StarPoints);
}

void StatisticWindowUIController::Leave() {
  Player().ClearSavedLevel();
  ResultWindowBase::Leave();
}
