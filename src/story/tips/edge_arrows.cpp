/*
 * Steers the arrows that lead the player to a cell of the board. The target cell is turned into a
 * place on the canvas, then into an angle, and the arrow's container turns there a little each
 * frame. One kind keeps its place and counts down the time it may stay, the other chases a place
 * at the screen's edge or above the rune. A step does nothing until there is a target.
 */
#include "story/tips/edge_arrows.h"

#include <cmath>

#include "app/events/event_manager.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/drawing/camera.h"
#include "engine/scene/object.h"
#include "story/attention.h"
#include "story/tips/arrow_script.h"
#include "story/tips/board_tips.h"
#include "story/tips/tip_placement.h"
#include "story/tips/tips.h"
#include "ui/pieces/canvas_places.h"

namespace {

constexpr std::string_view kReminder = TutorialConsts::TUTORIAL_38;
constexpr float kReminderPause = 30;
constexpr float kMostPerFrame = 10;  // degrees, and units of the canvas

int Level() {
  return Player().CurrentLevelNumber;
}

std::string IdOf(const EventData& tip) {
  return tip.Get<std::string>("id");
}

UIConsts::FORM_ID FormOf(const EventData& request) {
  return request.Get("form", UIConsts::FORM_ID::NONE);
}

}  // namespace

bool IsMapWindow(const EventData& request) {
  return FormOf(request) == UIConsts::FORM_ID::SUPER_MAP_WINDOW ||
         FormOf(request) == UIConsts::FORM_ID::EYEBALL_MAP_WINDOW;
}

bool IsInSight(Vec2 world, const Margins& free) {
  return LevelBoard() && IsClearOfPanels(LevelBoard()->Camera(), world, free);
}

// ---- EdgeArrow

void EdgeArrow::Fields(FieldVisitor& field) {
  field("arrow", _arrow);
  field("arrowContainer", _arrowContainer);
}

Vec2 EdgeArrow::TargetOnCanvas() const {
  return WorldOnCanvas(WorldPosOf(*_target));
}

Vec2 EdgeArrow::Place() const {
  return GetObject().Position();
}

float EdgeArrow::DegreesToTarget() const {
  const Vec2 way = TargetOnCanvas() - Place();
  // With x first in atan2, the angle is measured from straight up and grows to the left: a target
  // to the right gives -90, one to the left 90.
  return -std::atan2(way.x, way.y) * 180 / kPi;
}

void EdgeArrow::TurnTowards(float degrees) {
  const float now = _arrowContainer->Rotation();
  // The remainder picks the shorter way round: from 170 to -170 the difference is -340, which
  // becomes 20, so the arrow turns by 10 to 180 and does not swing back through 0.
  const float turn = std::remainder(degrees - now, 360.0f);
  _arrowContainer->SetRotation(now + std::clamp(turn, -kMostPerFrame, kMostPerFrame));
}

Vec2 EdgeArrow::Clamped(Vec2 place, Vec2 multipliers) const {
  constexpr float kLimit = 100;
  const Vec2 half = HalfCanvas(), margin{kLimit + WideScreenMargin(half), kLimit};
  // With a half height of 360 and a multiplier of 4, y stays between 400 - 360 = 40 and 360 - 100
  // = 260.
  const Vec2 least = margin * multipliers - half, most = half - margin;
  // The upper limit is applied last and wins if the canvas is too small for both; std::clamp would
  // be undefined there.
  return {std::min(std::max(place.x, least.x), most.x),
          std::min(std::max(place.y, least.y), most.y)};
}

// Asking uses the reminder up: a true answer moves the next one 30 seconds on, even if the caller
// then shows nothing.
bool EdgeArrow::IsReminderDue() {
  if (Level() != 1 || GameClock().Time() <= _nextReminder) return false;
  _nextReminder = GameClock().Time() + kReminderPause;
  return true;
}

void EdgeArrow::Show() {
  if (_arrow && !std::exchange(_visible, true)) _arrow->ShowArrow();
}

// ---- WayPointArrow

void WayPointArrow::Fields(FieldVisitor& field) {
  EdgeArrow::Fields(field);
  field("thisWayText", _thisWayText);
  field("startPos", _startPos);
}

void WayPointArrow::InitTutorial() {
  constexpr int kFirstLevelWithoutText = 4;
  _arrow->HideArrowForce();
  GetObject().SetPosition(Clamped(_startPos));
  _thisWayText->SetActive(Level() < kFirstLevelWithoutText);
}

void WayPointArrow::ChangeTarget(BoardPos cell, float alarm) {
  _target = cell;
  _secondsLeft = alarm;
}

void WayPointArrow::ForgetTarget() {
  if (!std::exchange(_target, std::nullopt)) return;
  HideArrow(false);
  CloseTip(kReminder);
}

void WayPointArrow::HideArrow(bool destroyOnComplete) {
  if (std::exchange(_visible, false) && _arrow) _arrow->HideArrow(destroyOnComplete);
}

