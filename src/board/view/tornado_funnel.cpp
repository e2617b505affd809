#include "board/view/tornado_funnel.h"

#include <array>

#include "board/board_types.h"
#include "engine/basics/random.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"

namespace {

constexpr int kStreaks = 76;
constexpr float kHeight = 3.4f, kFootRadius = 0.16f, kTopRadius = 1.35f;  // world units
constexpr float kTilt = 0.34f;  // how much of a circle's depth is seen
constexpr float kGrowTime = 0.7f, kLeaveTime = 0.8f;
constexpr float kLeaveEnd = MatchConsts::TornadoTime + kLeaveTime;

// Dust, and the light on it
constexpr std::array<Color, 4> kColors = {{{0.25f, 0.32f, 0.42f, 1},
                                           {0.42f, 0.52f, 0.64f, 1},
                                           {0.33f, 0.40f, 0.50f, 1},
                                           {0.95f, 0.98f, 1, 1}}};

float RadiusAt(float height) {
  return Lerp(kFootRadius, kTopRadius, std::pow(height, 1.6f));
}

float Smooth(float share) {
  return Eased(Ease::InOutSine, std::clamp(share, 0.0f, 1.0f));
}

// Parts that are nearer to the player lie over those behind the funnel.
int OrderOf(float angle, float radius) {
  return static_cast<int>(std::lround(-std::sin(angle) * radius * 20));
}

}  // namespace

void TornadoFunnel::Fields(FieldVisitor& field) {
  Drawable::Fields(field);
  field("Sprite", _sprite);
}

void TornadoFunnel::Enabled() {
  Drawable::Enabled();
  Random& random = GameRandom();
  _time = 0;
  _streaks.clear();
  for (int i = 0; i < kStreaks; ++i) {
    const float height = (static_cast<float>(i) + random.Share()) / kStreaks;
    const bool isThread = i % 4 == 3;  // a thin bright one
    _streaks.push_back({height, Lerp(17.0f, 8.0f, height) * random.Range(0.85f, 1.15f),
                        random.Range(0.0f, 2 * kPi), random.Range(2.5f, 5.0f),
                        isThread ? 0.22f : Lerp(0.3f, 0.75f, height),
                        kColors[static_cast<std::size_t>(i) % kColors.size()]});
  }
}

void TornadoFunnel::LateStep(float seconds) {
  _time += seconds;
  for (Streak& streak : _streaks) streak.angle += streak.speed * seconds;
}

// It leans to and fro, more at its top.
Vec2 TornadoFunnel::PlaceAt(float angle, float height) const {
  const float grown = Smooth(_time / kGrowTime);
  const float leaving = Smooth((_time - MatchConsts::TornadoTime) / kLeaveTime);
  const float radius = RadiusAt(height) * grown * Lerp(0.75f, 1.0f, _time / kLeaveEnd);
  return Vec2{std::sin(_time * 2.1f + height * 2.5f) * 0.28f * height,
              height * grown * kHeight + leaving * 2} +
         Vec2{std::cos(angle), std::sin(angle) * kTilt} * radius;
}

void TornadoFunnel::AddHalf(const Streak& streak, bool isFront) {
  constexpr int kParts = 18;
  const Matrix& toWorld = GetObject().ToWorld();
  const float alpha = Smooth(_time / kGrowTime) *
                      (1 - Smooth((_time - MatchConsts::TornadoTime) / kLeaveTime)) * Tint().a;
  const auto add = [&](float share) {
    const float angle = streak.angle - streak.length * share;
    // The light comes from the upper left.
    const float light = 1 + 0.45f * std::cos(angle + 2.4f);
    const Color color{streak.color.r * light, streak.color.g * light, streak.color.b * light,
                      streak.color.a * alpha};
    const Vec2 middle = PlaceAt(angle, streak.height);
    const float u = _sprite->uv.x + _sprite->uv.w * share;
    for (const float side : {0.0f, 1.0f}) {
      const Vec2 edge = middle + Vec2{0, (0.5f - side) * streak.width};
      _vertices.push_back({toWorld.Apply(edge), color, {u, _sprite->uv.y + _sprite->uv.h * side}});
    }
  };
  for (int i = 0; i < kParts; ++i) {
    const float start = static_cast<float>(i) / kParts, end = static_cast<float>(i + 1) / kParts;
    if ((std::sin(streak.angle - streak.length * start) < 0) != isFront) continue;
    const int corner = static_cast<int>(_vertices.size());
    add(start);
    add(end);
    for (const int index : kQuad) _indices.push_back(corner + index);
  }
}

void TornadoFunnel::Draw(Painter& painter) {
  if (!_sprite) return;
  _vertices.clear();
  _indices.clear();
  for (const bool isFront : {false, true}) {
    for (const Streak& streak : _streaks) AddHalf(streak, isFront);
  }
  painter.Triangles(Resources().Page(*_sprite), _vertices, _indices);
}

ChipPose TornadoFunnel::PoseOfChip(Vec2 from, float time) {
  constexpr float kRiseTime = 2.1f, kTurns = 4, kDrawnIn = 0.35f, kThrownOff = 0.82f;
  // No two chips take quite the same way.
  const float own = std::sin(from.x * 37 + from.y * 71);
  const float share = std::clamp(time / (kRiseTime * (1 + 0.16f * own)), 0.0f, 1.0f);
  const float drawnIn = Smooth(share / kDrawnIn),
              thrownOff = Smooth((share - kThrownOff) / (1 - kThrownOff));
  const float height = std::pow(share, 1.7f);
  const float angle = std::atan2(from.y, from.x) + kTurns * 2 * kPi * std::pow(share, 1.25f);
  const float radius =
      Lerp(from.Length(), RadiusAt(height) * (1.2f + 0.25f * own) + 0.12f, drawnIn) +
      thrownOff * 1.3f;
  const float tilt = Lerp(1.0f, kTilt, drawnIn);
  const float near = -std::sin(angle) * drawnIn;

  ChipPose pose;
  pose.place =
      Vec2{std::cos(angle), std::sin(angle) * tilt} * radius + Vec2{0, height * kHeight} - from;
  const float size = (1 + 0.2f * near) * Lerp(1.0f, 0.62f, share) * (1 - 0.5f * thrownOff);
  pose.scale = {size, size};
  pose.alpha = 1 - thrownOff;
  pose.rotation = -900 * share * share;
  pose.order = share > 0 ? OrderOf(angle, radius * drawnIn) + 1 : 0;
  return pose;
}
