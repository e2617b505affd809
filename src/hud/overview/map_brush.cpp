#include "hud/overview/map_brush.h"

#include <algorithm>
#include <optional>
#include <span>

#include "engine/basics/random.h"

namespace {

constexpr int kReach = MapBrush::kReach, kWidth = MapBrush::kWidth;
constexpr int kPatch = 8;  // cells until the grain repeats

constexpr Color Hex(unsigned rgb) {
  return {float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255};
}
constexpr Color kInk = Hex(0x4a2810), kGleam = Hex(0xffffff);
constexpr Color kBeach = Hex(0xf6e8bd), kShallows = Hex(0x8fcfd6);

// In a cell, whose middle is (0, 0); y downward
struct Stroke {
  Vec2 from, to;
};
constexpr Stroke kClods[] = {{{-0.3f, -0.1f}, {-0.12f, -0.1f}}, {{0.1f, 0.18f}, {0.3f, 0.18f}}};
constexpr Stroke kTuft[] = {{{-0.28f, 0.2f}, {-0.38f, -0.12f}},
                            {{-0.02f, 0.2f}, {-0.02f, -0.28f}},
                            {{0.24f, 0.2f}, {0.34f, -0.12f}}};
constexpr Stroke kDots[] = {{{-0.2f, -0.15f}, {-0.2f, -0.15f}},
                            {{0.2f, 0.1f}, {0.2f, 0.1f}},
                            {{-0.1f, 0.3f}, {-0.1f, 0.3f}}};
constexpr Stroke kBox[] = {{{-0.33f, -0.33f}, {0.33f, -0.33f}},
                           {{0.33f, -0.33f}, {0.33f, 0.33f}},
                           {{0.33f, 0.33f}, {-0.33f, 0.33f}},
                           {{-0.33f, 0.33f}, {-0.33f, -0.33f}},
                           {{-0.33f, 0.33f}, {0.33f, -0.33f}}};
constexpr Stroke kGlints[] = {{{-0.3f, 0.1f}, {0, -0.3f}}, {{0, 0.25f}, {0.25f, -0.1f}}};
constexpr Stroke kPeak[] = {{{-0.4f, 0.25f}, {-0.05f, -0.3f}}, {{-0.05f, -0.3f}, {0.35f, 0.25f}}};

struct Look {
  Color wash;
  float strength = 1;  // strong terrains spread over their borders, weak ones shrink
  std::span<const Stroke> strokes{};
  unsigned spread = 1;  // one in `spread` cells has the strokes
  Color ink = kInk;
  float opacity = 0.42f;
};
// In the order of Terrain
constexpr Look kLooks[] = {
    {},
    {Hex(0xdbe6d6)},
    {Hex(0xf3ead2)},
    {Hex(0xeed9a8)},
    {Hex(0xb98654), 1, kClods, 2},
    {Hex(0x9cc465), 1, kTuft, 3},
    {Hex(0xf0ae5e), 1, kDots, 2},
    {Hex(0x7ecbc6)},
    {Hex(0xc08a50), 1.6f, kBox},
    {Hex(0xcbeaf5), 2.4f, kGlints, 1, kGleam, 0.7f},
    {Hex(0xa9aeb4), 0.12f, kPeak, 2},
    {Hex(0xdcc391)},
};
const Look& LookOf(Terrain terrain) {
  return kLooks[static_cast<std::size_t>(terrain)];
}

float Ramp(float value, float from, float to) {
  return std::clamp((value - from) * (1 / (to - from)), 0.0f, 1.0f);
}

float DistanceTo(const Stroke& stroke, Vec2 point) {
  const Vec2 way = stroke.to - stroke.from, here = point - stroke.from;
  const float length = std::max(way.x * way.x + way.y * way.y, 1e-6f);
  return Distance(here, way * std::clamp((here.x * way.x + here.y * way.y) / length, 0.0f, 1.0f));
}

// The pixel's place from the middle of its cell
Vec2 PointOf(int x, int y, float pixel) {
  return (BoardPos{x, y}.ToVec2() + Vec2{0.5f, 0.5f}) * pixel - Vec2{0.5f, 0.5f};
}

// Smooth noise between -1 and 1, which repeats after `period` places (8 or 16).
class Noise {
 public:
  Noise() {
    Random random;
    for (float& value : _values) value = random.Range(-1.0f, 1.0f);
  }
  float At(Vec2 point, int period) const {
    const int x = static_cast<int>(point.x), y = static_cast<int>(point.y);
    const auto value = [&](int dx, int dy) {
      const int row = (y + dy) & (period - 1), column = (x + dx) & (period - 1);
      return _values[static_cast<std::size_t>(row * kSize + column)];
    };
    const float across = Soft(point.x - static_cast<float>(x));
    return Lerp(Lerp(value(0, 0), value(1, 0), across), Lerp(value(0, 1), value(1, 1), across),
                Soft(point.y - static_cast<float>(y)));
  }

