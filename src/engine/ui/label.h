#pragma once

#include <memory>

#include "engine/ui/canvas.h"

struct TextBlock;  // a text broken into lines and glyphs

// A text in a rectangle. Tags inside it: <b>, <s>, <color=#ffcc00>, <size=40>, and their ends.
class Label : public UIElement {
 public:
  enum class Align { Left, Center, Right };
  enum class VerticalAlign { Top, Middle, Bottom };

  Label();
  ~Label() override;
  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter, float alpha) override;
  Vec2 PreferredSize()
      const override;  // of the text in one go, or wrapped in the rectangle's width
  Vec2 PreferredSize(float maxWidth) const;

  const std::string& Text() const { return _text; }
  void SetText(std::string_view text);
  float FontSize() const { return _size; }
  void SetFontSize(float size);
  void SetAutoSize(float smallest, float largest);  // the largest size at which the text fits
  void SetWrap(bool wrap);
  void SetAlign(Align align);
  void SetVerticalAlign(VerticalAlign align);
  void SetOutline(Color color, float width);
  void SetShownLetters(int count) { _shownLetters = count; }  // for texts that write themselves
  int LetterCount() const;

 private:
  const TextBlock& Layout() const;

  std::string _text;
  float _size = 36, _smallest = 0, _largest = 0;
  float _lineSpacing = 1;
  Align _align = Align::Center;
  VerticalAlign _vertical = VerticalAlign::Middle;
  bool _wrap = true;
  Color _outline{0, 0, 0, 0};
  float _outlineWidth = 0;
  int _shownLetters = -1;
  mutable std::unique_ptr<TextBlock> _block;  // made when it is first needed after a change
};
std::span<const EnumName> NamesOf(Label::Align);
std::span<const EnumName> NamesOf(Label::VerticalAlign);
