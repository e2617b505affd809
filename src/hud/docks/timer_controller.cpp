#include "hud/docks/timer_controller.h"

#include <cmath>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/safe_area.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"
#include "engine/drawing/particles.h"
#include "engine/machine/audio.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "story/tips/tips.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/countdown_text.h"
#include "ui/pieces/counting_label.h"

using FORM_ID = UIConsts::FORM_ID;

namespace {

constexpr Vec2 kAside{-300, 0};  // off the screen
constexpr float kIceTime = 0.7f;
constexpr Color kPlenty{0.47f, 0.78f, 0.25f}, kLittle{0.93f, 0.33f, 0.2f};

// Smooth noise from 0 to 1
float Wobble(float at) {
  return 0.5f + 0.3f * std::sin(at * 2.1f) + 0.2f * std::sin(at * 4.7f + 1);
}

void ShowIce(Object* ice, float delay) {
  CancelTweens(ice);
  FadeTo(ice, 1, kIceTime).Delay(delay);
}

void BreakIce(Object* ice) {
  CancelTweens(ice);
  FadeTo(ice, 0, kIceTime);
  MusicManager::PlaySound("ice_break");
}

}  // namespace

void TimerController::Created() {
  UserData& player = Player();
  _timedMode = player.TimedMode;
  FindParts();
  Listen();
  _clock = LevelClock(player.TimeForLevel, player.SavedTimeForLevel, player.TimeEnded);
  if (_timedMode) RunClock(0);
  // A clock that had run out gets a last moment, so that the level begins before it ends.
  if (_timedMode || LevelData().MoveCount > 0) player.TimeEnded = false;
  InitClock();
  OnChangeMovesEvent(true);
  if (LevelData().doubleResouceTimerData.timeAndMovesFreezed) FreezeTimeAndMoves(true);
  _isHalfWayTipDue = !player.IsTutorialShowed(_timedMode ? TutorialConsts::TUTORIAL_7_1
                                                         : TutorialConsts::TUTORIAL_7_2);

  auto* safeArea = Get<CheckScreenSafeArea>();
  safeArea->SetEnabled(false);  // used only for measuring: the dial moves itself
  _home = GetObject().Rect()->AnchoredPosition() + safeArea->GetOffsetForNotchedScreen();
  GetObject().Rect()->SetAnchoredPosition(_home + kAside);
  SlideToPosition({}).Delay(0.2f);
}

void TimerController::FindParts() {
  _clockFace = Find("Clock");
  _movesFace = Find("Moves");
  _hand = Find("Hand");
  _handShadow = Find("HandShadow");
  _timeText = Find<Label>("TimeText");
  _movesCounter = Find<CountingLabel>("MovesCounter");
  _filler = Find<Image>("Filler");
  _rider = Find("Rider");
  _sparks = Find<ParticleSystem>("Rider");
  _smoke = Find<ParticleSystem>("Smoke");
  _frozenImage = Find("FrozenImage");
  _frozenImage2 = Find("FrozenImage2");
  _frozenEffect = Find<ParticleSystem>("FrozenEffect");
  _ticking = Get<AudioSource>();
  _ticking->SetClip(MusicManager::GetSoundClip("timer_ticking"));
  _startShakePos = _movesCounter->GetObject().Position();
  _movesCounter->OnStep = [this](int count) { UpdateMovesCounter(count); };
}

void TimerController::Listen() {
  _events.On(EventManager::OnStartLevelAnimationFinishedEvent, [this] { _hasBegun = true; });
  _events.On(EventManager::OnChangeMovesEvent,
             [this](const EventData& data) { OnChangeMovesEvent(data.Has("force")); });
  _events.On(EventManager::OnModeSelect, [this](const EventData& data) { AddTimerSec(data); });
  _events.On(EventManager::OnNeedSaveLevelEvent,
             [this] { Player().SavedTimeForLevel = SecondsToSave(_clock.Left()); });
  _events.On(EventManager::OnSlideOutPanelsEvent, [this] { SlideToPosition(kAside); });
  _events.On(EventManager::OnSlideInPanelsEvent, [this] { SlideToPosition({}); });
  _events.On(EventManager::OnDoubleResourceEvent,
             [this](const EventData& data) { OnDoubleResourceEvent(data); });
  _events.On(EventManager::OnFreezerTimerUpdateNeeded, [this](const EventData& data) {
    InitClock();
    FreezeTimeAndMoves(!data.Has("endTimedAndMovesFreeze") || LevelData().SuperSaleInfiniteMoves);
  });
  _events.On(EventManager::OnOpenFormNeededEvent, [this](const EventData& data) {
    if (data.Get<FORM_ID>("form") == FORM_ID::FINISHLEVEL_WINDOW) _ticking->Stop();
  });
}

void TimerController::Step(float seconds) {
  const bool runs = !IsStanding();
  if (_timedMode && runs) RunClock(seconds);
  const int moves = MovesLeft();
  const bool isShort =
      _timedMode ? runs && _clock.IsShort() : moves >= 1 && moves <= MIN_MOVES_TO_START_SHAKE;
  if (isShort && !_timedMode) BlinkAndShake(seconds);
  _smoke->SetEnabled(isShort);
  _sparks->SetEnabled(runs);

  if (GameClock().Scale() != 1) return;
  if (_checksEnd && runs) CheckEnd();
  if (_isHalfWayTipDue && _hasBegun && _filler->FillShare() < 0.5f) {
    _isHalfWayTipDue = false;
    AskForMeterTip(TutorialConsts::TUTORIAL_7_1, TutorialConsts::TUTORIAL_7_2);
  }
}

// ---- The dial

bool TimerController::ShowsClock() const {
  return _timedMode && !LevelData().SuperSaleInfiniteMoves;
}

