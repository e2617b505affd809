/*
 * Lays out a text in the object's rectangle and draws it letter by letter from the glyph cache.
 * Setters only mark the layout as outdated; `Layout` renews it when it is next needed, also after
 * the rectangle changed its size, and the measuring and drawing methods build on it. `Draw` then
 * chooses a pixel size for the glyphs and passes the letters to a painter that batches them by
 * page, with the outline of the whole text before its fill.
 */
#include "engine/ui/label.h"

#include "engine/files/named_fields.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/font_set.h"
#include "engine/ui/glyph_cache.h"

namespace {

constexpr float kLargestDrawn = 320;       // pixels; larger letters are stretched
constexpr float kStrikeThickness = 0.09f;  // fraction of the font size
constexpr float kFitStep = 0.5f;           // between the sizes that `SetAutoSize` tries

// The root of the area scale: turning or mirroring doesn't change it, and stretching by 2 and 8
// counts as 4.
float ScaleOf(const Matrix& matrix) {
  return std::sqrt(std::abs(matrix.a * matrix.d - matrix.b * matrix.c));
}

// Collects consecutive letters of one page, to draw them in as few calls as possible.
class LetterPainter {
 public:
  LetterPainter(Painter& painter, const Matrix& toPixels, float drawnPerUnit, bool snap,
                bool isOutlined)
      : _painter(painter),
        _toPixels(toPixels),
        _perUnit(drawnPerUnit),
        _snap(snap),
        _isOutlined(isOutlined) {
    // The vertices are already in pixels, so the painter's view is taken out; `Label::Draw` puts
    // it back at the end.
    _painter.SetView({});
  }

  void Add(const TextBlock::Letter& letter, Vec2 lineStart, int outline, Color color) {
    // In drawn pixels, while the letter's own measures are in the label's units. The cache key
    // rounds it to eighths: 20.06 becomes 160.
    const float size = letter.size * _perUnit;
    // Outlined Latin letters are drawn bold, as they look thin in white on colour.
    const bool isHeavy = letter.bold || (_isOutlined && letter.font == 0);
    const GlyphCache::Glyph& glyph =
        Glyphs().Get({letter.code, static_cast<std::int16_t>(letter.font),
                      static_cast<std::int16_t>(std::lround(size * 8)),
                      static_cast<std::int8_t>(outline), isHeavy});
    const float raise = (FontSet::LookOf(letter.font).raise - kBaselineDrop) * letter.size;
    if (glyph.page) {
      AddQuad(glyph.page, lineStart + Vec2{letter.x, raise},
              {-glyph.pen.x, glyph.pen.y - glyph.size.y, glyph.size.x, glyph.size.y}, glyph.uv,
              color);
    }
    if (letter.struck) {
      // Each page has the white point, so the line can stay on the page of the letter before it
      // and needs no extra call. Its uv has no size, as all four corners read the same point.
      const Vec2 solid = GlyphCache::SolidPoint();
      const float thickness = size * kStrikeThickness, grown = static_cast<float>(outline);
      AddQuad(_page, lineStart + Vec2{letter.x, 0},
              {-grown, -thickness / 2 - grown, letter.advance * _perUnit + grown * 2,
               thickness + grown * 2},
              {solid.x, solid.y, 0, 0}, color);
    }
  }

  void Flush() {
    if (!_vertices.empty()) _painter.Triangles(_page, _vertices, _indices);
    _vertices.clear();
    _indices.clear();
  }

 private:
  // `rect` is in drawn pixels from the pen, y up.
  void AddQuad(const TextureRef& page, Vec2 pen, const Rect& rect, const Rect& uv, Color color) {
    // Letters collected so far belong to the old page and must be drawn before it changes.
    if (page != _page) Flush();
    _page = page;
    Vec2 at = _toPixels.Apply(pen);
    // Rounds the pen and not each corner, so the glyph keeps its exact size and its pixels fall on
    // those of the screen.
    if (_snap) at = {std::round(at.x), std::round(at.y)};
    const int first = static_cast<int>(_vertices.size());
    const auto add = [&](float x, float y, float u, float v) {
      _vertices.push_back(
          {at + _toPixels.ApplyDirection({x / _perUnit, y / _perUnit}), color, {u, v}});
    };
    add(rect.x, rect.Top(), uv.x, uv.y);
    add(rect.Right(), rect.Top(), uv.Right(), uv.y);
    add(rect.Right(), rect.y, uv.Right(), uv.Top());
    add(rect.x, rect.y, uv.x, uv.Top());
    for (int corner : {0, 1, 2, 0, 2, 3}) _indices.push_back(first + corner);
  }

  Painter& _painter;
  const Matrix _toPixels;
  const float _perUnit;
  const bool _snap, _isOutlined;
  TextureRef _page;
  std::vector<Vertex> _vertices;
  std::vector<int> _indices;
};

}  // namespace

