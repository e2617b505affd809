/*
 * Draws each glyph once onto a shared texture page and answers later requests from a map. On a
 * miss, `Get` asks the fonts for the pixels, `Reserve` finds a place for them in rows that run
 * down the last page, and the pixels are uploaded there. When the page limit is reached everything
 * is dropped, so a reference from `Get` holds only until a later `Get` or `Clear` empties the map.
 */
#include "engine/ui/glyph_cache.h"

#include "engine/drawing/painter.h"
#include "engine/ui/font_set.h"

namespace {

constexpr int kPageSize = 512;  // small, as new ones are made in the middle of a frame
constexpr int kMostPages = 32;  // 32 MB; beyond that all glyphs are redrawn
constexpr int kGap = 1;    // transparent pixels around each glyph, so that none bleeds into another
constexpr int kSolid = 4;  // size of the white square in each page's upper left corner

}  // namespace

// Fonts whose numbers differ by 8 share a hash, which only costs time, as the map compares whole
// keys.
std::size_t GlyphCache::HashKey::operator()(const Key& key) const {
  const std::uint64_t bits = std::uint64_t{key.letter} << 40 ^ std::uint64_t(key.font & 7) << 37 ^
                             std::uint64_t{key.bold} << 36 ^ std::uint64_t(key.outline) << 20 ^
                             std::uint64_t(key.eighths);
  return (bits * 0x9E3779B97F4A7C15ull) >> 16;
}

Vec2 GlyphCache::SolidPoint() {
  return {kSolid / 2.0f / kPageSize, kSolid / 2.0f / kPageSize};
}

void GlyphCache::Clear() {
  // The free place needs no reset: without pages, `Reserve` starts a new one and sets it.
  _glyphs.clear();
  _pages.clear();
}

const GlyphCache::Glyph& GlyphCache::Get(const Key& key) {
  if (const auto known = _glyphs.find(key); known != _glyphs.end()) return known->second;

  const FontSet::Picture picture = Fonts().Draw(key.font, key.letter, key.bold,
                                                static_cast<float>(key.eighths) / 8, key.outline);
  Glyph glyph;
  // A picture that is empty or too large for a fresh page is stored with a null page, so it isn't
  // drawn again on each request.
  if (picture.width > 0 && picture.width < kPageSize && picture.height < kPageSize - kSolid) {
    const Place place = Reserve(picture.width, picture.height);
    glyph.page = _pages.back();
    if (glyph.page) {
      UpdateTexture(*glyph.page, place.x, place.y, picture.width, picture.height,
                    picture.pixels.data());
    }
    const float share = 1.0f / kPageSize;
    glyph.size = {static_cast<float>(picture.width), static_cast<float>(picture.height)};
    glyph.pen = {static_cast<float>(picture.penX), static_cast<float>(picture.penY)};
    glyph.uv = {static_cast<float>(place.x) * share, static_cast<float>(place.y) * share,
                glyph.size.x * share, glyph.size.y * share};
  }
  return _glyphs.emplace(key, std::move(glyph)).first->second;
}

GlyphCache::Place GlyphCache::Reserve(int width, int height) {
  if (_x + width + kGap > kPageSize) {
    _x = kGap;
    _y += _rowHeight;
    _rowHeight = 0;
  }
  if (_pages.empty() || _y + height + kGap > kPageSize) {
    if (_pages.size() == kMostPages) Clear();
    _pages.push_back(MakeTexture(kPageSize, kPageSize));
    const std::vector<std::uint32_t> white(kSolid * kSolid, 0xFFFFFFFF);
    if (_pages.back()) UpdateTexture(*_pages.back(), 0, 0, kSolid, kSolid, white.data());
    _x = kGap;
    // Rows start below the white square. A picture of 20 by 30 goes to (1, 5), the next one to
    // (22, 5), and a new row would start at y = 36.
    _y = kSolid + kGap;
    _rowHeight = 0;
  }
  const Place place{_x, _y};
  _x += width + kGap;
  _rowHeight = std::max(_rowHeight, height + kGap);
  return place;
}

GlyphCache& Glyphs() {
  static GlyphCache glyphs;
  return glyphs;
}
