#pragma once

#include "engine/ui/canvas.h"

// A picture in a rectangle.
class Image : public UIElement {
 public:
  enum class Mode { Simple, Sliced, Filled, Tiled };
  enum class Fill {
    Left,
    Right,
    Bottom,
    Top,
    Radial
  };  // where filling starts; radial: clockwise from the top

  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter, float alpha) override;
  Vec2 PreferredSize() const override;
  bool IsHit(Vec2 local) const override;

  const SpriteRef& GetSprite() const { return _sprite; }
  void SetSprite(SpriteRef sprite) { _sprite = std::move(sprite); }
  void SetNativeSize();
  void SetMode(Mode mode) { _mode = mode; }
  void SetFill(Fill fill) { _fill = fill; }
  float FillShare() const { return _share; }
  void SetFillShare(float share) { _share = share; }
  void SetKeepAspect(bool keep) { _keepAspect = keep; }
  void SetTexture(TextureRef texture) {
    _texture = std::move(texture);
  }  // such as a camera's target

 private:
  SpriteRef _sprite;
  TextureRef _texture;
  Mode _mode = Mode::Simple;
  Fill _fill = Fill::Left;
  float _share = 1;
  float _hitAlpha = 0;  // above 0: points where the picture is clearer than this are not hit
  bool _keepAspect = false;
};
std::span<const EnumName> NamesOf(Image::Mode);
std::span<const EnumName> NamesOf(Image::Fill);
