#include "engine/ui/pointer.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "engine/drawing/camera.h"
#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"
#include "engine/ui/debug_gui.h"

namespace {

constexpr float kDragThreshold = 0.012f;  // fraction of the screen's height

using Call = void (Component::*)(const PointerEvent&);

std::vector<PointerTarget*>& EnabledTargets() {
  static std::vector<PointerTarget*> targets;
  return targets;
}

PointerEvent EventAt(Vec2 position, Object* under) {
  PointerEvent event;
  event.position = event.start = position;
  event.target = under;
  event.time = GameClock().UnscaledTime();
  return event;
}

void SendTo(Object* object, Call call, const PointerEvent& event) {
  if (!object) return;
  // A call may remove components, or the object itself.
  std::vector<Ref<Component>> components;
  for (const auto& component : object->Components()) components.emplace_back(component.get());
  for (const Ref<Component>& component : components) {
    if (component && component->IsRunning()) (component.Get()->*call)(event);
  }
}

Object* NearestAnswering(Object* object, bool ComponentType::*kind) {
  for (; object; object = object->Parent()) {
    for (const auto& component : object->Components()) {
      if (component->IsRunning() && component->Type().*kind) return object;
    }
  }
  return nullptr;
}

bool GroupsLetPointerThrough(const Object& object) {
  for (const Object* at = &object; at; at = at->Parent()) {
    const CanvasGroup* group = at->Get<CanvasGroup>();
    if (!group || !group->IsRunning()) continue;
    if (!group->BlocksPointer()) return true;
    if (group->IgnoresParents()) return false;
  }
  return false;
}

// An object flattened to a line or a point can't be touched.
bool HasArea(const Object& object) {
  const Matrix& map = object.ToWorld();
  return map.a * map.d != map.b * map.c;
}

// The topmost element at or below `object` that contains the point.
Object* FindHit(Object& object, Vec2 point, const Canvas& canvas) {
  if (!object.IsActiveInHierarchy() || !HasArea(object)) return nullptr;
  if (const Canvas* inner = object.Get<Canvas>()) {
    if (inner != &canvas && inner->IsDrawnAlone()) return nullptr;
  }
  const Vec2 local = object.ToWorld().Inverse().Apply(point);
  const Mask* mask = object.Get<Mask>();
  const bool cut =
      mask && mask->IsRunning() && object.Rect() && !object.Rect()->Local().Contains(local);
  for (std::size_t i = cut ? 0 : object.ChildCount(); i-- > 0;) {
    if (Object* hit = FindHit(*object.Child(i), point, canvas)) return hit;
  }
  const UIElement* element = object.Get<UIElement>();
  if (!element || !element->IsRunning() || !element->CatchesPointer() || !element->IsHit(local)) {
    return nullptr;
  }
  const PointerTarget* shape = object.Get<PointerTarget>();
  if (shape && shape->IsRunning() && !shape->Contains(point)) return nullptr;
  return GroupsLetPointerThrough(object) ? nullptr : &object;
}

// Objects drawn later compare greater: overlays over cameras, then as the stage sorts.
using DrawingPlace = std::tuple<bool, int, int, float, int>;

DrawingPlace PlaceOf(const Drawable* drawable, const Object& object, const Camera* camera) {
  return {!camera, drawable ? drawable->SortingLayerIndex() : 0,
          drawable ? drawable->SortingOrder() : 0, -object.WorldDepth(),
          drawable ? drawable->Age() : 0};
}

}  // namespace

PointerHit FindUnderPointer(Vec2 screen) {
  if (TheDebugGui().Covers(screen)) return {nullptr, true};
  PointerHit best;
  DrawingPlace bestPlace;
  const auto offer = [&](Object* object, bool onCanvas, const DrawingPlace& place) {
    if (!object || (best.object && place < bestPlace)) return;
    best = {object, onCanvas};
    bestPlace = place;
  };
  if (const Camera* camera = Camera::Main()) {
    const Vec2 world = camera->ScreenToWorld(screen);
    for (PointerTarget* target : EnabledTargets()) {
      Object& object = target->GetObject();
      if (object.Rect() || !target->Contains(world)) continue;
      offer(&object, false, PlaceOf(object.GetInChildren<Drawable>(false), object, camera));
    }
  }
  for (const Canvas* canvas : Canvas::All()) {
    if (!canvas->IsDrawnAlone()) continue;
    const Camera* camera = canvas->GetCamera();
    const DrawingPlace place = PlaceOf(canvas, canvas->GetObject(), camera);
    if (best.object && place < bestPlace) continue;
    const Vec2 point = camera ? camera->ScreenToWorld(screen) : screen;
    offer(FindHit(canvas->GetObject(), point, *canvas), true, place);
  }
  return best;
}

// ---- PointerDelivery

