#pragma once

#include <functional>

#include "engine/drawing/painter.h"
#include "engine/scene/component.h"

// Shows the world around its object. Cameras draw by `order`, later ones over earlier ones.
class Camera : public Component {
 public:
  void Enabled() override;
  void Disabled() override;
  void Fields(FieldVisitor& field) override;

  float Size() const { return _size; }  // half the height of what is seen, in world units
  void SetSize(float size) { _size = size; }
  std::uint32_t LayerMask() const { return _layers; }
  void SetLayerMask(std::uint32_t mask) { _layers = mask; }
  int Order() const { return _order; }
  void SetOrder(int order) { _order = order; }
  void SetBackground(Color color) { _background = color; }
  Color Background() const { return _background; }

  // Draws into a texture, which a user-interface picture may show, instead of the screen.
  void SetTarget(TextureRef target) { _target = std::move(target); }
  const TextureRef& Target() const { return _target; }
  void RenderOnce();  // this frame only, also while the camera is disabled

  // A change to the finished picture, such as a wave that runs over it: gets the picture as a
  // texture and draws it into the target. Effects follow each other; each lasts as long as its
  // owner.
  using Effect = std::function<void(Painter&, const TextureRef& picture)>;
  void AddEffect(Ref<Component> owner, Effect effect);
  std::size_t EffectCount() const { return _effects.size(); }
  void ShowEffect(std::size_t index, Painter& painter, const TextureRef& picture) const;
  void DropOldEffects();  // whose owner is gone

  // Screen points are pixels from the lower left corner.
  Vec2 ScreenToWorld(Vec2 screen) const;
  Vec2 WorldToScreen(Vec2 world) const;
  Rect View() const;  // what is seen, in world units
  Matrix WorldToTarget() const;

  static Camera* Main();  // the first enabled one tagged "MainCamera", else the first enabled one

 private:
  Vec2 TargetSize() const;

  float _size = 5.4f;
  std::uint32_t _layers = ~0u;
  int _order = 0;
  Color _background{0, 0, 0, 0};
  TextureRef _target;
  struct OwnedEffect {
    Ref<Component> owner;
    Effect show;
  };
  std::vector<OwnedEffect> _effects;
};
