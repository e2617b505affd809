#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/drawing/texture.h"

// Pictures of letters, drawn once for each size in which they are shown, on shared pages.
class GlyphCache {
 public:
  struct Glyph {
    TextureRef page;  // null: nothing to show
    Rect uv;          // as in `Sprite`
    Vec2 size;        // pixels
    Vec2 pen;         // from the upper left corner to the letter's origin, y down
  };
  struct Key {
    char32_t letter = 0;
    std::int16_t font = 0;
    std::int16_t eighths = 0;  // size in eighths of a pixel
    std::int8_t outline = 0;   // pixels
    bool bold = false;
    bool operator==(const Key&) const = default;
  };

  const Glyph& Get(const Key& key);
  // A solid white point of every page, for striking out text.
  static Vec2 SolidPoint();
  void Clear();

 private:
  struct HashKey {
    std::size_t operator()(const Key& key) const;
  };
  struct Place {
    int x = 0, y = 0;
  };
  Place Reserve(int width, int height);

  std::unordered_map<Key, Glyph, HashKey> _glyphs;
  std::vector<TextureRef> _pages;
  int _x = 0, _y = 0, _rowHeight = 0;  // the free place on the last page
};

GlyphCache& Glyphs();
