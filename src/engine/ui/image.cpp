/*
 * Shows a sprite, or a plain colour when there is none, in the object's rectangle. `Draw` takes
 * the rectangle from `Place`, joins tint and alpha, and picks the way of drawing from the mode.
 * Filling goes on to `DrawFilled`, which chooses between a pie, a shortened bar and a cut picture.
 * Places are worked out in the object's own space with y up, and `toWorld` carries them into the
 * world.
 */
#include "engine/ui/image.h"

#include "engine/files/named_fields.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"

namespace {

// The largest rectangle of the picture's shape in the middle of `room`.
Rect WithAspect(const Rect& room, Vec2 picture) {
  // Without a sprite the preferred size is zero, so a plain colour keeps the whole room. Otherwise
  // a picture of 50 by 50 in a room of 200 by 100 gets scale 2 and leaves 50 free on either side.
  if (picture.x <= 0 || picture.y <= 0) return room;
  const float scale = std::min(room.w / picture.x, room.h / picture.y);
  const Vec2 size = picture * scale;
  return {room.Center().x - size.x / 2, room.Center().y - size.y / 2, size.x, size.y};
}

// Gives the shown part in fractions of the picture, y up: a share of 0.25 from the right is {0.75,
// 0, 0.25, 1}. `Left` is the default case; `DrawFilled` handles `Radial` itself.
Rect FilledPart(Image::Fill fill, float share) {
  switch (fill) {
    case Image::Fill::Right:
      return {1 - share, 0, share, 1};
    case Image::Fill::Bottom:
      return {0, 0, 1, share};
    case Image::Fill::Top:
      return {0, 1 - share, 1, share};
    default:
      return {0, 0, share, 1};
  }
}

// A pie that grows clockwise from the top, cut from the picture around its middle.
void DrawPie(Painter& painter, const Sprite& sprite, const Rect& rect, float share,
             const Matrix& toWorld, Color color) {
  const Rect& drawn = sprite.drawn;  // the page holds the picture without its transparent margins
  const Vec2 middle = sprite.size / 2;
  // Follows a ray from the middle to the edge it meets first. `turn` runs from 0 to 1, clockwise
  // from the top, hence sine for x. Straight up, x is 0 and `toSide` becomes infinite, so `toEnd`
  // decides.
  const auto onEdge = [&](float turn) {
    const float x = std::sin(turn * 2 * kPi), y = std::cos(turn * 2 * kPi);
    const float toSide = std::abs(((x > 0 ? drawn.Right() : drawn.x) - middle.x) / x);
    const float toEnd = std::abs(((y > 0 ? drawn.Top() : drawn.y) - middle.y) / y);
    return middle + Vec2{x, y} * std::min(toSide, toEnd);
  };
  std::vector<Vec2> outline{middle, onEdge(0)};
  // The corners come in clockwise order, which keeps the outline in order too. In a square picture
  // without margins they lie at turns 0.125, 0.375, 0.625 and 0.875, so a share of 0.5 adds the
  // two on the right.
  for (const Vec2 corner : {Vec2{drawn.Right(), drawn.Top()}, Vec2{drawn.Right(), drawn.y},
                            Vec2{drawn.x, drawn.y}, Vec2{drawn.x, drawn.Top()}}) {
    const float turn = std::atan2(corner.x - middle.x, corner.y - middle.y) / (2 * kPi);
    if ((turn < 0 ? turn + 1 : turn) < share) outline.push_back(corner);
  }
  outline.push_back(onEdge(share));

  std::vector<Vertex> vertices;
  std::vector<int> indices;
  for (const Vec2 at : outline) {
    // Positions are fractions of the whole sprite, but page coordinates count from the drawn part,
    // and their v runs downwards.
    vertices.push_back({toWorld.Apply({rect.x + at.x / sprite.size.x * rect.w,
                                       rect.y + at.y / sprite.size.y * rect.h}),
                        color,
                        {sprite.uv.x + (at.x - drawn.x) / drawn.w * sprite.uv.w,
                         sprite.uv.y + (drawn.Top() - at.y) / drawn.h * sprite.uv.h}});
    const int count = static_cast<int>(vertices.size());
    // A fan around the middle: five points give the triangles 0 1 2, 0 2 3 and 0 3 4.
    if (count > 2) indices.insert(indices.end(), {0, count - 2, count - 1});
  }
  painter.Triangles(Resources().Page(sprite), vertices, indices);
}

void DrawTiles(Painter& painter, const Sprite& sprite, const Rect& rect, const Matrix& toWorld,
               Color color) {
  // A size of zero would never advance the loops below.
  if (sprite.size.x < 1 || sprite.size.y < 1) return;
  for (float y = rect.y; y < rect.Top(); y += sprite.size.y) {
    for (float x = rect.x; x < rect.Right(); x += sprite.size.x) {
      // Cuts the last tile of a row or column at the edge: sprites 100 wide in a width of 250 give
      // two whole ones and a half.
      const Rect part{0, 0, std::min(1.0f, (rect.Right() - x) / sprite.size.x),
                      std::min(1.0f, (rect.Top() - y) / sprite.size.y)};
      DrawSpritePart(painter, sprite, {x, y, sprite.size.x, sprite.size.y}, part, toWorld, color);
    }
  }
}

}  // namespace

