/*
 * Registers drawables with the stage while they are enabled and draws sprites in the world.
 * Sorting layers are a list of names shared by the whole program, where a later index lies further
 * to the front. A sprite's area is computed around its object's origin, then moved into the world
 * by the object's matrix for both bounds and drawing.
 */
#include "engine/drawable.h"

#include <algorithm>
#include <array>

#include "engine/log.h"
#include "engine/object.h"
#include "engine/resources.h"
#include "engine/stage.h"

namespace {
std::vector<std::string> sortingLayers{"Default"};
}

void DefineSortingLayers(std::vector<std::string> backToFront) {
  sortingLayers = std::move(backToFront);
}

int SortingLayerIndex(std::string_view name) {
  const auto found = std::ranges::find(sortingLayers, name);
  if (found != sortingLayers.end()) return static_cast<int>(found - sortingLayers.begin());
  LogWarning("No sorting layer is called \"{}\"", name);
  // An unknown name falls back to the backmost layer.
  return 0;
}

std::span<const EnumName> NamesOf(Blend) {
  static constexpr std::array<EnumName, 3> names{{{"Normal", static_cast<int>(Blend::Normal)},
                                                  {"Add", static_cast<int>(Blend::Add)},
                                                  {"Multiply", static_cast<int>(Blend::Multiply)}}};
  return names;
}

// ---- Drawable

void Drawable::Enabled() {
  TheStage().Add(*this);
}

void Drawable::Disabled() {
  TheStage().Remove(*this);
}

void Drawable::Fields(FieldVisitor& field) {
  field("SortingLayer", _layerName);
  field("SortingOrder", _order);
  field("Tint", _tint);
}

void Drawable::SetSortingLayer(std::string_view name) {
  _layerName = name;
  _layer = -1;
}

// ---- SpriteRenderer

void SpriteRenderer::Fields(FieldVisitor& field) {
  Drawable::Fields(field);
  field("Sprite", _sprite);
  field("Blend", _blend);
  field("Size", _size);
}

Rect SpriteRenderer::Area() const {
  if (!_sprite) return {};
  // Without a size of its own, 100 units of sprite size make one world unit: a 200 by 100 sprite
  // with its pivot at 0.5, 0.5 covers {-1, -0.5, 2, 1}.
  const Vec2 size = _size == Vec2{} ? _sprite->size / 100 : _size;
  return {-_sprite->pivot.x * size.x, -_sprite->pivot.y * size.y, size.x, size.y};
}

Rect SpriteRenderer::Bounds() const {
  return BoundsOf(Area(), GetObject().ToWorld());
}

void SpriteRenderer::Draw(Painter& painter) {
  if (!_sprite) return;
  const Matrix& toWorld = GetObject().ToWorld();
  if (_size != Vec2{} && _sprite->border.Any()) {
    DrawSpriteIn(painter, *_sprite, Area(), toWorld, Tint(), 100, _blend);
  } else {
    DrawSpritePart(painter, *_sprite, Area(), _clip, toWorld, Tint(), _blend);
  }
}