void WayPointArrow::Step(float seconds) {
  if (!_target) return;
  if (IsReminderDue()) Remind();
  const bool isDue = _secondsLeft > 0 && WhatIsOnScreen() == Attention::Free;
  isDue || IsTipShowing(kReminder) ? Show() : HideArrow(false);  // the reminder mentions it
  // Time runs only while the arrow is visible, so waiting for the player's attention does not eat
  // into the alarm.
  if (_visible) _secondsLeft -= seconds;
  const float degrees = DegreesToTarget();
  _thisWayText->SetPosition({0, std::abs(degrees) > 90 ? 120.0f : -120.0f});
  TurnTowards(degrees);
}

void WayPointArrow::Remind() {
  if (!IsInSight(WorldPosOf(*_target))) ShowTip(kReminder);
}

// ---- ScrollingBoardTutorial

void ScrollingBoardTutorial::InitTutorial(BoardPos rune) {
  constexpr float kFirstReminder = 10;
  if (Level() == 2) _multipliers = {4.3f, 3};
  _arrow->HideArrowForce();
  _target = rune;
  _nextReminder = GameClock().Time() + kFirstReminder;
  // The multipliers have to be set by now, and the target before Listen, because Remind reads it
  // without a check.
  GetObject().SetPosition(_desiredPosition = Clamped({}, _multipliers));
  Listen();
}

void ScrollingBoardTutorial::Listen() {
  _events.On(EventManager::OnHideWindowEvent, [this] {
    if (Level() > 2) return;
    _tempHidden = false;
    Show();
  });
  _events.On(EventManager::OnTutorialCloseNeededEvent, [this](const EventData& tip) {
    const std::string id = IdOf(tip);
    if (id == kReminder) _nextReminder = GameClock().Time() + kReminderPause;
    if (id == TutorialConsts::TUTORIAL_5 || id == TutorialConsts::TUTORIAL_55) Remind();
  });
  _events.On(EventManager::OnTutorialNeededEvent, [this](const EventData& tip) {
    if (IdOf(tip) == TutorialConsts::TUTORIAL_5) HideArrow(true);
  });
  _events.On(EventManager::OnOpenFormNeededEvent, [this](const EventData& request) {
    if (FormOf(request) == FORM_ID::FINISHLEVEL_WINDOW) HideArrow(true);
    if (IsMapWindow(request)) HideForAWhile();
  });
}

void ScrollingBoardTutorial::HideArrow(bool destroyOnComplete) {
  CloseTip(kReminder);
  _arrow->HideArrow(destroyOnComplete);
  _visible = false;
}

void ScrollingBoardTutorial::HideForAWhile() {
  HideArrow(false);
  _tempHidden = true;
}

void ScrollingBoardTutorial::Remind() {
  EventData tip{{"id", kReminder}};
  if (Level() == 2) tip.Set("x", 370);
  if (!IsInSight(WorldPosOf(*_target))) EventManager::OnTutorialNeededEvent.Call(tip);
  Show();
}

void ScrollingBoardTutorial::Step(float /*seconds*/) {
  if (!_target) return;
  const Cell* rune = LevelBoard() ? LevelBoard()->GetCell(*_target) : nullptr;
  if (!rune || !rune->Parts.Has(CellPart::ItemInRock)) {
    if (_visible) HideArrow(false);
    return;
  }
  if (IsReminderDue()) Remind();
  Steer();
}

void ScrollingBoardTutorial::Steer() {
  const Vec2 rune = TargetOnCanvas();
  float degrees = Degrees();
  if (!IsInSight(WorldPosOf(*_target))) {
    // After a map window was asked for, _tempHidden keeps the arrow away; without it, this line
    // would show it again on the next step.
    if (Level() == 2 && !_tempHidden) Show();
    _desiredPosition = Clamped(rune, _multipliers);
  } else if (Level() == 1) {
    _desiredPosition = rune + Vec2{0, 120};
    degrees = -180;
  } else if (_visible) {
    HideArrow(false);
  }
  const Vec2 way = _desiredPosition - Place();
  // Never past the goal: from 4 units away it moves just 4.
  GetObject().SetPosition(Place() + way.Normalized() * std::min(way.Length(), kMostPerFrame));
  TurnTowards(degrees);
}

// While the rune is far away, the arrow leans towards the road.
float ScrollingBoardTutorial::Degrees() {
  constexpr float kRight = -90, kRoadOfLevel2 = 35;  // world units
  if (Level() == 2) {
    const float left = WorldPosOf(*_target).x - Camera::Main()->GetObject().WorldPosition().x;
    // The farther the rune is sideways, the more the arrow leans to the left: 7 world units give 7
    // / 35 = 0.2, so a heading of 0 becomes 18. From 35 units on it points straight left.
    return Lerp(DegreesToTarget(), -kRight, std::min(1.0f, std::abs(left / kRoadOfLevel2)));
  }
  const float toRight = TargetOnCanvas().x - Place().x;
  // Measured once, in the first call. If the rune starts 800 units to the right, this is 400: down
  // to that distance the arrow points straight right, at 200 it is halfway, and at 0 it points at
  // the rune itself. The minimum of 1 prevents a division by zero.
  if (_startDistance < 0) _startDistance = std::max(1.0f, std::abs(toRight) / 2);
  return Lerp(DegreesToTarget(), kRight, std::clamp(toRight / _startDistance, 0.0f, 1.0f));
}
