#include "levelflow/launch/start_level_anim.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/loading/loading_overlay.h"
#include "app/localization/localer.h"
#include "board/match_board.h"
#include "data/player_settings.h"
#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/label.h"
#include "levelflow/launch/pre_level_offer.h"
#include "levelflow/level_figures.h"
#include "levelitems/lessons/level_lessons.h"
#include "services/vostrel_ads_manager.h"
#include "story/tips/tutorial_consts.h"
#include "ui/base_ui_controller.h"

using FORM_ID = UIConsts::FORM_ID;

namespace {

constexpr float MOVE_SPEED = 0.5f;  // seconds of a flight
constexpr float kMoveDelta = 1.2f * UIConsts::DESIGN_RESOLUTION.x;
constexpr float kStay = 3, kPause = 0.1f, kEndDelay = 0.45f;
constexpr int kFirstLevelWithGoal = 4;

// The banner needs the board for its goal, and would be hidden behind the loading screen.
bool IsBoardInSight() {
  const LoadingOverlay* loading = Scenes().FindComponent<LoadingOverlay>();
  return LevelBoard() && (!loading || !loading->IsShown() || loading->IsFading());
}

void MakeOffer(DoubleResouceTimer& bonuses) {
  const bool isSurveyReady = VostrelAdsManager::Instance()->IsAdSurveyReady();
  switch (ChoosePreLevelOffer(Player(), bonuses, isSurveyReady, GameRandom())) {
    case PreLevelOffer::FreezerIntroduction:
      return EventManager::OnFreezeIntroduceNeeded.Call();
    case PreLevelOffer::Survey:
      bonuses.WindowShowed = true;
      return OpenWindow(FORM_ID::REWARDED_SURVEY_WINDOW);
    case PreLevelOffer::PowerUps:
      bonuses.WindowShowed = true;
      return OpenWindow(FORM_ID::POWER_UP_REFILL_WINDOW);
    case PreLevelOffer::None:
      if (IsBonusRunning(bonuses)) EventManager::OnDoubleResourceEvent.Call({{"restore", true}});
      StartLevelLessons();
  }
}

void UnlockPowerUps() {
  constexpr int kFirstLevelWithObstacle = 4, kFirstObstacle = -1;
  MatchBoardData& level = LevelData();
  EventManager::OnPowerUpChangedEvent.Call({{"ShowUnlockAnim", true}});
  EventManager::OnStartLevelAnimationFinishedEvent.Call();
  if (Player().CurrentLevelNumber == kFirstLevelWithObstacle &&
      !Player().IsTutorialShowed(TutorialConsts::TUTORIAL_17)) {
    EventManager::OnTutorialNeededEvent.Call(
        {{"id", TutorialConsts::TUTORIAL_17}, {"obstacle", kFirstObstacle}});
  }
  MakeOffer(level.doubleResouceTimerData);
  if (level.doubleResouceTimerData.timeAndMovesFreezed || level.SuperSaleInfiniteMoves) {
    EventManager::OnFreezerTimerUpdateNeeded.Call();
  }
}

}  // namespace

void StartLevelAnim::Created() {
  _textsContainer = Find("TextsContainer");
  _textsContainer->SetPosition({kMoveDelta, 0});
  Get<CanvasGroup>()->SetAlpha(0);
  Find<Label>("LevelNameText")->SetText(LevelCaption(Player().CurrentLevelNumber));
  _runes = GetObject().Parent()->GetInChildren<RuneDock>();
  if (_runes) _runes->GetObject().MoveToFront();  // keeps the level's goal bright above the dark
  _timeStop.Take();
}

Routine StartLevelAnim::Play() {
  while (!IsBoardInSight()) co_await NextFrame();
  ShowGoal();
  FlyIn();
  co_await Seconds(MOVE_SPEED);
  const double end = GameClock().Time() + kStay - kTimeTolerance;
  co_await Until([&] { return GameInput().Held() || GameClock().Time() >= end; });
  HideAnim();
  co_await Seconds(MOVE_SPEED + kPause);
  // The level's offer can't open over another window.
  co_await Until([] { return !GameManager::Flow().IsSomeWindow(); });
  EventManager::OnZoomCamera.Call();
  _timeStop.Release();
  UnlockPowerUps();
  Scenes().Destroy(&GetObject(), kEndDelay);
}

void StartLevelAnim::ShowGoal() {
  const std::string& goal = LevelBoard()->BonusGoalText;
  const bool hasGoal = Player().CurrentLevelNumber >= kFirstLevelWithGoal && !goal.empty();
  Find("BonusGoalContainer")->SetActive(hasGoal);
  Find<Label>("LevelGoal")
      ->SetText(hasGoal ? Localer::GetText("NameAndValue", Localer::GetText("BonusGoal"), goal)
                        : "");
}

void StartLevelAnim::FlyIn() {
  MusicManager::PlaySound("level_start_text_fly_in_out");
  MoveTo(_textsContainer.Get(), {}, MOVE_SPEED).Curve(Ease::OutBack);
  FadeGroupTo(&GetObject(), 1, MOVE_SPEED / 2);
}

void StartLevelAnim::HideAnim() {
  MusicManager::PlaySound("level_start_text_fly_in_out");
  MoveTo(_textsContainer.Get(), {-kMoveDelta, 0}, MOVE_SPEED).Curve(Ease::InBack);
  if (_runes) _runes->PresentSlots();
  FadeGroupTo(&GetObject(), 0, MOVE_SPEED / 2).Delay(MOVE_SPEED / 2);
  if (Player().IsCurrentLevelSaved() && Player().resetLevel) {
    OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "updated_level_restart"},
                                         {"parameter", Localer::GetText("UpdatedLevelRestart")}});
  }
}