// The numbers must match the order of the enum's values.
std::span<const EnumName> NamesOf(Image::Mode) {
  static constexpr EnumName names[] = {{"Simple", 0}, {"Sliced", 1}, {"Filled", 2}, {"Tiled", 3}};
  return names;
}

std::span<const EnumName> NamesOf(Image::Fill) {
  static constexpr EnumName names[] = {
      {"Left", 0}, {"Right", 1}, {"Bottom", 2}, {"Top", 3}, {"Radial", 4}};
  return names;
}

void Image::Fields(FieldVisitor& field) {
  UIElement::Fields(field);
  FIELDS(_sprite, _mode, _fill);
  field("FillShare", _share);
  field("KeepAspect", _keepAspect);
}

Vec2 Image::PreferredSize() const {
  return _sprite ? _sprite->size : Vec2{};
}

void Image::SetNativeSize() {
  // Without a sprite the rectangle stays as it is, as the preferred size would shrink it to
  // nothing.
  if (_sprite) GetObject().MakeRect().SetSize(PreferredSize());
}

Rect Image::Place() const {
  const RectLayout* layout = GetObject().Rect();
  if (!layout) return {};
  return _keepAspect ? WithAspect(layout->Local(), PreferredSize()) : layout->Local();
}

void Image::Draw(Painter& painter, float alpha) {
  const Rect rect = Place();
  Color color = ShownTint();
  color.a *= alpha;
  if (color.a <= 0 || rect.w <= 0 || rect.h <= 0) return;
  const Matrix& toWorld = GetObject().ToWorld();
  if (!_sprite) {  // a plain colour
    DrawTexture(painter, nullptr, rect, toWorld, color);
    return;
  }
  switch (_mode) {
    case Mode::Simple:
      DrawSpritePart(painter, *_sprite, rect, {0, 0, 1, 1}, toWorld, color);
      break;
    case Mode::Sliced:
      DrawSpriteIn(painter, *_sprite, rect, toWorld, color);
      break;
    case Mode::Filled:
      DrawFilled(painter, rect, color);
      break;
    case Mode::Tiled:
      DrawTiles(painter, *_sprite, rect, toWorld, color);
      break;
  }
}

void Image::DrawFilled(Painter& painter, const Rect& rect, Color color) const {
  // `SetFillShare` stores its value unchecked, so the limits are applied here. `Draw` has already
  // made sure that there is a sprite.
  const float share = std::clamp(_share, 0.0f, 1.0f);
  const Matrix& toWorld = GetObject().ToWorld();
  if (share <= 0) return;
  // A full pie is the whole picture, and takes the plain way below.
  if (_fill == Fill::Radial && share < 1) {
    DrawPie(painter, *_sprite, rect, share, toWorld, color);
    return;
  }
  const Rect part = _fill == Fill::Radial ? Rect{0, 0, 1, 1} : FilledPart(_fill, share);
  if (_sprite->border.Any()) {  // a bar with round ends keeps them
    const Rect filled{rect.x + part.x * rect.w, rect.y + part.y * rect.h, part.w * rect.w,
                      part.h * rect.h};
    DrawSpriteIn(painter, *_sprite, filled, toWorld, color);
  } else {
    DrawSpritePart(painter, *_sprite, rect, part, toWorld, color);
  }
}
