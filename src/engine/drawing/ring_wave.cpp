/*
 * Redraws a picture over the whole target through a fine grid whose points stay in place while
 * their texture coordinates shift near a ring. Distances are measured in widths of the target, so
 * the ring stays round on any shape of screen.
 */
#include "engine/drawing/ring_wave.h"

namespace {

constexpr int kColumns = 64, kRows = 36;
constexpr float kHalfWidth = 0.09f;  // of the ring

constexpr auto kGrid = GridTriangles<kColumns, kRows>();

// How far a point at this distance from the ring is moved, as a fraction of the amplitude.
float Bend(float fromRing) {
  // Falls smoothly from 1 on the ring to 0 at `kHalfWidth`; halfway, at 0.045, it is 0.75 squared,
  // about 0.56.
  const float share = fromRing / kHalfWidth;
  if (std::abs(share) >= 1) return 0;
  const float soft = 1 - share * share;
  return soft * soft;
}

}  // namespace

void DrawRingWave(Painter& painter, const TextureRef& picture, const RingWave& wave) {
  const float width = static_cast<float>(painter.TargetWidth());
  const float height = static_cast<float>(painter.TargetHeight());
  const float ratio = height / width;
  const Vec2 center{wave.center.x, 1 - wave.center.y};
  std::array<Vertex, (kColumns + 1) * (kRows + 1)> vertices;
  std::size_t index = 0;
  for (int row = 0; row <= kRows; ++row) {
    for (int column = 0; column <= kColumns; ++column) {
      const Vec2 share{static_cast<float>(column) / kColumns, static_cast<float>(row) / kRows};
      const Vec2 away = (share - center) * Vec2{1, ratio};
      const float bend = wave.amplitude * Bend(away.Length() - wave.radius);
      // Reading from nearer the centre makes the picture bulge outward for a positive amplitude.
      const Vec2 from = share - away.Normalized() * bend * Vec2{1, 1 / ratio};
      vertices[index++] = {{share.x * width, share.y * height},
                           {},
                           {std::clamp(from.x, 0.0f, 1.0f), std::clamp(from.y, 0.0f, 1.0f)}};
    }
  }
  // The vertices are already in the target's pixels.
  painter.SetView({});
  painter.Triangles(picture, vertices, kGrid);
}
