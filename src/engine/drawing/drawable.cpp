/*
 * Decides where a drawable belongs, in the world or on a canvas, and draws sprites with an
 * optional band of light. The nearest canvas is looked up on enabling and on a change of parent,
 * then used to choose the camera and to fade the tint. Layer names are turned into indexes on
 * first use and cached.
 */
#include "engine/drawing/drawable.h"

#include <algorithm>
#include <array>

#include "engine/basics/log.h"
#include "engine/drawing/stage.h"
#include "engine/files/named_fields.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas.h"

namespace {
std::vector<std::string> sortingLayers{"Default"};
}

void DefineSortingLayers(std::vector<std::string> backToFront) {
  // Define the layers before drawables look theirs up, since they keep the index they found.
  sortingLayers = std::move(backToFront);
}

std::span<const EnumName> NamesOf(Blend) {
  static constexpr std::array<EnumName, 3> names{{{"Normal", static_cast<int>(Blend::Normal)},
                                                  {"Add", static_cast<int>(Blend::Add)},
                                                  {"Multiply", static_cast<int>(Blend::Multiply)}}};
  return names;
}

// ---- Drawable

void Drawable::Enabled() {
  // Comes first, so that the canvas is known by the time the stage receives the drawable.
  ParentChanged();
  TheStage().Add(*this);
}

void Drawable::ParentChanged() {
  _canvas = GetObject().GetInParents<Canvas>();
}

void Drawable::Disabled() {
  TheStage().Remove(*this);
}

bool Drawable::IsElementOfCanvas() const {
  // Any other order or layer takes the drawable out of the canvas's own elements, and IsShownBy
  // then assigns it to the canvas's camera.
  return _canvas && _order == 0 && _layerName == "Default";
}

bool Drawable::IsShownBy(const Camera* camera) const {
  // Outside a canvas, any camera will do, but there must be one.
  if (!_canvas) return camera != nullptr;
  return !IsElementOfCanvas() && _canvas->GetCamera() == camera;
}

void Drawable::Fields(FieldVisitor& field) {
  field("SortingLayer", _layerName);
  field("SortingOrder", _order);
  field("Tint", _tint);
}

void Drawable::SetSortingLayer(std::string_view name) {
  _layerName = name;
  // Makes SortingLayerIndex search again for the new name.
  _layer = -1;
}

int Drawable::SortingLayerIndex() const {
  if (_layer >= 0) return _layer;
  const auto found = std::ranges::find(sortingLayers, _layerName);
  const bool known = found != sortingLayers.end();
  if (!known) LogWarning("There is no sorting layer \"{}\", which \"{}\" uses", _layerName, Name());
  // A missing layer is cached as 0 too, so its warning isn't repeated on each call.
  return _layer = known ? static_cast<int>(found - sortingLayers.begin()) : 0;
}

Color Drawable::ShownTint() const {
  return _canvas ? _tint.WithAlpha(_tint.a * AlphaOfGroups(&GetObject())) : _tint;
}

// ---- SpriteRenderer

void SpriteRenderer::Fields(FieldVisitor& field) {
  Drawable::Fields(field);
  FIELDS(_sprite, _blend, _size);
}

Rect SpriteRenderer::Area() const {
  if (!_sprite) return {};
  const Vec2 size = _size == Vec2{} ? _sprite->size / 100 : _size;
  return {-_sprite->pivot.x * size.x, -_sprite->pivot.y * size.y, size.x, size.y};
}

Rect SpriteRenderer::Bounds() const {
  return BoundsOf(Area(), GetObject().ToWorld());
}

void SpriteRenderer::Draw(Painter& painter) {
  if (!_sprite) return;
  const Matrix& toWorld = GetObject().ToWorld();
  const Color tint = ShownTint();
  if (_size != Vec2{} && _sprite->border.Any()) {
    DrawSpriteIn(painter, *_sprite, Area(), toWorld, tint, 100, _blend);
  } else {
    DrawSpritePart(painter, *_sprite, Area(), _clip, toWorld, tint, _blend);
  }
  // At 0 and 1 the band lies wholly outside the picture, so nothing is drawn.
  if (_glint > 0 && _glint < 1) DrawGlint(painter);
}

// Draws the picture again as light, only within the slanted band.
void SpriteRenderer::DrawGlint(Painter& painter) const {
  constexpr int kCells = 8;
  static constexpr auto kGrid = GridTriangles<kCells, kCells>();
  constexpr float kHalfWidth = 0.3f, kSlant = 0.4f;  // fractions of the picture's width
  const Rect& drawn = _sprite->drawn;
  const Rect area = Area();
  const Vec2 scale{area.w / _sprite->size.x, area.h / _sprite->size.y};
  // Runs from -0.7 to 1.3, so the slanted band enters and leaves completely. At a glint of 0.5 the
  // middle is 0.3: the light peaks at x 0.3 where y is 0, and at x 0.7 where y is 1.
  const float middle = Lerp(-kHalfWidth - kSlant, 1 + kHalfWidth, _glint);
  const float alpha = ShownTint().a;
  std::array<Vertex, (kCells + 1) * (kCells + 1)> vertices;
  std::size_t vertex = 0;
  for (int row = 0; row <= kCells; ++row) {
    for (int column = 0; column <= kCells; ++column) {
      const float x = static_cast<float>(column) / kCells, y = static_cast<float>(row) / kCells;
      // 0 in the middle of the band and 1 at its edge, where the light has faded out.
      const float away = std::abs(x - y * kSlant - middle) / kHalfWidth;
      const float light = std::max(0.0f, 1 - away) * alpha;
      // `drawn` is in the sprite's own units, so it is scaled to the area: a sprite 200 wide shown
      // 2 units wide has scale 0.01.
      const Vec2 place{area.x + (drawn.x + x * drawn.w) * scale.x,
                       area.y + (drawn.y + y * drawn.h) * scale.y};
      vertices[vertex++] = {
          GetObject().ToWorld().Apply(place),
          {1, 1, 1, light},
          {_sprite->uv.x + x * _sprite->uv.w, _sprite->uv.y + (1 - y) * _sprite->uv.h}};
    }
  }
  painter.Triangles(Resources().Page(*_sprite), vertices, kGrid, Blend::Add);
}