 private:
  static constexpr int kSize = 16;
  static float Soft(float t) { return t * t * (3 - 2 * t); }

  std::array<float, kSize * kSize> _values;
};

// The nine cells nearest to a point, each with its weight there. The weights change smoothly, so
// that whatever is drawn with them has no jumps or corners.
struct Nearest {
  explicit Nearest(Vec2 point) : Nearest(Axis(point.x), Axis(point.y)) {}

  std::array<float, 3> across, down;
  std::size_t corner;  // the upper left one

 private:
  struct Axis {
    explicit Axis(float point) : first(static_cast<int>(point + kReach - 0.5f)) {
      const float at = point - static_cast<float>(first) + kReach - 1;  // -0.5 to 0.5
      shares = {(0.5f - at) * (0.5f - at) / 2, 0.75f - at * at, (0.5f + at) * (0.5f + at) / 2};
    }
    int first;
    std::array<float, 3> shares;
  };
  Nearest(Axis x, Axis y)
      : across(x.shares),
        down(y.shares),
        corner(static_cast<std::size_t>(y.first * kWidth + x.first)) {}
};

// How far a point is inside an area: 1 well inside, 0 well outside.
class Field {
 public:
  template <class Test>
  Field(const MapBrush::Surroundings& around, Test test) {
    std::ranges::transform(around, _shares.begin(),
                           [&](Terrain at) { return test(at) ? 1.0f : 0.0f; });
  }

  float At(const Nearest& place) const {
    const float* row = &_shares[place.corner];
    std::array<float, 4> columns;  // the processor takes four at a time
    for (std::size_t i = 0; i < 4; ++i) {
      columns[i] = place.down[0] * row[i] + place.down[1] * row[i + kWidth] +
                   place.down[2] * row[i + 2 * kWidth];
    }
    return place.across[0] * columns[0] + place.across[1] * columns[1] +
           place.across[2] * columns[2];
  }

  // Evens out the steps of a slanting border. The outermost cells stay as they are.
  Field Smoothed() const {
    Field smoothed = *this;
    Nearest place({-1, -1});
    place.across = place.down = {0.25f, 0.5f, 0.25f};
    for (std::size_t y = 0; y < 3; ++y) {
      for (std::size_t x = 0; x < 3; ++x) {
        place.corner = y * kWidth + x;
        smoothed._shares[place.corner + kWidth + 1] = At(place);
      }
    }
    return smoothed;
  }

 private:
  std::array<float, kWidth * kWidth + 1> _shares{};
};

// The colours of the grounds around a cell, each with a darker edge, like dried watercolour.
class Washes {
 public:
  explicit Washes(const MapBrush::Surroundings& around) {
    for (const Terrain terrain : around) {
      const Look* look = &LookOf(terrain);
      if (terrain == Terrain::Void || Contains(look)) continue;
      _grounds.push_back({look, Field(around, [terrain](Terrain at) { return at == terrain; })});
    }
  }

  Color At(Vec2 point) const {
    if (_grounds.size() == 1) return _grounds[0].look->wash;
    constexpr float kEdge = 0.13f;
    const Nearest place(point);
    float red = 0, green = 0, blue = 0, all = 1e-9f, most = 0;
    for (const auto& [look, field] : _grounds) {
      const float near = field.At(place), square = near * near;
      const float share = square * square * look->strength;
      red += share * look->wash.r;
      green += share * look->wash.g;
      blue += share * look->wash.b;
      all += share;
      most = std::max(most, share);
    }
    const float tone = (1 - kEdge * Ramp(1 - most / all, 0.02f, 0.3f)) / all;
    return {red * tone, green * tone, blue * tone};
  }

 private:
  struct Ground {
    const Look* look;
    Field field;
  };

  bool Contains(const Look* look) const {
    return std::ranges::find(_grounds, look, &Ground::look) != _grounds.end();
  }

  std::vector<Ground> _grounds;
};

// Draws the coast around the land, and fades out unexplored land.
class Coast {
 public:
  explicit Coast(const MapBrush::Surroundings& around)
      : _land(around, [](Terrain at) { return at != Terrain::Void; }),
        _outline(_land.Smoothed()),
        _seen(Field(around, IsSeen).Smoothed()) {}

  static bool IsSeen(Terrain terrain) { return terrain > Terrain::Fog; }

