#include "engine/drawing/stage.h"

#include <algorithm>
#include <bit>

#include "engine/scene/object.h"

namespace {

// Orders as the depth does, but far first.
std::uint32_t FarFirst(float depth) {
  const auto bits = std::bit_cast<std::uint32_t>(depth + 0.0f);  // turns -0 into 0
  return ~(bits & 0x80000000 ? ~bits : bits | 0x80000000);
}

void Fill(Painter& painter, Color color) {
  if (color.a <= 0) return;
  const float width = static_cast<float>(painter.TargetWidth());
  const float height = static_cast<float>(painter.TargetHeight());
  const std::array<Vertex, 4> corners{{{{0, 0}, color, {}},
                                       {{width, 0}, color, {}},
                                       {{0, height}, color, {}},
                                       {{width, height}, color, {}}}};
  painter.SetView({});
  painter.Triangles(nullptr, corners, kQuad);
}

}  // namespace

Stage& TheStage() {
  static Stage stage;
  return stage;
}

// ---- What there is to draw

void Stage::Add(Drawable& drawable) {
  if (drawable._listed >= 0) return;
  if (drawable._age == 0) drawable._age = ++_nextAge;
  drawable._listed = static_cast<int>(_entries.size());
  _entries.push_back({0, drawable._age, &drawable});
}

void Stage::Remove(Drawable& drawable) {
  if (drawable._listed < 0) return;
  _entries[static_cast<std::size_t>(drawable._listed)].drawable = nullptr;
  drawable._listed = -1;
}

void Stage::Add(Camera& camera) {
  if (std::ranges::find(_cameras, &camera) == _cameras.end()) _cameras.push_back(&camera);
}

void Stage::Remove(Camera& camera) {
  std::erase(_cameras, &camera);
}

void Stage::RenderOnce(Camera& camera) {
  _once.emplace_back(&camera);
}

void Stage::Clear() {
  for (const Entry& entry : _entries) {
    if (entry.drawable) entry.drawable->_listed = -1;
  }
  _entries.clear();
  _cameras.clear();
  _once.clear();
  for (TextureRef& picture : _pictures) picture = nullptr;
}

// Most frames find everything in order already.
void Stage::Sort() {
  std::erase_if(_entries, [](const Entry& entry) { return !entry.drawable; });
  for (Entry& entry : _entries) {
    Drawable& drawable = *entry.drawable;
    constexpr int kMostOrder = (1 << 23) - 1;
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
  std::vector<Ref<Camera>> guests;
  std::swap(guests, _once);
  std::erase_if(guests, [](const Ref<Camera>& camera) { return !camera || camera->IsRunning(); });
  for (const Ref<Camera>& camera : guests) Add(*camera);
  const auto isBelow = [](const Camera* a, const Camera* b) { return a->Order() < b->Order(); };
  if (!std::ranges::is_sorted(_cameras, isBelow)) std::ranges::stable_sort(_cameras, isBelow);

  // Textures first: what is on the screen may show them.
  for (std::size_t i = 0; i < _cameras.size(); ++i) {
    const TextureRef& target = _cameras[i]->Target();
    const auto before = _cameras.begin() + static_cast<std::ptrdiff_t>(i);
    const auto hasTarget = [&](const Camera* camera) { return camera->Target() == target; };
    if (target && std::none_of(_cameras.begin(), before, hasTarget)) {
      DrawCameras(painter, target);
      painter.PopTarget();
    }
  }
  DrawCameras(painter, nullptr);
  const float height = static_cast<float>(painter.TargetHeight());
  painter.SetView({1, 0, 0, -1, 0, height});
  for (const Entry& entry : _entries) {
    if (entry.drawable->IsShownBy(nullptr)) entry.drawable->Draw(painter);
  }
  painter.PopTarget();

  for (const Ref<Camera>& camera : guests) Remove(*camera);
}

// All cameras of one target, which stays the painter's target. An effect changes everything that
// was drawn up to its camera, so that has to go into a texture first.
void Stage::DrawCameras(Painter& painter, const TextureRef& target) {
  const auto isOurs = [&](const Camera* camera) { return camera->Target() == target; };
  std::size_t effects = 0;
  for (Camera* camera : _cameras) {
    if (!isOurs(camera)) continue;
    camera->DropOldEffects();
    effects += camera->EffectCount();
  }
  const Color clear{0, 0, 0, target ? 0.0f : 1.0f};
  std::size_t picture = 0;
  painter.PushTarget(target, clear);
  if (effects > 0) painter.PushTarget(Picture(painter, picture), clear);
  for (const Camera* camera : _cameras) {
    if (!isOurs(camera)) continue;
    Fill(painter, camera->Background());
    DrawCamera(painter, *camera);
    for (std::size_t i = 0; i < camera->EffectCount(); ++i) {
      painter.PopTarget();
      const TextureRef finished = _pictures[picture];
      picture = 1 - picture;
      if (--effects > 0) painter.PushTarget(Picture(painter, picture), clear);
      painter.SetView({});
      camera->ShowEffect(i, painter, finished);
    }
  }
}

void Stage::DrawCamera(Painter& painter, const Camera& camera) {
  painter.SetView(camera.WorldToTarget());
  const Rect view = camera.View();
  const std::uint32_t layers = camera.LayerMask();
  for (const Entry& entry : _entries) {
    Drawable& drawable = *entry.drawable;
    if (!(layers >> drawable.GetObject().Layer() & 1) || !drawable.IsShownBy(&camera)) continue;
    const Rect bounds = drawable.Bounds();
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
