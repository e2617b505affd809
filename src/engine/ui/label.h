#pragma once

#include <string>

#include "engine/ui/canvas.h"
#include "engine/ui/text_block.h"

// A text in a rectangle. Tags inside it: <b>, <s>, <color=#ffcc00>, <size=40>, and closing ones.
class Label : public UIElement {
 public:
  enum class Align { Left, Center, Right };
  enum class VerticalAlign { Top, Middle, Bottom };

  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter, float alpha) override;
  Vec2 PreferredSize() const override;  // wrapped to the rectangle's width, if it wraps
  Vec2 PreferredSize(float maxWidth) const;

  const std::string& Text() const { return _text; }
  void SetText(std::string_view text);
  float FontSize() const { return _size; }
  void SetFontSize(float size);
  // Uses the largest size at which the text fits; (0, 0): always the font size.
  void SetAutoSize(float smallest, float largest);
  Vec2 AutoSize() const { return {_smallest, _largest}; }
  void SetWrap(bool wrap);
  void SetRich(bool rich);  // false: tags are shown as text
  void SetOutline(Color color, float width) { _outline = color, _outlineWidth = width; }
  void SetShownLetters(int count) { _shownLetters = count; }  // for a typewriter effect
  int LetterCount() const;
  // Where a letter begins, in the object's own space; past the last one, the text's end.
  Vec2 LetterPlace(int letter) const;
  Rect TextBounds() const;  // in the object's own space; may reach beyond its rectangle
  bool SplitsWord() const { return Layout().splitsWord; }

 private:
  bool IsOutlined() const { return _outline.a > 0 && _outlineWidth > 0; }
  TextFormat Format() const;
  const TextBlock& Layout() const;
  TextBlock FitInto(Vec2 room) const;
  TextBlock Balanced(TextBlock block, TextFormat format) const;
  Vec2 LineStart(const TextBlock& block, const TextBlock::Line& line) const;
  void ChoosePixelSize(const Matrix& toPixels, const Matrix& view);

  std::string _text;
  float _size = 36, _smallest = 0, _largest = 0;
  float _lineSpacing = 1;
  Align _align = Align::Center;
  VerticalAlign _vertical = VerticalAlign::Middle;
  bool _wrap = true, _rich = true;
  Color _outline{0, 0, 0, 0};
  float _outlineWidth = 0;
  int _shownLetters = -1;

  mutable TextBlock _block;  // laid out on first use after a change
  mutable Vec2 _room;        // that the block was made for
  mutable bool _changed = true;

  // Letters are drawn for the text's exact size on the screen while it rests. While it moves
  // or grows they are stretched instead, so that their edges don't flicker.
  Matrix _lastPlace;
  float _pixelsPerUnit = 0;
  bool _rests = false;
};
std::span<const EnumName> NamesOf(Label::Align);
std::span<const EnumName> NamesOf(Label::VerticalAlign);