  // `stray` shifts the coastline.
  Color Over(Color ground, Vec2 point, float stray, float pixel) const {
    constexpr float kLine = 0.4f, kPond = 0.3f, kInkWidth = 0.03f, kShoal = 0.3f;
    const Nearest place(point);
    const float onLand = _outline.At(place) - kLine;
    // The outline ignores ponds of a few cells.
    const float inside = std::min(onLand, _land.At(place) - kPond) + 0.08f * stray;
    const float ripple = 0.3f * (1 - Ramp(std::abs(inside + 0.26f), 0.01f, 0.01f + pixel / 2));
    const Color color =
        inside > 0 ? Lerp(kBeach, ground, Ramp(onLand, 0.08f, 0.2f))
                   : kShallows.WithAlpha(std::max(0.65f * Ramp(inside, -kShoal, 0), ripple));
    const float ink = 1 - Ramp(std::abs(inside), kInkWidth, kInkWidth + pixel / 2);
    const Color inked = Lerp(color, kInk, ink);
    return inked.WithAlpha(inked.a * Ramp(_seen.At(place), 0.03f, 0.3f));
  }

 private:
  Field _land, _outline, _seen;
};

std::uint32_t Packed(Color color) {
  const auto byte = [](float share) {
    return static_cast<std::uint32_t>(static_cast<int>(std::min(share, 1.0f) * 255 + 0.5f));
  };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

}  // namespace

MapBrush::MapBrush(int cellPixels) : _side(cellPixels) {
  const float pixel = 1 / static_cast<float>(_side);
  for (const Look& look : kLooks) {
    Stamp& stamp = _stamps.emplace_back();
    for (int i = 0; !look.strokes.empty() && i < _side * _side; ++i) {
      const Vec2 point = PointOf(i % _side, i / _side, pixel);
      float away = 1;
      for (const Stroke& stroke : look.strokes) away = std::min(away, DistanceTo(stroke, point));
      stamp.push_back(look.opacity * (1 - Ramp(away, 0.035f, 0.035f + 1.2f * pixel)));
    }
  }

  const Noise noise;
  Random random;
  const int width = kPatch * _side;
  _grain.resize(static_cast<std::size_t>(width * width));
  for (int y = 0; y < width; ++y) {
    for (int x = 0; x < width; ++x) {
      const Vec2 at = BoardPos{x, y}.ToVec2() * pixel;
      const float stray = 0.24f * noise.At(at, kPatch) + 0.12f * noise.At(at * 2, kPatch * 2);
      Grain& grain = _grain[static_cast<std::size_t>(y * width + x)];
      grain.drift.x = stray;
      grain.tone = 1 + 0.1f * stray + random.Range(-0.02f, 0.02f);
      _grain[static_cast<std::size_t>(x * width + y)].drift.y = stray;
    }
  }
}

const MapBrush::Stamp* MapBrush::StampOn(Terrain terrain, BoardPos at) const {
  const Stamp& stamp = _stamps[static_cast<std::size_t>(terrain)];
  const auto [x, y] = std::pair(static_cast<unsigned>(at.x), static_cast<unsigned>(at.y));
  const unsigned chance = (x * 73856093 ^ y * 19349663) >> 8;
  return stamp.empty() || chance % LookOf(terrain).spread != 0 ? nullptr : &stamp;
}

void MapBrush::Paint(const Surroundings& around, BoardPos at, std::uint32_t* pixels,
                     int stride) const {
  if (std::ranges::none_of(around, Coast::IsSeen)) {
    for (int y = 0; y < _side; ++y) std::fill_n(pixels + y * stride, _side, 0);
    return;
  }
  std::optional<Coast> coast;
  if (!std::ranges::all_of(around, Coast::IsSeen)) coast.emplace(around);
  const Washes washes(around);
  const float pixel = 1 / static_cast<float>(_side);
  const Terrain here = around[around.size() / 2];
  const Stamp* stamp = StampOn(here, at);
  const std::size_t corner =
      static_cast<std::size_t>((at.y % kPatch * kPatch * _side + at.x % kPatch) * _side);
  for (int y = 0; y < _side; ++y) {
    const Grain* grain = &_grain[corner + static_cast<std::size_t>(y * kPatch * _side)];
    for (int x = 0; x < _side; ++x, ++grain) {
      const Vec2 point = PointOf(x, y, pixel);
      Color color = washes.At(point + grain->drift);
      color = {color.r * grain->tone, color.g * grain->tone, color.b * grain->tone};
      if (stamp) {
        color = Lerp(color, LookOf(here).ink, (*stamp)[static_cast<std::size_t>(y * _side + x)]);
      }
      if (coast) color = coast->Over(color, point, grain->drift.x, pixel);
      pixels[y * stride + x] = Packed(color);
    }
  }
}
