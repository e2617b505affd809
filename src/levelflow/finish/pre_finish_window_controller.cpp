#include "levelflow/finish/pre_finish_window_controller.h"

#include <fmt/format.h>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/match_board.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/label.h"
#include "hud/docks/level_completion_bar.h"
#include "hud/docks/timer_controller.h"
#include "levelflow/level_figures.h"
#include "services/vostrel_analytics_wrapper.h"
#include "ui/pieces/countdown_text.h"

namespace {

constexpr float kRowStep = 30;
constexpr int kLevelWithoutClock = 2, kFirstLevelWithGoal = 4;
constexpr int kLevelThatTeachesIt = 4;

// From the top. The row of anything that the level doesn't have is left out.
constexpr struct {
  const char* row;
  const char* counter;
  int BadgeStatistic::*done;
  int BadgeStatistic::*total;
} kTallies[] = {
    {"TilesCleared", "TilesClearedCounter", &BadgeStatistic::GroundTilesCollected,
     &BadgeStatistic::GroundTilesTotal},
    {"CratesAmountText", "CratesAmount", &BadgeStatistic::ClearedCrates,
     &BadgeStatistic::TotalCrates},
    {"TreasureText", "TreasureChestCounter", &BadgeStatistic::TrasureChestsOpened,
     &BadgeStatistic::TrasureChestsTotal},
    {"ResourceVeins", "VeinsAmount", &BadgeStatistic::ResourceVeinsDepleted,
     &BadgeStatistic::ResourceVeinsTotal},
    {"ItemsFoundText", "ItemsFoundCounter", &BadgeStatistic::CollectedItems,
     &BadgeStatistic::TotalItems},
};

bool ShowsBonusGoal(const BadgeStatistic& goals) {
  const MatchBoard* board = LevelBoard();
  return board && !board->BonusGoalText.empty() &&
         (goals.BonusGoal || Player().CurrentLevelNumber >= kFirstLevelWithGoal);
}

}  // namespace

void PreFinishWindowController::Created() {
  BaseUIController::Created();
  On("FinishLevelButtonOnClick", [this] { FinishLevelButtonOnClick(); });
  OnBack([this] { KeepPlayingButtonOnClick(); }, {"KeepPlayingButton"});
  // The last cascade may complete the level, which settles the question.
  _events.On(EventManager::OnFinishLevelButtonPressed, [this] { Hide(); });
}

bool PreFinishWindowController::OpenForm(const EventData&) {
  TryRescale();
  StartStatistic();
  ShowTallies();
  ShowClock();
  return true;
}

void PreFinishWindowController::Show() {
  BaseUIController::Show();
  GameManager::Flow().RemoveActivePopUpFromList(Name());
}

void PreFinishWindowController::OnShowed() {
  if (!TheLevelInPlay().IsRunning()) Hide();
}

void PreFinishWindowController::StartStatistic() {
  const BadgeStatistic& goals = LevelData().BadgeStatistic;
  for (const auto& tally : kTallies) {
    Part<Label>(tally.counter)->SetText(DoneOf(goals.*tally.done, goals.*tally.total));
  }
}

void PreFinishWindowController::ShowTallies() {
  const BadgeStatistic& goals = LevelData().BadgeStatistic;
  std::vector<Ref<Object>> rows;
  const auto show = [&](const char* row, bool isShown) {
    Part(row)->SetActive(isShown);
    if (isShown) rows.push_back(Part(row));
  };
  for (const auto& tally : kTallies) show(tally.row, goals.*tally.total > 0);
  show("ExploredMap", true);
  Part<Label>("MapExploredCount")->SetText(fmt::format("{}%", goals.MapExplored));
  show("BonusGoal", ShowsBonusGoal(goals));
  Part("CheckMarkYes")->SetActive(goals.BonusGoal);
  Part("CheckMarkNo")->SetActive(!goals.BonusGoal);

  float y = kRowStep * static_cast<float>(rows.size() - 1) / 2;  // around the panel's middle
  for (const Ref<Object>& row : rows) {
    row->SetPosition({row->Position().x, y});
    y -= kRowStep;
  }
}

void PreFinishWindowController::ShowClock() {
  const TimerController* timer = Scenes().FindComponent<TimerController>();
  const bool isTimed = !timer || timer->ShowsClock();
  // Level 2, the last one without a limit, shows a clock without a time.
  Part("Timer")->SetActive(timer || Player().CurrentLevelNumber == kLevelWithoutClock);
  Part("timed_mode")->SetActive(isTimed);
  Part("moves_mode")->SetActive(!isTimed);
  Part("TimeCounter")->SetActive(timer != nullptr);
  Part("TimeRemaining")->SetActive(timer != nullptr);
  if (!timer) return;
  const auto ticks = static_cast<std::int64_t>(timer->SecondsLeft()) * kTicksPerSecond;
  Part<Label>("TimeCounter")->SetText(CountdownText(ticks, CountdownStyle::Minutes));
  Part<Label>("MovesCounter")->SetText(timer->MovesText());
}

void PreFinishWindowController::FinishLevelButtonOnClick() {
  if (Player().CurrentLevelNumber == kLevelThatTeachesIt) {
    VostrelAnalyticsWrapper::SimpleProgression("zz_003_045a_choose_finish_level");
  }
  Hide();
  FadeGroupTo(&GetObject(), 0, 0.1f);  // or it would show through the next window
  GameManager::Flow().ShowFinishWindow();
}

void PreFinishWindowController::KeepPlayingButtonOnClick() {
  if (Player().CurrentLevelNumber == kLevelThatTeachesIt) {
    Player().AddAnalyticsEvent("zz_003_045b_tap_keep_playing");
  }
  Hide();
  if (auto* bar = Scenes().FindComponent<LevelCompletionBar>()) bar->ShowBar();
}
