/*
 * Turns sprites and textures into triangles for a `Painter`, keeping nothing between calls.
 * Corners are computed in the caller's space, moved by `toWorld` and drawn from the sprite's atlas
 * page. A page may hold a trimmed picture: `drawn` is the part it holds, in design pixels of the
 * whole `size`, and `uv` is where that part lies on the page. Positions grow upward but page
 * coordinates downward, hence the flips.
 */
#include "engine/drawing/painter.h"

#include "engine/files/resources.h"

namespace {

constexpr float kPixelsPerUnit = 100;
constexpr auto kNineSlice = GridTriangles<3, 3>();

// The lines that cut a nine-slice sprite along one axis: in the picture, in design pixels, and
// in the rectangle that it is drawn over.
struct Cuts {
  std::array<float, 4> picture, place;
};

// Borders keep their scale at both ends and the middle takes the rest. With size 100, borders of
// 20, unit 1 and a place from 0 to 200, a cut at 10 lands on 10 and one at 80 on 180.
Cuts CutsAlong(float size, float drawnFrom, float drawnTo, float borderFrom, float borderTo,
               float placeFrom, float placeSize, float unit) {
  // A rectangle that is too small for both borders shows them smaller.
  const float fit = std::min(1.0f, placeSize / std::max((borderFrom + borderTo) * unit, 1e-6f));
  // Borders of 20 and 20 in a place 30 wide give a fit of 0.75, so both show 15 and the middle has
  // no width.
  const float shownFrom = borderFrom * unit * fit, shownTo = borderTo * unit * fit;
  const float middle = std::max(size - borderFrom - borderTo, 1e-6f);
  const auto placeOf = [&](float at) {
    if (at <= borderFrom) return placeFrom + at * unit * fit;
    if (at >= size - borderTo) return placeFrom + placeSize - (size - at) * unit * fit;
    return placeFrom + shownFrom + (at - borderFrom) / middle * (placeSize - shownFrom - shownTo);
  };
  Cuts cuts;
  // Cuts are held within the drawn part, as the page lacks the rest. Drawn from 30 to 90 with
  // borders of 20 in 100, they become 30, 30, 80, 90, and the first column has no width.
  cuts.picture = {drawnFrom, std::clamp(borderFrom, drawnFrom, drawnTo),
                  std::clamp(size - borderTo, drawnFrom, drawnTo), drawnTo};
  for (std::size_t i = 0; i < 4; ++i) cuts.place[i] = placeOf(cuts.picture[i]);
  return cuts;
}

void DrawNineSlice(Painter& painter, const Sprite& sprite, const Rect& rect, const Matrix& toWorld,
                   Color color, float unit, Blend blend) {
  const Rect& drawn = sprite.drawn;
  const Cuts x = CutsAlong(sprite.size.x, drawn.x, drawn.Right(), sprite.border.left,
                           sprite.border.right, rect.x, rect.w, unit);
  const Cuts y = CutsAlong(sprite.size.y, drawn.y, drawn.Top(), sprite.border.bottom,
                           sprite.border.top, rect.y, rect.h, unit);
  std::array<Vertex, 16> vertices;
  for (std::size_t row = 0; row < 4; ++row) {
    for (std::size_t column = 0; column < 4; ++column) {
      // Points go row by row from the bottom, four to a row, the order that `kNineSlice` counts
      // on.
      vertices[row * 4 + column] = {
          toWorld.Apply({x.place[column], y.place[row]}),
          color,
          {sprite.uv.x + (x.picture[column] - drawn.x) / drawn.w * sprite.uv.w,
           sprite.uv.y + (drawn.Top() - y.picture[row]) / drawn.h * sprite.uv.h}};
    }
  }
  painter.Triangles(Resources().Page(sprite), vertices, kNineSlice, blend);
}

}  // namespace

void DrawSpritePart(Painter& painter, const Sprite& sprite, const Rect& rect, const Rect& part,
                    const Matrix& toWorld, Color color, Blend blend) {
  // Fractions of the whole picture: the part that the page holds, and the part to show.
  const Rect held{sprite.drawn.x / sprite.size.x, sprite.drawn.y / sprite.size.y,
                  sprite.drawn.w / sprite.size.x, sprite.drawn.h / sprite.size.y};
  // With 0.1 to 0.9 held and 0 to 0.5 wanted, 0.1 to 0.5 is shown: over a rectangle 200 wide that
  // covers 20 to 100 and takes the left half of `uv`.
  const Rect shown = held.Intersection(part);
  if (shown.w <= 0 || shown.h <= 0) return;
  const float left = rect.x + shown.x * rect.w, right = rect.x + shown.Right() * rect.w;
  const float bottom = rect.y + shown.y * rect.h, top = rect.y + shown.Top() * rect.h;
  const float u0 = sprite.uv.x + (shown.x - held.x) / held.w * sprite.uv.w;
  const float u1 = sprite.uv.x + (shown.Right() - held.x) / held.w * sprite.uv.w;
  const float v0 = sprite.uv.y + (held.Top() - shown.Top()) / held.h * sprite.uv.h;
  const float v1 = sprite.uv.y + (held.Top() - shown.y) / held.h * sprite.uv.h;
  const std::array<Vertex, 4> vertices{{
      {toWorld.Apply({left, bottom}), color, {u0, v1}},
      {toWorld.Apply({right, bottom}), color, {u1, v1}},
      {toWorld.Apply({left, top}), color, {u0, v0}},
      {toWorld.Apply({right, top}), color, {u1, v0}},
  }};
  painter.Triangles(Resources().Page(sprite), vertices, kQuad, blend);
}

void DrawSprite(Painter& painter, const Sprite& sprite, const Matrix& toWorld, Color color,
                Blend blend) {
  const Vec2 size = sprite.size / kPixelsPerUnit;
  // 200 by 100 pixels with the pivot at (0.5, 0) cover x from -1 to 1 and y from 0 to 1.
  const Rect rect{-sprite.pivot.x * size.x, -sprite.pivot.y * size.y, size.x, size.y};
  DrawSpritePart(painter, sprite, rect, {0, 0, 1, 1}, toWorld, color, blend);
}

void DrawSpriteIn(Painter& painter, const Sprite& sprite, const Rect& rect, const Matrix& toWorld,
                  Color color, float pixelsPerUnit, Blend blend) {
  // `pixelsPerUnit` sizes the borders alone; without a border it has no effect.
  if (sprite.border.Any()) {
    DrawNineSlice(painter, sprite, rect, toWorld, color, 1 / pixelsPerUnit, blend);
  } else {
    DrawSpritePart(painter, sprite, rect, {0, 0, 1, 1}, toWorld, color, blend);
  }
}

void DrawTexture(Painter& painter, const TextureRef& texture, const Rect& rect,
                 const Matrix& toWorld, Color color) {
  const std::array<Vertex, 4> corners{{{toWorld.Apply({rect.x, rect.y}), color, {0, 1}},
                                       {toWorld.Apply({rect.Right(), rect.y}), color, {1, 1}},
                                       {toWorld.Apply({rect.x, rect.Top()}), color, {0, 0}},
                                       {toWorld.Apply({rect.Right(), rect.Top()}), color, {1, 0}}}};
  painter.Triangles(texture, corners, kQuad);
}
