#pragma once

#include <vector>

#include "engine/drawing/drawable.h"

class Camera;

// A sheet of user interface. It lies before a camera, or over everything that cameras draw. Its
// elements are drawn in the order of the tree. A canvas inside another one is drawn with it, unless
// it has a sorting place of its own.
class Canvas : public Drawable {
 public:
  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter) override;
  Rect Bounds() const override { return {}; }
  // By its own camera, or by the screen when it has none; never when the canvas around it draws it.
  bool IsShownBy(const Camera* camera) const override;
  void LateStep(float /*seconds*/) override { FitToScreen(); }

  // Null: an overlay, drawn after all cameras by its sorting order, in pixels of the screen. A
  // canvas inside another one goes by that one's camera.
  void SetCamera(Ref<Camera> camera) { _camera = camera; }
  Camera* GetCamera() const;
  void SetOwnSorting(bool own) { _ownSorting = own; }
  // False for a canvas that is drawn as a part of the one around it.
  bool IsDrawnAlone() const;

  // The scaler: a canvas unit is one pixel of a screen of the reference size. `match` 0 keeps its
  // width, 1 its height; with Expand nothing of the reference size is ever cut off. With World the
  // canvas has a size and place of its own among the sprites, which all cameras see.
  enum class Fit { Match, Expand, World };
  void SetReference(Vec2 size, float match) { _reference = size, _match = match; }
  void SetFit(Fit fit) { _fit = fit; }
  float ScaleFactor() const;  // screen pixels per canvas unit
  Vec2 Size() const;          // canvas units

  Vec2 ScreenToCanvas(Vec2 screen) const;  // from the canvas's centre
  Vec2 CanvasToScreen(Vec2 point) const;

  // Puts the canvas before its camera, or over the screen.
  void FitToScreen();

  static const std::vector<Canvas*>& All();  // that are enabled

 private:
  const Canvas& Root() const;

  Ref<Camera> _camera;
  Vec2 _reference{1920, 1080};
  float _match = 1;
  Fit _fit = Fit::Match;
  bool _ownSorting = false;
};
std::span<const EnumName> NamesOf(Canvas::Fit);

// Between the screen and the space of an object, on a canvas or before the main camera.
Vec2 ScreenToObject(Vec2 screen, const Object& object);
Vec2 ObjectToScreen(Vec2 local, const Object& object);

// Fades all that lies at and below its object, and may take it out of the pointer's reach.
class CanvasGroup : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha) { _alpha = alpha; }
  bool Interactable() const { return _interactable; }  // false: controls are greyed
  void SetInteractable(bool on) { _interactable = on; }
  bool BlocksPointer() const { return _blocksPointer; }  // false: the pointer goes through
  void SetBlocksPointer(bool on) { _blocksPointer = on; }
  bool IgnoresParents() const { return _ignoresParents; }
  void SetIgnoresParents(bool on) { _ignoresParents = on; }

 private:
  float _alpha = 1;
  bool _interactable = true, _blocksPointer = true, _ignoresParents = false;
};

// What the groups at and above an object leave of its alpha.
float AlphaOfGroups(const Object* object);

// Base of what a canvas shows.
class UIElement : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  // In world space, like all that is drawn: points go through the object's ToWorld. `alpha` comes
  // from the groups.
  virtual void Draw(Painter& painter, float alpha) = 0;
  virtual Vec2 PreferredSize() const { return {}; }
  virtual bool IsHit(Vec2 local) const;  // a point in the object's own space

  Color Tint() const { return _tint; }
  void SetTint(Color tint) { _tint = tint; }
  void SetAlpha(float alpha) { _tint.a = alpha; }
  bool CatchesPointer() const { return _catchesPointer; }
  void SetCatchesPointer(bool on) { _catchesPointer = on; }

  // The state colours of a control multiply the tint.
  void SetStateTint(Color tint) { _stateTint = tint; }
  Color ShownTint() const { return _tint * _stateTint; }

 private:
  Color _tint, _stateTint;
  bool _catchesPointer = true;
};

// Lies directly on a canvas and covers everything drawn before it, except `_lit`: these elements
// are drawn right after it instead.
class Veil : public UIElement {
 public:
  bool Lights(const Object& element) const;

 protected:
  std::vector<Ref<Object>> _lit;
};

// Shows of its children only what lies inside its rectangle, or inside its picture.
class Mask : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  void Open(Painter& painter);  // around the drawing of the children
  void Close(Painter& painter);

 private:
  bool _byPicture = false;
  bool _opened = false;
  TextureRef _content, _shape;  // the children, and the picture that cuts them
  Vec2 _corner;                 // where both lie on the target, in its pixels
};
