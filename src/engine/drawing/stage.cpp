/*
 * Keeps the enabled drawables and cameras and draws a frame from them. Adding and removing
 * drawables leaves the list unsorted and with gaps, which `Sort` puts right at the start of
 * `Draw`. Then the cameras draw the entries they show, with effects passing the picture between
 * two textures, and the drawables shown without a camera come last. A listed drawable knows its
 * index in `_entries`, which `Remove` relies on.
 */
#include "engine/drawing/stage.h"

#include <algorithm>
#include <bit>

#include "engine/scene/object.h"

namespace {

// A sort key for the depth, far first.
std::uint32_t FarFirst(float depth) {
  // Read as integers, positive floats are ordered like their values and negative ones in reverse.
  // The inner step makes one rising order of both, and the outer `~` turns it round: depth 1 gives
  // 0x407FFFFF, depth 2 the smaller 0x3FFFFFFF.
  const auto bits = std::bit_cast<std::uint32_t>(depth + 0.0f);  // turns -0 into 0
  return ~(bits & 0x80000000 ? ~bits : bits | 0x80000000);
}

}  // namespace

Stage& TheStage() {
  static Stage stage;
  return stage;
}

// ---- What there is to draw

void Stage::Add(Drawable& drawable) {
  if (drawable._listed >= 0) return;
  // Given once and kept, so a drawable that is removed and added again returns to its old place
  // among equals.
  if (drawable._age == 0) drawable._age = ++_nextAge;
  drawable._listed = static_cast<int>(_entries.size());
  _entries.push_back({0, drawable._age, &drawable});
}

void Stage::Remove(Drawable& drawable) {
  if (drawable._listed < 0) return;
  // Leaves a gap, as erasing would shift the indices that other drawables hold.
  _entries[static_cast<std::size_t>(drawable._listed)].drawable = nullptr;
  drawable._listed = -1;
}

void Stage::Add(Camera& camera) {
  if (std::ranges::find(_cameras, &camera) == _cameras.end()) _cameras.push_back(&camera);
}

void Stage::Remove(Camera& camera) {
  std::erase(_cameras, &camera);
}

void Stage::Clear() {
  for (const Entry& entry : _entries) {
    if (entry.drawable) entry.drawable->_listed = -1;
  }
  _entries.clear();
  _cameras.clear();
  for (TextureRef& picture : _pictures) picture = nullptr;
}

// In most frames everything is sorted already.
void Stage::Sort() {
  std::erase_if(_entries, [](const Entry& entry) { return !entry.drawable; });
  for (Entry& entry : _entries) {
    Drawable& drawable = *entry.drawable;
    constexpr int kMostOrder = (1 << 23) - 1;
    // Shifts the order to 0 to 16777214, which fits the 24 bits between layer and depth; order 0
    // becomes 8388607.
    const int order = std::clamp(drawable._order, -kMostOrder, kMostOrder) + kMostOrder;
    entry.place = static_cast<std::uint64_t>(drawable.SortingLayerIndex()) << 56 |
                  static_cast<std::uint64_t>(order) << 32 |
                  FarFirst(drawable.GetObject().WorldDepth());
  }
  const auto isBefore = [](const Entry& a, const Entry& b) {
    return a.place != b.place ? a.place < b.place : a.age < b.age;
  };
  if (!std::ranges::is_sorted(_entries, isBefore)) std::ranges::sort(_entries, isBefore);
  for (std::size_t i = 0; i < _entries.size(); ++i) {
    _entries[i].drawable->_listed = static_cast<int>(i);
  }
}

// ---- A frame

void Stage::Draw(Painter& painter) {
  Sort();
  painter.PushTarget(nullptr, {0, 0, 0, 1});
  DrawCameras(painter);
  const float height = static_cast<float>(painter.TargetHeight());
  painter.SetView({1, 0, 0, -1, 0, height});
  for (const Entry& entry : _entries) {
    if (entry.drawable->IsShownBy(nullptr)) entry.drawable->Draw(painter);
  }
  painter.PopTarget();
}

// An effect changes everything drawn up to and including its camera, so that must be drawn into
// a texture first.
void Stage::DrawCameras(Painter& painter) {
  constexpr Color kClear{0, 0, 0, 1};
  std::size_t effects = 0, picture = 0;
  for (Camera* camera : _cameras) {
    camera->DropOldEffects();
    effects += camera->EffectCount();
  }
  if (effects > 0) painter.PushTarget(Picture(painter, picture), kClear);
  for (const Camera* camera : _cameras) {
    DrawCamera(painter, *camera);
    // With one camera and two effects, the camera draws into picture 0, the first effect draws
    // picture 0 into picture 1, and the second draws picture 1 onto the screen. Popping first
    // completes the picture that the effect reads.
    for (std::size_t i = 0; i < camera->EffectCount(); ++i) {
      painter.PopTarget();
      const TextureRef finished = _pictures[picture];
      picture = 1 - picture;
      if (--effects > 0) painter.PushTarget(Picture(painter, picture), kClear);
      painter.SetView({});
      camera->ShowEffect(i, painter, finished);
    }
  }
}

void Stage::DrawCamera(Painter& painter, const Camera& camera) {
  painter.SetView(camera.WorldToPixels());
  const Rect view = camera.View();
  for (const Entry& entry : _entries) {
    Drawable& drawable = *entry.drawable;
    if (!drawable.IsShownBy(&camera)) continue;
    const Rect bounds = drawable.Bounds();
    // Drawables with empty bounds are drawn wherever the camera looks.
    if (bounds == Rect{} || bounds.Overlaps(view)) drawable.Draw(painter);
  }
}

// A texture of the current target's size.
const TextureRef& Stage::Picture(Painter& painter, std::size_t index) {
  TextureRef& picture = _pictures[index];
  const int width = painter.TargetWidth(), height = painter.TargetHeight();
  if (!picture || picture->Width() != width || picture->Height() != height) {
    picture = painter.MakeTarget(width, height);
  }
  return picture;
}
