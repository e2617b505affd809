#pragma once

#include <vector>

#include "engine/drawing/drawable.h"

class Camera;

// A sheet of user interface, in front of a camera or over everything that cameras draw. Its
// elements are drawn in tree order. A canvas inside another one is drawn as part of it, unless
// it has its own sorting.
class Canvas : public Drawable {
 public:
  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter) override;
  Rect Bounds() const override { return {}; }
  // Shown by its camera, or by the screen if it has none; not if an outer canvas draws it.
  bool IsShownBy(const Camera* camera) const override;
  void LateStep(float /*seconds*/) override { FitToScreen(); }

  // Null: an overlay, drawn after all cameras by its sorting order, in pixels of the screen. A
  // canvas inside another one uses that one's camera.
  void SetCamera(Ref<Camera> camera) { _camera = camera; }
  Camera* GetCamera() const;
  void SetOwnSorting(bool own) { _ownSorting = own; }
  // False for a canvas that is drawn as part of an outer one.
  bool IsDrawnAlone() const;

  // Scaling: a canvas unit is one pixel on a screen of the reference size. `match` 0 keeps its
  // width, 1 its height. Expand never cuts off any of the reference size. With World the
  // canvas has its own size and position among the sprites, and all cameras show it.
  enum class Fit { Match, Expand, World };
  void SetReference(Vec2 size, float match) { _reference = size, _match = match; }
  void SetFit(Fit fit) { _fit = fit; }
  float ScaleFactor() const;  // screen pixels per canvas unit
  Vec2 Size() const;          // canvas units

  Vec2 ScreenToCanvas(Vec2 screen) const;  // from the canvas's centre
  Vec2 CanvasToScreen(Vec2 point) const;

  // Fits the canvas to its camera's view, or to the screen.
  void FitToScreen();

  static const std::vector<Canvas*>& All();  // enabled ones

 private:
  const Canvas& Root() const;

  Ref<Camera> _camera;
  Vec2 _reference{1920, 1080};
  float _match = 1;
  Fit _fit = Fit::Match;
  bool _ownSorting = false;
};
std::span<const EnumName> NamesOf(Canvas::Fit);

// Convert between the screen and an object's own space, through its canvas or the main camera.
Vec2 ScreenToObject(Vec2 screen, const Object& object);
Vec2 ObjectToScreen(Vec2 local, const Object& object);

// Fades its object and everything below it, and may let the pointer pass through them.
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

// The combined alpha of the groups at and above an object.
float AlphaOfGroups(const Object* object);

// Base of everything that a canvas shows.
class UIElement : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  // Draws in world space: points go through the object's ToWorld. `alpha` comes from the
  // groups.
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

// A direct child of a canvas that covers everything drawn before it, except `_lit`: these
// elements are drawn right after it instead.
class Veil : public UIElement {
 public:
  bool Lights(const Object& element) const;

 protected:
  std::vector<Ref<Object>> _lit;
};

// Shows only the part of its children that is inside its rectangle, or inside its picture.
class Mask : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  void Open(Painter& painter);  // before the children are drawn
  void Close(Painter& painter);

 private:
  bool _byPicture = false;
  bool _opened = false;
  TextureRef _content, _shape;  // the children, and the picture that cuts them
  Vec2 _corner;                 // position of both on the target, in pixels
};