void PointerDelivery::Deliver(Input& input) {
  for (const Touch& touch : input.Touches()) {
    if (touch.phase == Touch::Phase::Began) Begin(touch);
    const auto press = std::find_if(_presses.begin(), _presses.end(),
                                    [&](const Press& p) { return p.event.id == touch.id; });
    if (press == _presses.end()) continue;
    // The calls may clear or add presses: work on a copy.
    Press current = *press;
    Move(current, touch.position);
    if (touch.phase == Touch::Phase::Ended) End(current);
    const auto same = std::find_if(_presses.begin(), _presses.end(),
                                   [&](const Press& p) { return p.event.id == touch.id; });
    if (same == _presses.end()) continue;
    if (touch.phase == Touch::Phase::Ended) {
      _presses.erase(same);
    } else {
      *same = current;
    }
  }
  const PointerHit under = FindUnderPointer(input.Position());
  input.SetOverUI(under.onCanvas);
  Hover(input.Position(), under.object);
  if (input.Wheel() != 0) {
    PointerEvent event = EventAt(input.Position(), under.object);
    event.wheel = input.Wheel();
    SendTo(NearestAnswering(under.object, &ComponentType::answersScroll), &Component::Scroll,
           event);
  }
}

void PointerDelivery::Begin(const Touch& touch) {
  Object* under = FindUnderPointer(touch.position).object;
  Press press;
  press.event = EventAt(touch.position, under);
  press.event.id = touch.id;
  press.pressed = NearestAnswering(under, &ComponentType::answersPointer);
  press.dragged = NearestAnswering(under, &ComponentType::answersDrag);
  std::erase_if(_presses, [&](const Press& old) { return old.event.id == touch.id; });
  _presses.push_back(press);
  if (touch.id == 0) Hover(touch.position, under);
  SendTo(press.pressed.Get(), &Component::PointerDown, press.event);
}

void PointerDelivery::Move(Press& press, Vec2 position) {
  const float threshold = kDragThreshold * static_cast<float>(TheDevice().screenHeight);
  if (!press.dragging && press.dragged && Distance(position, press.event.start) > threshold &&
      !IsDragged(press.dragged)) {
    press.dragging = true;
    if (press.pressed != press.dragged) LetGo(press);
    // Reports the previous position: a quick finger may have moved all the way since.
    SendTo(press.dragged.Get(), &Component::BeginDrag, press.event);
  }
  press.event.farthest = std::max(press.event.farthest, Distance(position, press.event.start));
  press.event.delta = position - press.event.position;
  press.event.position = position;
  if (press.dragging && press.event.delta != Vec2{}) {
    press.event.target = FindUnderPointer(position).object;
    SendTo(press.dragged.Get(), &Component::Drag, press.event);
  }
}

void PointerDelivery::LetGo(int id) {
  const auto press = std::ranges::find(_presses, id, [](const Press& p) { return p.event.id; });
  if (press != _presses.end()) LetGo(*press);
}
void PointerDelivery::LetGo(Press& press) {
  const PointerEvent event = press.event;  // the call may end the press
  SendTo(std::exchange(press.pressed, nullptr).Get(), &Component::PointerUp, event);
}

bool PointerDelivery::IsDragged(const Ref<Object>& object) const {
  return std::ranges::any_of(
      _presses, [&](const Press& press) { return press.dragging && press.dragged == object; });
}

void PointerDelivery::End(Press& press) {
  Object* under = FindUnderPointer(press.event.position).object;
  press.event.target = under;
  const Ref<Object> answers = NearestAnswering(under, &ComponentType::answersPointer);
  SendTo(press.pressed.Get(), &Component::PointerUp, press.event);
  if (!press.dragging && press.pressed && press.pressed == answers) {
    SendTo(press.pressed.Get(), &Component::PointerClick, press.event);
  }
  if (press.dragging) SendTo(press.dragged.Get(), &Component::EndDrag, press.event);
}

void PointerDelivery::Hover(Vec2 position, Object* under) {
  if (!_over.empty() && under && _over.front() == under) return;
  std::vector<Ref<Object>> now;
  for (Object* at = under; at; at = at->Parent()) now.emplace_back(at);
  const std::vector<Ref<Object>> before = std::exchange(_over, now);
  const PointerEvent event = EventAt(position, under);
  const auto sendToThoseOnlyIn = [&event](const auto& objects, const auto& others, Call call) {
    for (const Ref<Object>& object : objects) {
      if (std::ranges::find(others, object) == others.end()) SendTo(object.Get(), call, event);
    }
  };
  sendToThoseOnlyIn(before, now, &Component::PointerExit);
  sendToThoseOnlyIn(now, before, &Component::PointerEnter);
}

PointerDelivery& ThePointer() {
  static PointerDelivery pointer;
  return pointer;
}

// ---- PointerTarget

void PointerTarget::Enabled() {
  EnabledTargets().push_back(this);
}
void PointerTarget::Disabled() {
  std::erase(EnabledTargets(), this);
}

void PointerTarget::Fields(FieldVisitor& field) {
  FIELDS(_size, _radius, _offset);
}

bool PointerTarget::Contains(Vec2 world) const {
  if (!HasArea(GetObject())) return false;
  const Vec2 local = GetObject().ToWorld().Inverse().Apply(world) - _offset;
  if (_radius > 0) return local.Length() <= _radius;
  return std::abs(local.x) <= _size.x / 2 && std::abs(local.y) <= _size.y / 2;
}
