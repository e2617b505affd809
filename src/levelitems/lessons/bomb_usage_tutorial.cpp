#include "levelitems/lessons/bomb_usage_tutorial.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/helpers.h"
#include "app/localization/localer.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/ui/controls.h"
#include "levelitems/powerups/power_up_charges.h"
#include "levelitems/powerups/power_ups_dock.h"
#include "story/attention.h"
#include "story/tips/arrow_script.h"
#include "story/tips/board_tips.h"
#include "story/tips/tip_placement.h"
#include "story/tips/tips.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/fly_picture.h"

namespace {

using enum BombUsageTutorial::States;
using FORM_ID = UIConsts::FORM_ID;

constexpr int kRewardGems = 8;
constexpr float kLookAgain = 0.1f;
constexpr float kBlastTime = 1.2f;  // the reward doesn't cover it

// Clear of the panels at the screen's edges
const Cell* RuneInSight(MatchBoard& board) {
  const Vec2 half = HalfCanvas();
  for (const Cell* cell : board.itemsInRock) {
    const Vec2 at = WorldOnCanvas(WorldPosOf(cell->BoardPos));
    if (cell->ShowsPart(CellPart::ItemInRock) && at.x >= 200 - half.x && at.x <= half.x - 50 &&
        std::abs(at.y) <= half.y - 200) {
      return cell;
    }
  }
  return nullptr;
}

bool IsInRock(BoardPos rune) {
  const MatchBoard* board = LevelBoard();
  return board && std::ranges::count(board->itemsInRock, rune, &Cell::BoardPos) > 0;
}

// The lesson takes the whole screen, and only a bomb ends it.
bool CanBegin(MatchBoard& board) {
  return Player().PowerUpsState.Get(PowerUpType::Bomb, -1) == 1 &&
         WhatIsOnScreen() == Attention::Free && board.BoardState == GameBoardState::GBS_Normal &&
         !board.DoNotUpdate && board.FallCount == 0 && board.ActivePowerUp == PowerUpType::None &&
         !board.Camera().IsZooming();
}

void TellMenu(std::string_view message) {
  if (Object* menu = GameManager::Flow().BaseWindow.Get()) menu->Send(message);
}

}  // namespace

void BombUsageTutorial::Created() {
  On("Init", [this] { Init(); });
  On("SetBombActivated", [this] {
    if (Advance(firstDialogShow, bombActivated)) AimAtRune();
  });
  On("SetBombUnused", [this] {
    if (Advance(bombActivated, firstDialogShow)) return ShowFirstDialog();
    LogInfo("Ignore set new state to bombNotUsed");
  });
  On("SetBombUsed", [this] {
    if (!Advance(bombActivated, bombUsed)) return;
    LogInfo("Bomb used");
    HideGuides();
    Player().AddAnalyticsEvent("zz_005_050_use_bomb");
    After(kBlastTime, [this] { OfferReward(); });
  });
  On("HideSecondDialog", [this] {
    if (_currentState == secondDialogShow) HideGuides();
  });
}

bool BombUsageTutorial::Advance(States from, States to) {
  if (_currentState != from) return false;
  _currentState = to;
  return true;
}

void BombUsageTutorial::Init() {
  if (Player().IsTutorialShowed(TutorialConsts::TUTORIAL_42)) {
    return LogInfo("Tutorial42 already showed");
  }
  if (!Advance(notInited, inited)) return;
  _events.On(EventManager::OnHideWindowEvent, [this](const EventData& window) {
    const auto form = window.Get("form", FORM_ID::NONE);
    if (form == FORM_ID::CONFIRM_WINDOW_BIG) PayReward();  // however it was closed
    if (form == FORM_ID::POWERUP_BUY && Advance(secondDialogShow, showTutorials)) ResumeTips();
  });
  // The bomb may free the level's last rune.
  _events.On(EventManager::OnFinishLevelButtonPressed, [this] { Finish(); });
  _events.On(EventManager::OnQuickRestartLevelPressed, [this] { Finish(); });
  Run(WatchForRune());
}

void BombUsageTutorial::Step(float /*seconds*/) {
  if (!Player().Tutorials) Finish();
  if (_currentState == firstDialogShow && !IsInRock(_visibleRune)) WaitForNextRune();
  // The card keeps off the rune that it speaks of, also while the view still drifts.
  constexpr float kHighestRune = 90, kLowPlace = -110;
  if (_panel && WorldOnCanvas(WorldPosOf(_visibleRune)).y > kHighestRune) {
    _panel->SetPosition({0, kLowPlace});
  }
}

Routine BombUsageTutorial::WatchForRune() {
  co_await Seconds(6);
  while (_currentState == inited) {
    MatchBoard* board = LevelBoard();
    if (const Cell* rune = board && CanBegin(*board) ? RuneInSight(*board) : nullptr) {
      _visibleRune = rune->BoardPos;
      _currentState = firstDialogShow;
      ShowFirstDialog();
    }
    co_await Seconds(kLookAgain);
  }
}

// A match has freed the one that the bomb was meant for.
void BombUsageTutorial::WaitForNextRune() {
  _currentState = inited;
  FreePlayer();
  Run(WatchForRune());
}

// ---- The steps

