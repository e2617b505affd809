#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/painter.h"
#include "engine/scene/component.h"

class Camera;
class Canvas;

// The named layers that drawables are sorted by, from back to front. The game defines them once.
void DefineSortingLayers(std::vector<std::string> backToFront);

// Base of everything that cameras draw, sorted by layer, order in it, depth (far first), age. On
// a canvas it is drawn among the elements, unless it has its own sorting layer or order.
class Drawable : public Component {
 public:
  void Enabled() override;
  void Disabled() override;
  void ParentChanged() override;
  void Fields(FieldVisitor& field) override;

  virtual void Draw(Painter& painter) = 0;  // in world space
  virtual Rect Bounds() const = 0;          // in world space; empty: always drawn
  // Null means the screen itself, which shows overlays after all cameras.
  virtual bool IsShownBy(const Camera* camera) const;
  bool IsElementOfCanvas() const;

  const std::string& SortingLayer() const { return _layerName; }
  void SetSortingLayer(std::string_view name);  // an unknown one is logged and counts as the first
  int SortingLayerIndex() const;                // from back to front
  int SortingOrder() const { return _order; }
  void SetSortingOrder(int order) { _order = order; }
  int Age() const { return _age; }  // counts up with each new drawable

  Color Tint() const { return _tint; }
  void SetTint(Color tint) { _tint = tint; }
  void SetAlpha(float alpha) { _tint.a = alpha; }

 protected:
  Color ShownTint() const;  // faded by the groups of its canvas

 private:
  friend class Stage;
  std::string _layerName = "Default";
  mutable int _layer = -1;  // its index; -1: not looked up yet
  int _order = 0;
  int _age = 0;
  int _listed = -1;  // index in the stage's list; -1: not in it
  Color _tint;
  Ref<Canvas> _canvas;  // that it is on, if any
};

class SpriteRenderer : public Drawable {
 public:
  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter) override;
  Rect Bounds() const override;

  const SpriteRef& GetSprite() const { return _sprite; }
  void SetSprite(SpriteRef sprite) { _sprite = std::move(sprite); }
  // World units; (0, 0) draws the sprite in its own size, else it is stretched or nine-sliced.
  void SetSize(Vec2 size) { _size = size; }
  // Shows only this part of the picture, given in fractions of it.
  Rect Clip() const { return _clip; }
  void SetClip(Rect shares) { _clip = shares; }
  // A band of light that runs over the picture: 0 is before its left edge, 1 past its right one.
  void SetGlint(float place) { _glint = place; }
  Rect Area() const;  // what the picture covers, in the object's own space

 private:
  void DrawGlint(Painter& painter) const;

  SpriteRef _sprite;
  Blend _blend = Blend::Normal;
  Vec2 _size;
  Rect _clip{0, 0, 1, 1};
  float _glint = 0;
};
