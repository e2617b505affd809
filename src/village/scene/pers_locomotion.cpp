#include "village/scene/pers_locomotion.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/ui_consts.h"
#include "engine/basics/random.h"
#include "engine/drawing/animator.h"
#include "engine/drawing/drawable.h"
#include "engine/files/named_fields.h"
#include "engine/scene/object.h"
#include "village/scene/village_navigation.h"

namespace {

constexpr int kWalking = 1;

}  // namespace

void PersLocomotion::Fields(FieldVisitor& field) {
  FIELDS(_animations, _speed, _minChangeDirectionTimer);
}

void PersLocomotion::Created() {
  _navigation = GetObject().GetInParents<VillageNavigation>();
  _animator = Get<Animator>();
  _avatarSprite = Find<SpriteRenderer>("Sprite");
  _avatarShadow = Find<SpriteRenderer>("Shadow");
  _events.On(EventManager::OnPersSetActiveEvent, [this](const EventData& data) {
    if (EqualsIgnoringCase(data.Get<std::string>("persName"), Name())) {
      SetActivePers(data.Get<bool>("state"));
    }
  });
}

void PersLocomotion::Started() {
  _prevPosition = GetObject().Position();
  GoToNextPoint();
}

void PersLocomotion::SetActivePers(bool state) {
  _isShown = state;
  for (Object* picture : {&_avatarSprite->GetObject(), &_avatarShadow->GetObject()}) {
    CancelTweens(picture);
    FadeTo(picture, state ? 1.0f : 0.0f, UIConsts::SHOW_TWEEN_TIME / 2);
  }
}

// ---- Walking

void PersLocomotion::GoToNextPoint() {
  _navDestination = _navigation->GetRandomCheckPoint(_navDestination.Get(), GameRandom());
  _animator->SetInt("animType", kWalking);
  _walk = _navigation->Walk(GetObject().Position(), _navDestination->GetObject().Position());
}

void PersLocomotion::Step(float seconds) {
  if (!_isShown || _action.IsRunning()) return;
  if (_walk.empty()) {
    if (_navDestination->AnimationType == 0) return GoToNextPoint();
    _action = Run(Act());
    return;
  }
  const Vec2 ahead = _walk.front() - GetObject().Position();
  if (ahead.Length() > _speed * seconds) {
    return GetObject().SetPosition(GetObject().Position() + ahead.Normalized() * _speed * seconds);
  }
  GetObject().SetPosition(_walk.front());
  _walk.erase(_walk.begin());
}

Routine PersLocomotion::Act() {
  const int action = _navDestination->AnimationType;
  const std::string name =
      fmt::format("{}_{}_{}", Name(), action, _navDestination->FacingName(_valueX, _valueY));
  const auto set = Resources().Data<AnimationSet>(_animations);
  const auto clip = std::ranges::find_if(
      set->clips, [&](const AnimationClip& each) { return EqualsIgnoringCase(each.name, name); });
  const bool isKnown = clip != set->clips.end();
  _animator->SetInt("animType", action);
  _animator->Play(isKnown ? clip->name : "UnknownState");
  const float length = std::max(isKnown ? clip->length : 0, _navDestination->AnimationLenght);
  co_await Seconds(length);
  GoToNextPoint();
}

// ---- Looks

void PersLocomotion::LateStep(float) {
  const Vec2 position = GetObject().Position();
  if (position != _prevPosition &&
      GameClock().Time() > _lastRotateTime + _minChangeDirectionTimer) {
    Face(_valueX, position.x - _prevPosition.x, "speedX");
    Face(_valueY, position.y - _prevPosition.y, "speedY");
    _prevPosition = position;
  }
  GetObject().SetDepth(position.y);
  if (const std::optional<int> order = _navigation->SortingOrderAt(position)) {
    _avatarSprite->SetSortingOrder(*order);
    _avatarShadow->SetSortingOrder(*order - 1);
  }
}

void PersLocomotion::Face(int& facing, float moved, std::string_view parameter) {
  const int sign = (moved > 0) - (moved < 0);
  if (sign == facing) return;
  facing = sign;
  _lastRotateTime = GameClock().Time();
  _animator->SetInt(parameter, sign);
}