void TimerController::InitClock() {
  _clockFace->SetActive(ShowsClock());
  _movesFace->SetActive(!ShowsClock());
}

void TimerController::UpdateMeter(float share) {
  constexpr float kWarnsBelow = 0.25f;
  share = std::clamp(share, 0.0f, 1.0f);
  _filler->SetFillShare(share);
  _filler->SetTint(share < kWarnsBelow ? kLittle : kPlenty);
  _rider->SetRotation(-360 * share);
}

Tween TimerController::SlideToPosition(Vec2 offset) {
  _slide.Cancel();
  _slide = MoveAnchoredTo(&GetObject(), _home + offset,
                          UIConsts::EFFECTS_RELOCATION_OBSTACLE_TWEEN_TIME);
  return _slide.Curve(UIConsts::EFFECTS_RELOCATION_OBSTACLE_EASE);
}

void TimerController::ShowMeterTutorial() {
  AskForMeterTip(TutorialConsts::TUTORIAL_7_3, TutorialConsts::TUTORIAL_7_4);
}

void TimerController::AskForMeterTip(std::string_view timed, std::string_view moves) {
  ShowTip(_timedMode ? timed : moves, {.at = &GetObject()});
}

// ---- Moves

int TimerController::MovesLeft() const {
  return _movesCounter->Shown();
}

std::string TimerController::MovesText() const {
  return _movesCounter->Get<Label>()->Text();
}

void TimerController::OnChangeMovesEvent(bool force) {
  if (LevelData().SuperSaleInfiniteMoves || (!_timedMode && LevelData().InfiniteMoves)) {
    _movesCounter->Set(std::max(LevelData().MoveCount, MIN_MOVES_TO_START_SHAKE + 1));
    _movesCounter->Get<Label>()->SetText("∞");
    return UpdateMeter(1);
  }
  if (_timedMode) return;
  _checksEnd = true;
  force ? _movesCounter->Set(LevelData().MoveCount) : _movesCounter->CountTo(LevelData().MoveCount);
}

void TimerController::UpdateMovesCounter(int count) {
  _movesCounter->GetObject().SetPosition(_startShakePos);
  if (LevelData().MovesLimit <= 0) return;
  UpdateMeter(static_cast<float>(count) / static_cast<float>(LevelData().MovesLimit));
}

void TimerController::BlinkAndShake(float seconds) {
  constexpr float kBlinkPause = 2, kBlinkTime = 0.4f, kHeight = 5, kSpeed = 15;
  Object* text = &_movesCounter->GetObject();
  _blinkTimer += seconds;
  if (_blinkTimer >= kBlinkPause) {
    _blinkTimer = 0;
    ColorTo(text, {1, 0, 0}, kBlinkTime).PingPong(2);
  }
  const float at = static_cast<float>(GameClock().Time()) * kSpeed;
  text->SetPosition(_startShakePos + Vec2{Wobble(at) - 0.5f, Wobble(at * 0.7f) - 0.5f} * kHeight);
}

// ---- Time

void TimerController::RunClock(float seconds) {
  constexpr float kFastRotationSpeed = 750;
  _clock.Run(seconds);
  UpdateMeter(_clock.Share());
  const auto shown = static_cast<std::int64_t>(std::ceil(_clock.Left()));
  _timeText->SetText(CountdownText(shown * kTicksPerSecond, CountdownStyle::Minutes));
  const float angle = _clock.IsShort() ? _hand->Rotation() - seconds * kFastRotationSpeed
                                       : -360 * _filler->FillShare();
  _hand->SetRotation(angle);
  _handShadow->SetRotation(angle);
}

void TimerController::AddTimerSec(const EventData& data) {
  if (!_timedMode) return;
  if (data.Has("sec")) _clock.SetLeft(data.Get<float>("sec", 60));
  _checksEnd = true;
}

// At the end the board takes no more moves, but opens the window only when it is at rest:
// cascades in progress still count.
void TimerController::CheckEnd() {
  if (_timedMode && _clock.IsShort()) {
    _ticking->SetVolume(Player().SoundVolume);
    if (!_ticking->IsPlaying()) _ticking->Play();
  }
  const bool isOver =
      _timedMode ? _clock.Left() <= 0 : MovesLeft() < 1 && !_movesCounter->IsCounting();
  if (!isOver) return;
  _checksEnd = false;
  _ticking->Stop();
  Player().TimeEnded = true;
  if (MatchBoard* board = LevelBoard()) board->SetMustRefresh(RefreshType::RT_Normal);
}

// ---- Ice

bool TimerController::IsStanding() const {
  const MatchBoard* board = LevelBoard();
  return !_hasBegun || !board || board->IsHeld() || !TheLevelInPlay().IsRunning() ||
         _timerFreezed || _timerAndMovesFreezed || LevelData().SuperSaleInfiniteMoves;
}

void TimerController::OnDoubleResourceEvent(const EventData& data) {
  if (!_timedMode) return;
  if (data.Has("restore") && LevelData().doubleResouceTimerData.timeFreezed)
    return FreezeTime(true);
  if (data.Has("endforzeneffect")) return FreezeTime(false);
  if (data.Has("timer")) FreezeTime(true);
}

void TimerController::FreezeTime(bool on) {
  if (std::exchange(_timerFreezed, on) == on) return;
  if (on) return ShowIce(_frozenImage.Get(), 0);
  BreakIce(_frozenImage.Get());
  _frozenEffect->Play();
}

void TimerController::FreezeTimeAndMoves(bool on) {
  constexpr float kFreezerFlightTime = 1.5f;
  if (std::exchange(_timerAndMovesFreezed, on) == on) return;
  on ? ShowIce(_frozenImage2.Get(), kFreezerFlightTime) : BreakIce(_frozenImage2.Get());
}
