#pragma once

#include "engine/ui/canvas.h"

// A picture in a rectangle.
class Image : public UIElement {
 public:
  enum class Mode { Simple, Sliced, Filled, Tiled };
  // Where filling starts; radial: clockwise from the top.
  enum class Fill { Left, Right, Bottom, Top, Radial };

  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter, float alpha) override;
  Vec2 PreferredSize() const override;

  const SpriteRef& GetSprite() const { return _sprite; }
  void SetSprite(SpriteRef sprite) { _sprite = std::move(sprite); }
  void SetNativeSize();
  void SetMode(Mode mode) { _mode = mode; }
  float FillShare() const { return _share; }
  void SetFillShare(float share) { _share = share; }
  void SetKeepAspect(bool keep) { _keepAspect = keep; }

 private:
  Rect Place() const;  // of the picture, in the object's own space
  void DrawFilled(Painter& painter, const Rect& rect, Color color) const;

  SpriteRef _sprite;
  Mode _mode = Mode::Simple;
  Fill _fill = Fill::Left;
  float _share = 1;
  bool _keepAspect = false;
};
std::span<const EnumName> NamesOf(Image::Mode);
std::span<const EnumName> NamesOf(Image::Fill);