void BombUsageTutorial::ShowFirstDialog() {
  PauseTips(true);
  TellMenu("DisableMenu");
  if (!IsCharged(PowerUpType::Bomb)) GiveCharge(PowerUpType::Bomb);
  Get<PowerUpsDock>()->SetButtonInteractable(PowerUpType::Bomb);
  ShowPanel("Text_1");
}

void BombUsageTutorial::AimAtRune() {
  HideGuides();
  _timeStop.Release();
  _effectHint = Scenes().Make("Prefabs/UI/lessons/RuneOutline");
  _effectHint->SetPosition(WorldPosOf(_visibleRune));
  _arrow = ArrowScript::Make("FreePowerupArrowNew");
  _arrow->AttachToObject(_effectHint.Get(), {-40, 0}, kLeftOf);
  _arrow->ShowArrow();
}

void BombUsageTutorial::OfferReward() {
  if (_currentState != bombUsed || _isPaid) return;
  // The blast may have hit the first goal tile, whose page is read first.
  if (GameManager::Flow().IsWindowOpened(FORM_ID::TUTOR)) {
    return void(After(kBlastTime / 2, [this] { OfferReward(); }));
  }
  OpenWindow(FORM_ID::CONFIRM_WINDOW_BIG,
             {{"caption", Localer::GetText(TutorialConsts::TUTORIAL_42_1)},
              {"textYes", Localer::GetText("ShopItemNameWatchAd")},
              {"callbackYes", [lesson = Ref(this)] {
                 if (lesson) lesson->PayReward();
               }}});
  if (!GameManager::Flow().IsWindowOpened(FORM_ID::CONFIRM_WINDOW_BIG)) PayReward();
}

// The gems are the player's before they fly, and a profile gets them once.
void BombUsageTutorial::PayReward() {
  if (_currentState != bombUsed || std::exchange(_isPaid, true)) return;
  Player().SetTutorialShowed(TutorialConsts::TUTORIAL_42);
  Player().AddGemsWithoutMessage(kRewardGems);
  if (const Object* gem = FindDock("confirm_window_big/gemIcon")) {
    FlyPicture(*gem, FindDock("GemsPanel/GemIcon"), {.smallest = 1});
  }
  After(UIConsts::EFFECTS_FLY_OBSTACLE_TWEEN_TIME, [this] {
    EventManager::OnGemsCountChangedEvent.Call();
    After(UIConsts::HIDE_TWEEN_TIME, [this] {
      if (Advance(bombUsed, secondDialogShow)) ShowSecondDialog();
    });
  });
}

void BombUsageTutorial::ShowSecondDialog() {
  // A bomb that is charged again has no button that sells one.
  if (IsCharged(PowerUpType::Bomb) || GameManager::Flow().IsSomeWindow()) {
    _currentState = showTutorials;
    return ResumeTips();
  }
  ShowPanel("Text_2");
  Get<PowerUpsDock>()->SetBombBuyButtonInterractable(true);
}

void BombUsageTutorial::ResumeTips() {
  FreePlayer();
  if (Player().IsTutorialShowed(TutorialConsts::TUTORIAL_10) ||
      !Player().IsTutorialShowed(TutorialConsts::TUTORIAL_9)) {
    return Finish();
  }
  ShowTip(TutorialConsts::TUTORIAL_10,
          {.at = ObjectOf(Get<PowerUpsDock>()->getPowerupButton(PowerUpType::Bomb))});
  Run(PointAtMapLater());
}

Routine BombUsageTutorial::PointAtMapLater() {
  constexpr int kMoves = 5;
  const auto used = [] { return LevelBoard() ? LevelBoard()->MatchBoardData().MovesUsed : 0; };
  for (const int start = used(); used() < start + kMoves;) co_await Seconds(kLookAgain);
  ShowTip(TutorialConsts::TUTORIAL_19, {.at = FindDock("match_3_main_menu/Map/LevelNameFlag")});
  Finish();
}

void BombUsageTutorial::Finish() {
  if (_currentState == bombUsed) PayReward();
  const States was = std::exchange(_currentState, finished);
  if (was >= firstDialogShow && was <= secondDialogShow) FreePlayer();
}

// ---- What is on the screen

void BombUsageTutorial::ShowPanel(std::string_view text) {
  HideGuides();
  _timeStop.Take();
  _panel = Scenes().Make("Prefabs/UI/lessons/BombUsageTutorialWindow", GetObject().Parent());
  _panel->Find(text)->SetActive(true);
  Helpers::FadeInCanvasGroup(*_panel->Get<CanvasGroup>(), 0.1f);
  const Button* bomb = Get<PowerUpsDock>()->getPowerupButton(PowerUpType::Bomb);
  _arrow = ArrowScript::Make("FreePowerupArrowNew");
  _arrow->AttachToObject(&bomb->GetObject(), {0, 55}, kAbove);
  _arrow->ShowArrow();
}

void BombUsageTutorial::HideGuides() {
  Scenes().Destroy(std::exchange(_panel, nullptr).Get());
  Scenes().Destroy(std::exchange(_effectHint, nullptr).Get());
  if (_arrow) std::exchange(_arrow, nullptr)->HideArrow(true);
}

void BombUsageTutorial::FreePlayer() {
  HideGuides();
  _timeStop.Release();
  TellMenu("EnableMenu");
  PauseTips(false);
}
