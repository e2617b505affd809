/*
 * Turns object names into touches and feeds them to the engine as if a finger had made them. A
 * name is resolved to an active object, a point on it is tested against what lies under the
 * pointer, and only then is the engine told to touch. Hit tests measure y from the bottom of the
 * screen and touches from the top, so points are flipped in between. Touches and waits advance the
 * game, so an object found before one may be gone after it.
 */
#include "autoplay/finger.h"

#include <algorithm>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/engine.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"
#include "ui/ui_button.h"

namespace {

// Fractions of an object's rectangle: its middle may be covered while a side is free.
constexpr Vec2 kTries[] = {{0.5f, 0.5f}, {0.2f, 0.5f}, {0.8f, 0.5f},  {0.5f, 0.2f},
                           {0.5f, 0.8f}, {0.1f, 0.1f}, {0.95f, 0.95f}};

// The suffix must be the whole remainder: "Chip" matches "Chip(Clone)" but not "Chip2(Clone)".
bool IsCalled(const Object& object, std::string_view name) {
  const std::string_view own = object.Name();
  return own == name || (own.starts_with(name) && own.substr(name.size()) == "(Clone)");
}

// The last name is the object's own, those before it are its ancestors'.
bool AnswersTo(const Object& object, std::string_view names) {
  // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole string is taken as the
  // object's own name.
  const std::size_t slash = names.rfind('/');
  if (!IsCalled(object, names.substr(slash + 1))) return false;
  if (slash == names.npos) return true;
  // An ancestor that doesn't match is passed over, so "a/b" also finds b when other objects stand
  // between the two.
  for (const Object* above = object.Parent(); above; above = above->Parent()) {
    if (AnswersTo(*above, names.substr(0, slash))) return true;
  }
  return false;
}

// An inactive object cuts off its whole subtree. Parents are added before their children.
void Collect(Object& object, std::string_view names, std::vector<Object*>& found) {
  if (!object.IsActive()) return;
  if (AnswersTo(object, names)) found.push_back(&object);
  for (const auto& child : object.Children()) Collect(*child, names, found);
}

// Waits until a window that has just opened accepts presses.
void LetItStand(Engine& engine, const Object& object) {
  constexpr float kLongest = 2, kFrame = 0.05f;
  const Ref<const Overlay> around = object.GetInParents<Overlay>();
  const Button* button = object.Get<Button>();
  // Read before the loop, because the frames played there may destroy the button.
  const bool waitsForCalm = button && button->WaitsForCalm();
  // Gives up after about 40 frames of 0.05 seconds. An object outside an overlay doesn't wait at
  // all.
  for (float time = 0; around && time < kLongest; time += kFrame) {
    if (around->AnswersPressOf(GameClock().UnscaledTime(), waitsForCalm)) return;
    engine.Advance(kFrame, kFrame);
  }
}

}  // namespace

// Falls back to the first match even if nothing can reach it, so a result other than null proves
// only that the object is active.
Object* FindShown(std::string_view names) {
  std::vector<Object*> found;
  for (Object* root : Scenes().Roots()) Collect(*root, names, found);
  for (Object* object : found) {
    if (PlaceToTouch(*object)) return object;
  }
  return found.empty() ? nullptr : found.front();
}

std::optional<Vec2> PlaceToTouch(const Object& object) {
  const Vec2 screen = TheDevice().ScreenSize();
  // Without a rectangle, the shares all fall on one point, the object's origin.
  const Rect rect = object.Rect() ? object.Rect()->Local() : Rect{};
  for (const Vec2 share : kTries) {
    const Vec2 local{rect.x + rect.w * share.x, rect.y + rect.h * share.y};
    const Vec2 at = ObjectToScreen(local, object);
    // Skips only this point, as another share of a partly visible object may still be on the
    // screen.
    if (at.x < 0 || at.y < 0 || at.x >= screen.x || at.y >= screen.y) continue;
    const Object* hit = FindUnderPointer(at).object;
    // Objects that catch no touches, such as pieces on a board, get them from the board.
    if (!hit || hit->IsBelow(&object) || object.IsBelow(hit)) return Vec2{at.x, screen.y - at.y};
  }
  return std::nullopt;
}

bool TouchObject(Engine& engine, const Object* object) {
  // The wait below plays frames in which the object may be destroyed. The Ref is checked
  // afterwards, and the raw pointer isn't used again.
  const Ref<const Object> wanted = object;
  if (object) LetItStand(engine, *object);
  const std::optional<Vec2> at = wanted ? PlaceToTouch(*wanted) : std::nullopt;
  if (at) engine.Touch(at->x, at->y);
  return at.has_value();
}

// Stricter than PlaceToTouch: the groups around the object must be nearly opaque, and a guarded
// button must be ready and allowed by the flow.
std::optional<Vec2> PlaceToPress(const Object* object) {
  const Button* button = object ? object->GetInChildren<Button>(false) : nullptr;
  if (!button || !button->AnswersPressOf(GameClock().UnscaledTime())) return {};
  if (AlphaOfGroups(object) < 0.9f) return {};
  if (const UIButton* guarded = button->Get<UIButton>()) {
    if (!guarded->IsReady() || !GameManager::Flow().IsClickAllowed(button->Name())) return {};
  }
  const std::optional<Vec2> at = PlaceToTouch(button->GetObject());
  // PlaceToTouch also accepts a point where nothing, or only an ancestor, is hit. That wouldn't
  // press a button, so the point is flipped back and tested again.
  const Object* hit =
      at ? FindUnderPointer({at->x, TheDevice().ScreenSize().y - at->y}).object : nullptr;
  return hit && hit->IsBelow(&button->GetObject()) ? at : std::nullopt;
}

bool Press(Engine& engine, const Object* object) {
  const std::optional<Vec2> at = PlaceToPress(object);
  if (!at) return false;
  LogInfo("presses {}/{}", object->Parent() ? object->Parent()->Name() : "", object->Name());
  engine.Touch(at->x, at->y, 0.05f);
  return true;
}

// The order of the names sets the priority, not the order of the buttons. The list is gathered
// once, which works because a refused press plays no frames and the first successful one ends the
// search.
bool PressFirst(Engine& engine, std::span<const std::string_view> names) {
  const std::vector<Button*> buttons = Scenes().FindComponents<Button>();
  return std::ranges::any_of(names, [&](std::string_view name) {
    return std::ranges::any_of(buttons, [&](const Button* button) {
      return AnswersTo(button->GetObject(), name) && Press(engine, &button->GetObject());
    });
  });
}

void TypeKey(Engine& engine, const std::string& name) {
  // Time passes after the press and after the release, so the game gets frames with the key in
  // each state.
  for (const bool isDown : {true, false}) {
    GameInput().FeedKey(name, isDown);
    engine.Advance(0.1f, 0.05f);
  }
}

void MoveCalendar(double hours) {
  const auto ticks = static_cast<std::int64_t>(hours * 3600 * kTicksPerSecond);
  // Each clock is wrapped around its former function, captured by value so that the new one
  // doesn't call itself. Time keeps running and moves add up: 24 and then -24 cancel out.
  for (auto* clock : {&TheWallClock().local, &TheWallClock().universal}) {
    *clock = [before = *clock, ticks] { return before() + ticks; };
  }
}