// `LineStart` calculates with the values of both alignments: half of each is the share of free
// room before the text.
std::span<const EnumName> NamesOf(Label::Align) {
  static constexpr EnumName names[] = {{"Left", 0}, {"Center", 1}, {"Right", 2}};
  return names;
}

std::span<const EnumName> NamesOf(Label::VerticalAlign) {
  static constexpr EnumName names[] = {{"Top", 0}, {"Middle", 1}, {"Bottom", 2}};
  return names;
}

void Label::Fields(FieldVisitor& field) {
  UIElement::Fields(field);
  FIELDS(_text, _size, _smallest, _largest, _lineSpacing, _align);
  field("VerticalAlign", _vertical);
  FIELDS(_wrap, _rich, _outline, _outlineWidth);
  // The visitor may have written to any of these fields.
  _changed = true;
}

void Label::SetText(std::string_view text) {
  if (_text == text) return;
  _text = text;
  _changed = true;
}

void Label::SetFontSize(float size) {
  _size = size;
  _changed = true;
}

void Label::SetAutoSize(float smallest, float largest) {
  _smallest = smallest;
  _largest = largest;
  _changed = true;
}

void Label::SetWrap(bool wrap) {
  _wrap = wrap;
  _changed = true;
}

void Label::SetRich(bool rich) {
  _rich = rich;
  _changed = true;
}

TextFormat Label::Format() const {
  return {.size = _size,
          .lineSpacing = _lineSpacing,
          .wordGap = IsOutlined() ? _outlineWidth : 0,
          .rich = _rich};
}

const TextBlock& Label::Layout() const {
  const RectLayout* rect = GetObject().Rect();
  const Vec2 room = rect ? rect->Size() : Vec2{};
  // The rectangle can change without a call to the label, so its size is compared each time.
  if (_changed || room != _room) {
    _block = FitInto(room);
    _room = room;
    _changed = false;
  }
  return _block;
}

TextBlock Label::FitInto(Vec2 room) const {
  TextFormat format = Format();
  format.width = _wrap ? room.x : 0;
  if (_largest <= 0 || _size <= 0) return Balanced(LayOutText(_text, format), format);

  // The scale is relative to `_size`: with a size of 20 and a smallest of 10, step 4 gives 12 / 20
  // = 0.6.
  const auto layOut = [&](int step) {
    format.scale = (_smallest + static_cast<float>(step) * kFitStep) / _size;
    return LayOutText(_text, format);
  };
  // Halves the range between a step that is accepted and one that is too large. Sizes from 10 to
  // 20 are steps 0 to 20, so `tooLarge` starts at 21 and at most five more layouts are needed.
  // Step 0 is accepted unchecked: a text that doesn't fit even then is shown in the smallest size.
  int fits = 0, tooLarge = static_cast<int>((_largest - _smallest) / kFitStep) + 1;
  TextBlock best = layOut(0);
  while (tooLarge - fits > 1) {
    const int middle = (fits + tooLarge) / 2;
    TextBlock tried = layOut(middle);
    if (tried.size.x <= room.x && tried.size.y <= room.y && !tried.splitsWord) {
      fits = middle;
      best = std::move(tried);
    } else {
      tooLarge = middle;
    }
  }
  // The last size tried may have been too large, and `Balanced` must lay out with the size of
  // `best`.
  format.scale = (_smallest + static_cast<float>(fits) * kFitStep) / _size;
  return Balanced(std::move(best), format);
}

// A centred text looks best with lines of about the same length, so use the smallest width that
// adds no line.
TextBlock Label::Balanced(TextBlock block, TextFormat format) const {
  const bool breaks = _wrap && block.lines.size() > 1 && !block.splitsWord;
  if (_align != Align::Center || !breaks) return block;
  const std::size_t lines = block.lines.size();
  // Searches between the average share of a line and the present width. Three lines in a width of
  // 300 start with 100 and 300 and try 200 first. `block` remains the narrowest layout that
  // passed, and the search ends within a quarter of the font size.
  float tooSmall = block.size.x / static_cast<float>(lines), enough = block.size.x;
  while (enough - tooSmall > _size / 4) {
    format.width = (tooSmall + enough) / 2;
    TextBlock tried = LayOutText(_text, format);
    if (tried.lines.size() > lines || tried.splitsWord) {
      tooSmall = format.width;
    } else {
      enough = format.width;
      block = std::move(tried);
    }
  }
  return block;
}

Vec2 Label::PreferredSize() const {
  const RectLayout* rect = GetObject().Rect();
  return PreferredSize(_wrap && rect ? rect->Size().x : 0);
}

// Measures at `_size`, without the scale that `FitInto` looks for. A width of 0 means no wrapping.
Vec2 Label::PreferredSize(float maxWidth) const {
  TextFormat format = Format();
  format.width = maxWidth;
  return LayOutText(_text, format).size;
}

int Label::LetterCount() const {
  return static_cast<int>(Layout().letters.size());
}

