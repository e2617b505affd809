/*
 * Turns wagon states, sent by event or set directly, into a place, visible parts and an animation.
 * Created hides the wagon, and each accepted state passes through SetState, which either stands it
 * at its start or sends it off.
 */
#include "village/scene/tribute_wagon.h"

#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/drawing/animator.h"
#include "engine/scene/object.h"

namespace {

constexpr float kDriveTime = 5;

// True at the level right after the tribute's: with a tribute level of 7, at level 8.
bool LeftOnLastVisit() {
  return Player().TributesSending > 0 &&
         Player().CurrentLevelNumber == Player().TributeAchivedlevel + 1;
}

}  // namespace

void TributeWagon::Fields(FieldVisitor& field) {
  field("StartPos", _startPos);
  field("EndPos", _endPos);
}

void TributeWagon::Created() {
  _events.On(EventManager::OnSetTributeWagonStateEvent, [this](const EventData& data) {
    if (!data.Has("state")) return LogInfo("Wagon state not defined");
    SetState(data.Get<WagonState>("state"));
  });
  SetState(WagonState::Invisible);
}

void TributeWagon::SetState(WagonState state) {
  if (state < WagonState::Invisible || state > WagonState::Drive) return LogInfo("Unknown state!");
  CancelTweens(&GetObject());
  // Runs before _currentState changes, since Stand compares the old state with the new one to
  // notice that the wagon comes into view. The tweens end first, or a drive under way would pull a
  // standing wagon along.
  state == WagonState::Drive ? SetDrive() : Stand(state);
  _currentState = state;
}

void TributeWagon::Stand(WagonState state) {
  GetObject().SetPosition(_startPos);
  Find("Pictures")->SetActive(state != WagonState::Invisible);
  Find("Cargo")->SetActive(state == WagonState::WithItems);
  Animator& animator = *Get<Animator>();
  if (_currentState == WagonState::Invisible && state != _currentState && LeftOnLastVisit()) {
    animator.Play("return");
  } else if (!animator.IsPlaying("return")) {
    animator.Play("stop");
  }
}

void TributeWagon::SetDrive() {
  MoveTo(&GetObject(), _endPos, kDriveTime);
  Get<Animator>()->Play("move");
}
