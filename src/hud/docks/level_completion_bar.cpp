#include "hud/docks/level_completion_bar.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "story/tips/tips.h"

namespace {

constexpr int kFirstLevel = 4, kLastLevelWithTip = 6, kLastBlinkingLevel = 9;
constexpr float kShowDelay = UIConsts::EFFECTS_FLY_OBSTACLE_TWEEN_TIME + 1.5f;
constexpr float kBonusGoalBannerTime = 2;
constexpr auto kTip = TutorialConsts::TUTORIAL_52;

bool IsComplete() {
  return static_cast<int>(Player().GetBadgePoints()) == 100;
}

void Finish() {
  GameManager::Flow().ShowFinishWindow();
}

}  // namespace

void LevelCompletionBar::Fields(FieldVisitor& field) {
  field("OpenY", _openY);
  field("CloseY", _closeY);
}

void LevelCompletionBar::Created() {
  _filler = Find<Image>("Filler");
  _text = Find<Label>("Percent");
  _finishLvlBtn = Find("ButtonFinishLvl");
  _glow = Find("Glow");
  On("ButtonFinishLvlOnClick", [this] { ButtonFinishLvlOnClick(); });

  _events.On(EventManager::OnStartLevelAnimationFinishedEvent, [this] {
    const BadgeStatistic& goals = LevelData().BadgeStatistic;
    if (Player().CurrentLevelNumber < kFirstLevel) return;
    if (goals.ItemsInStonesTotal == goals.ItemsInStonesCollected) ShowForce();
  });
  _events.On(EventManager::OnShowLevelCompletionBar, [this] { OnShowLevelCompletionBar(); });
  for (Event* progress :
       {&EventManager::OnTreasureChestGiveReward, &EventManager::OnResourceVeinGiveResource,
        &EventManager::OnGetTileAction}) {
    _events.On(*progress, [this] { OnProgress(0); });
  }
  _events.On(EventManager::OnBonusGoalShowAnim, [this] { OnProgress(kBonusGoalBannerTime); });
  _events.On(EventManager::OnFinishLevelButtonPressed, [this] {
    FillBar();
    HideBar();
    CloseTip(kTip);
  });
}

// ---- Coming and going

void LevelCompletionBar::OnShowLevelCompletionBar() {
  if (Player().CurrentLevelNumber < kFirstLevel) return;
  if (_showed) return TryToShowTutorial52();
  if (_showing.IsRunning()) return;
  _showing = After(kShowDelay, [this] {
    if (!TheLevelInPlay().IsRunning() || _showed) return;
    // The level may have been completed while the bar was hidden.
    IsComplete() ? Finish() : Appear(UIConsts::SHOW_TWEEN_TIME, true);
  });
}

void LevelCompletionBar::ShowBar() {
  if (_showed || _showing.IsRunning()) return;
  _showing = After(kShowDelay, [this] { Appear(UIConsts::SHOW_TWEEN_TIME, false); });
}

void LevelCompletionBar::ShowForce() {
  Appear(0, true);
}

void LevelCompletionBar::Appear(float seconds, bool withTip) {
  _showed = true;
  FillBar();
  if (Object* runes = GetObject().Parent()->Child("RuneBar"))
    MoveAnchoredYTo(runes, _closeY, seconds);
  CancelTweens(&GetObject());
  MoveAnchoredYTo(&GetObject(), _openY, seconds).Delay(seconds).Then([this, withTip] {
    if (withTip) TryToShowTutorial52();
  });
  _blinking.Stop();
  if (Player().CurrentLevelNumber <= kLastBlinkingLevel) _blinking = Run(StartBlink());
}

void LevelCompletionBar::HideBar() {
  _showed = false;
  _showing.Stop();
  CancelTweens(&GetObject());
  MoveAnchoredYTo(&GetObject(), _closeY, UIConsts::HIDE_TWEEN_TIME);
}

// ---- Progress

// Newly visible land counts as progress once the player controls the camera again.
void LevelCompletionBar::Step(float /*seconds*/) {
  const MatchBoard* board = LevelBoard();
  if (!board || !board->IsViewFree()) return;
  const int seen = LevelData().visibleCellsOnMap;
  if (std::exchange(_seenLand, seen) != seen) OnProgress(0);
}

void LevelCompletionBar::FillBar() {
  EventManager::OnCalculateMap.Call();
  const float points = Player().GetBadgePoints();
  _text->SetText(std::to_string(static_cast<int>(points)) + "%");
  _filler->SetFillShare(points / 100);
}

void LevelCompletionBar::OnProgress(float finishDelay) {
  if (!_showed) return;
  FillBar();
  if (!IsComplete() || _finishing.IsRunning()) return;
  if (finishDelay == 0) return Finish();
  _finishing = After(finishDelay, Finish);
}

void LevelCompletionBar::ButtonFinishLvlOnClick() {
  if (!_showed) return;
  if (Player().CurrentLevelNumber == kFirstLevel) {
    Player().AddAnalyticsEvent("zz_003_044_button_finish_level");
  }
  CloseTip(kTip);
  GameManager::Flow().ShowPreFinishWindow();
}

// ---- Drawing attention

void LevelCompletionBar::TryToShowTutorial52() {
  if (Player().CurrentLevelNumber > kLastLevelWithTip) return MarkTipSeenForGood(kTip);
  TipOptions tip{.at = _finishLvlBtn.Get()};
  if (Player().CurrentLevelNumber == kFirstLevel) tip.onlyClickable = {{_finishLvlBtn->Name()}};
  ShowTip(kTip, tip);
}

Routine LevelCompletionBar::StartBlink() {
  constexpr float kFadeTime = 1, kBlinkTime = 4.4f, kPause = 10;
  while (_showed) {
    _glow->SetActive(true);
    CancelTweens(_glow.Get());
    _glow->Get<Image>()->SetAlpha(0);
    FadeTo(_glow.Get(), 1, kFadeTime).PingPong(4);
    co_await Seconds(kBlinkTime);
    _glow->SetActive(false);
    co_await Seconds(kPause);
  }
}
