#include "board/view/branch_lightning.h"

#include "board/view/match_anim_fabrik.h"
#include "engine/basics/random.h"
#include "engine/scene/object.h"

namespace {

constexpr float kTime = 0.5f, kShapeTime = 0.05f;

Vec2 Turned(Vec2 way, float degrees) {
  return Matrix::From({}, degrees, {1, 1}).Apply(way);
}

}  // namespace

std::vector<Vec2> JaggedLine(Vec2 from, Vec2 to) {
  constexpr int kHalvings = 5;
  constexpr float kSway = 0.13f;  // of the length
  std::vector<Vec2> points{from, to};
  for (int i = 0; i < kHalvings; ++i) {
    std::vector<Vec2> finer{points.front()};
    for (std::size_t p = 1; p < points.size(); ++p) {
      const Vec2 way = points[p] - points[p - 1];
      const float sway = GameRandom().Range(-kSway, kSway);
      finer.push_back(points[p - 1] + way / 2 + Vec2{-way.y, way.x} * sway);
      finer.push_back(points[p]);
    }
    points = std::move(finer);
  }
  return points;
}

void BranchLightning::Strike(Vec2 from, Vec2 to, int branches, float width) {
  Random& random = GameRandom();
  for (Bolt& bolt : _bolts) bolt.width = 0;
  Add(0, from, to, width);
  for (int i = 0; i < branches; ++i) {
    // Branches near the end are short.
    const float along = (static_cast<float>(i) + random.Share()) / static_cast<float>(branches);
    const Vec2 way = (to - from) * (random.Range(0.5f, 0.75f) * (1 - along));
    const Vec2 start = from + (to - from) * along;
    Add(static_cast<std::size_t>(i) + 1, start, start + Turned(way, i % 2 == 0 ? 30 : -30),
        width * 0.5f);
  }
  _time = _nextShape = 0;
  Draw();
}

void BranchLightning::Add(std::size_t index, Vec2 from, Vec2 to, float width) {
  if (index == _bolts.size()) {
    Object* object = MatchAnimFabrik::InstantiateObjectWithName("LightningBolt", &GetObject());
    _bolts.push_back({object ? object->Get<LineRenderer>() : nullptr, {}, {}, 0});
  }
  const Vec2 place = GetObject().WorldPosition();
  _bolts[index] = {_bolts[index].line, from - place, to - place, width};
}

void BranchLightning::LateStep(float seconds) {
  _time += seconds;
  Draw();
}

void BranchLightning::Draw() {
  const bool isNewShape = _time >= _nextShape;
  if (isNewShape) _nextShape += kShapeTime;
  const float left = std::max(0.0f, 1 - _time / kTime);
  for (Bolt& bolt : _bolts) {
    if (!bolt.line) continue;
    bolt.line->SetAlpha(bolt.width > 0 ? left : 0);
    if (!isNewShape || bolt.width <= 0) continue;
    const float width = bolt.width * GameRandom().Range(0.6f, 1.2f);
    bolt.line->SetPoints(JaggedLine(bolt.from, bolt.to));
    bolt.line->SetWidth(width, width * 0.5f);
  }
}
