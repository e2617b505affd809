#include "story/tips/arrow_script.h"

#include "app/events/event_manager.h"
#include "app/match_prefabs_cache.h"
#include "engine/files/named_fields.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"
#include "story/tips/tip_placement.h"
#include "ui/pieces/canvas_places.h"

namespace {

constexpr float kBounceTime = 0.25f, kFadeTime = 0.25f;
constexpr Vec2 kArrowSize{136, 158};
constexpr float kMargin = 40;

ArrowScript* CopyArrow(const Object* original, Object* parent) {
  if (!parent) parent = UICanvas();
  return original && parent ? Scenes().Copy(*original, parent)->Get<ArrowScript>() : nullptr;
}

}  // namespace

ArrowScript* ArrowScript::Make(std::string_view name, Object* parent) {
  return CopyArrow(MatchPrefabsCache::GetPrefab(name), parent);
}

ArrowScript* ArrowScript::CreateArrow(bool isUI, Object* parent) {
  return CopyArrow(
      Resources().Template(isUI ? "Prefabs/UI/tutor/ArrowUI" : "Prefabs/UI/tutor/ArrowScene"),
      parent);
}

void ArrowScript::Fields(FieldVisitor& field) {
  FIELDS(_arrowObj, _arrowContainer, _bounceDistance, _isUI, _hideAtStart);
}

void ArrowScript::Created() {
  if (_hideAtStart) HideArrowForce();
  _events.On(EventManager::OnHideGoldenArrow, [this](const EventData& data) {
    if (data.Has("hide")) HideArrow(false);
  });
  _events.On(EventManager::OnTutorialCloseNeededEvent, [this](const EventData& data) {
    if (data.Has("arrow")) Bounce();
  });
}

// Back and forth in the direction in which it points.
void ArrowScript::Bounce() {
  CancelTweens(_arrowObj.Get());
  ChangeValue(
      _arrowObj.Get(), 0, _bounceDistance, kBounceTime,
      [picture = _arrowObj](float back) {
        picture->SetPosition(Matrix::From({}, picture->Rotation(), {1, 1}).Apply({0, back}));
      })
      .Curve(Ease::InOutSine)
      .PingPong(-1);
}

void ArrowScript::Turn(float degrees) {
  GetObject().SetRotation(degrees);
}

void ArrowScript::AttachToObject(const Object* obj, Vec2 offset, int rotation) {
  if (!obj) return;
  const Vec2 position = PlaceOnCanvas(*obj) + offset;
  const int side = rotation > 0 ? rotation : ChooseSide(position, HalfCanvas());
  _arrowObj->SetActive(true);
  _arrowObj->SetRotation(PointingDegrees(side));
  _arrowContainer->SetPosition(AwayFromTarget(side) * kArrowSize / (_isUI ? 2.0f : 200.0f));
  MoveOnCanvas(GetObject(), ClampToCanvas(position, HalfCanvas(), {kMargin, kMargin}));
}

// ---- Fading

void ArrowScript::ShowArrow() {
  FadeArrowTo(1);
}

void ArrowScript::HideArrow(bool destroyOnComplete) {
  _hiding = FadeArrowTo(0);
  if (destroyOnComplete) Scenes().Destroy(&GetObject(), Alpha() * kFadeTime);
}

float ArrowScript::Alpha() const {
  return _isUI ? Get<CanvasGroup>()->Alpha() : ShownColor(*_arrowObj).a;
}

void ArrowScript::SetAlpha(float alpha) {
  _isUI ? Get<CanvasGroup>()->SetAlpha(alpha)
        : SetShownColor(*_arrowObj, ShownColor(*_arrowObj).WithAlpha(alpha));
}

void ArrowScript::SetAlphaAtOnce(float alpha) {
  CancelTweens(&GetObject());
  SetAlpha(alpha);
}

Tween ArrowScript::FadeArrowTo(float alpha) {
  CancelTweens(&GetObject());
  return ChangeValue(&GetObject(), Alpha(), alpha, std::abs(alpha - Alpha()) * kFadeTime,
                     [this](float now) { SetAlpha(now); });
}

// ---- BouncingArrow

void BouncingArrow::Started() {
  After(0.1f, [this, start = GetObject().Position().x] { Swing(start); });
}

void BouncingArrow::Swing(float from) {
  constexpr float kWay = 20;
  MoveXTo(&GetObject(), from + kWay, 1).Curve(Ease::InSine).Then([this, from] {
    MoveXTo(&GetObject(), from, 1).Curve(Ease::OutSine).Then([this, from] { Swing(from); });
  });
}