Vec2 Label::LineStart(const TextBlock& block, const TextBlock::Line& line) const {
  const RectLayout* rect = GetObject().Rect();
  const Rect room = rect ? rect->Local() : Rect{};
  // With a line of 120 in a room of 200, the left, centred and right starts are 0, 40 and 80. A
  // line wider than the room makes the difference negative, so a centred one sticks out equally on
  // both sides.
  const float x = room.x + (room.w - line.width) * static_cast<float>(_align) / 2;
  const float top = room.Top() - (room.h - block.size.y) * static_cast<float>(_vertical) / 2;
  return {x, top - line.middle};
}

Vec2 Label::LetterPlace(int letter) const {
  const TextBlock& block = Layout();
  // Finds the first line that starts after the letter and takes the one before it: with lines from
  // 0, 5 and 9, letter 6 is in the second. The block must have at least one line. A `letter` equal
  // to the letter count gives the end of the text.
  const auto after = std::find_if(block.lines.begin() + 1, block.lines.end(),
                                  [&](const auto& line) { return line.first > letter; });
  const TextBlock::Line& line = *(after - 1);
  Vec2 place = LineStart(block, line);
  if (letter < static_cast<int>(block.letters.size())) {
    place.x += block.letters[letter].x;
  } else if (!block.letters.empty()) {
    place.x += block.letters.back().x + block.letters.back().advance;
  }
  return place;
}

Rect Label::TextBounds() const {
  const TextBlock& block = Layout();
  // Treats the block as a single line whose middle lies at the block's full height, so the result
  // is the lower left corner.
  const Vec2 corner = LineStart(block, {.width = block.size.x, .middle = block.size.y});
  return {corner.x, corner.y, block.size.x, block.size.y};
}

void Label::ChoosePixelSize(const Matrix& toPixels, const Matrix& view) {
  const float shown = ScaleOf(toPixels);
  _rests = toPixels == _lastPlace;
  _lastPlace = toPixels;
  // While the label moves or grows, the glyphs keep their former size and are stretched; otherwise
  // each frame of an animation would fill the cache with another size.
  if (_rests && shown > 0) {
    _pixelsPerUnit = shown;
  } else if (_pixelsPerUnit == 0) {
    // A window that pops up starts very small: use the size at which it will probably rest.
    const Canvas* canvas = GetObject().GetInParents<Canvas>();
    _pixelsPerUnit = canvas ? ScaleOf(view * canvas->GetObject().ToWorld()) : shown;
  }
}

void Label::Draw(Painter& painter, float alpha) {
  const TextBlock& block = Layout();
  const Matrix view = painter.View();
  const Matrix toPixels = view * GetObject().ToWorld();
  ChoosePixelSize(toPixels, view);
  if (_pixelsPerUnit <= 0) return;

  float largest = 0;
  for (const TextBlock::Letter& letter : block.letters) largest = std::max(largest, letter.size);
  // Letters of 200 units at 2 pixels each would need 400 pixels, so they are drawn at 320 / 200 =
  // 1.6 per unit and stretched. The inner maximum avoids a division by zero when there are no
  // letters.
  const float drawnPerUnit = std::min(_pixelsPerUnit, kLargestDrawn / std::max(largest, 1.0f));
  // Rounding would make a moving text jitter, and it only helps when glyph pixels and screen
  // pixels match one to one.
  const bool snap = _rests && toPixels.b == 0 && toPixels.c == 0 && drawnPerUnit == _pixelsPerUnit;
  const int shownLetters = _shownLetters < 0 ? LetterCount() : _shownLetters;
  const Color tint = ShownTint();
  LetterPainter letters(painter, toPixels, drawnPerUnit, snap, IsOutlined());

  const auto drawAll = [&](int outline, auto&& colorOf) {
    for (const TextBlock::Line& line : block.lines) {
      const Vec2 start = LineStart(block, line);
      // `shownLetters` counts through the whole text, so lines beyond it end before they start and
      // draw nothing.
      const int end = std::min(line.first + line.count, shownLetters);
      for (int i = line.first; i < end; ++i) {
        letters.Add(block.letters[i], start, outline, colorOf(block.letters[i]));
      }
    }
  };
  if (IsOutlined()) {
    // Squares the alpha, or a text that fades out would be darkened by its outline.
    Color color = _outline;
    color.a *= tint.a * tint.a * alpha * alpha;
    // At least one pixel, so that a thin outline doesn't vanish in small text, and few enough for
    // the 8 bits in the glyph key.
    const int width =
        std::clamp(static_cast<int>(std::lround(_outlineWidth * drawnPerUnit)), 1, 60);
    drawAll(width, [&](const TextBlock::Letter&) { return color; });
  }
  drawAll(0, [&](const TextBlock::Letter& letter) {
    // A letter with its own colour takes only the alpha of the tint, so it still fades with the
    // label.
    Color color = letter.colored ? letter.color.WithAlpha(letter.color.a * tint.a) : tint;
    color.a *= alpha;
    return color;
  });
  // The last batch is in pixels too, so it must go out before the view returns.
  letters.Flush();
  painter.SetView(view);
}
