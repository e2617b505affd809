#pragma once

#include <functional>

#include "engine/drawing/painter.h"
#include "engine/scene/component.h"

// Shows the world around its object.
class Camera : public Component {
 public:
  void Enabled() override;
  void Disabled() override;
  void Fields(FieldVisitor& field) override;

  float Size() const { return _size; }  // half the visible height, in world units
  void SetSize(float size) { _size = size; }

  // Changes the finished picture, such as by a wave: receives it as a texture and redraws it.
  // Effects are applied in turn; each lasts as long as its owner.
  using Effect = std::function<void(Painter&, const TextureRef& picture)>;
  void AddEffect(Ref<Component> owner, Effect effect);
  std::size_t EffectCount() const { return _effects.size(); }
  void ShowEffect(std::size_t index, Painter& painter, const TextureRef& picture) const;
  void DropOldEffects();  // whose owner was destroyed

  // Screen points are pixels from the lower left corner.
  Vec2 ScreenToWorld(Vec2 screen) const;
  Vec2 WorldToScreen(Vec2 world) const;
  Rect View() const;             // the visible area, in world units
  Matrix WorldToPixels() const;  // from the upper left corner

  static Camera* Main();  // the first enabled one tagged "MainCamera", else the first enabled one

 private:
  float _size = 5.4f;
  struct OwnedEffect {
    Ref<Component> owner;
    Effect show;
  };
  std::vector<OwnedEffect> _effects;
};
