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

  float Size() const { return _size; }  // half the height of what is seen, in world units
  void SetSize(float size) { _size = size; }

  // A change to the finished picture, such as a wave that runs over it: gets the picture as a
  // texture and draws it again. Effects follow each other; each lasts as long as its
  // owner.
  using Effect = std::function<void(Painter&, const TextureRef& picture)>;
  void AddEffect(Ref<Component> owner, Effect effect);
  std::size_t EffectCount() const { return _effects.size(); }
  void ShowEffect(std::size_t index, Painter& painter, const TextureRef& picture) const;
  void DropOldEffects();  // whose owner is gone

  // Screen points are pixels from the lower left corner.
  Vec2 ScreenToWorld(Vec2 screen) const;
  Vec2 WorldToScreen(Vec2 world) const;
  Rect View() const;             // what is seen, in world units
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
