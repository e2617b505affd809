#include "engine/ui/font_set.h"

#include <SDL_ttf.h>

#include <array>
#include <cmath>
#include <unordered_map>

#include "engine/basics/log.h"

namespace {

struct Source {
  FontSet::Look look;
  const char* package;
  const char* boldFile = nullptr;  // where thickening would close the gaps between strokes
};
constexpr Source kSources[] = {
    {{"latin.font", 1.0f, 0.0f}, "fonts-comfortaa"},
    {{"japanese.font", 0.98f, 0.03f}, "fonts-mplus", "japanese_bold.font"},
    {{"korean.font", 1.0f, 0.06f}, "fonts-nanum"},
};
constexpr int kFonts = static_cast<int>(std::size(kSources));

constexpr int kMeasureSize = 256;  // pixels; large, as measures are rounded to whole ones
constexpr float kBoxAdvance = 0.7f;
constexpr float kBoldGrowth = 0.022f, kBoldAdvance = 0.03f;  // fractions of the font size

struct CloseFont {
  void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
using FontHandle = std::unique_ptr<TTF_Font, CloseFont>;

struct FreeFile {
  void operator()(void* content) const { SDL_free(content); }
};
using FileContent = std::unique_ptr<void, FreeFile>;

FontHandle OpenFont(const FileContent& file, std::size_t size) {
  SDL_RWops* reader = SDL_RWFromConstMem(file.get(), static_cast<int>(size));
  FontHandle font(TTF_OpenFontRW(reader, 1, kMeasureSize));
  if (font) TTF_SetFontHinting(font.get(), TTF_HINTING_NONE);
  return font;
}

const std::uint32_t* Row(const SDL_Surface& surface, int y) {
  return reinterpret_cast<const std::uint32_t*>(static_cast<const std::uint8_t*>(surface.pixels) +
                                                static_cast<std::ptrdiff_t>(y) * surface.pitch);
}

// The part of a letter's surface that isn't empty.
FontSet::Picture CutOut(const SDL_Surface& drawn) {
  int left = drawn.w, right = -1, top = drawn.h, bottom = -1;
  for (int y = 0; y < drawn.h; ++y) {
    for (int x = 0; x < drawn.w; ++x) {
      if (Row(drawn, y)[x] >> 24 == 0) continue;
      left = std::min(left, x), right = std::max(right, x);
      top = std::min(top, y), bottom = y;
    }
  }
  if (right < 0) return {};  // a space
  FontSet::Picture picture{right - left + 1, bottom - top + 1, -left, -top, {}};
  picture.pixels.reserve(static_cast<std::size_t>(picture.width) * picture.height);
  // Transparent pixels are white too: black ones would darken the edge next to them.
  for (int y = top; y <= bottom; ++y) {
    for (int x = left; x <= right; ++x) picture.pixels.push_back(Row(drawn, y)[x] | 0x00FFFFFF);
  }
  return picture;
}

// An outline is a ring of `outline` pixels on both sides of the letter's edge.
FontSet::Picture DrawLetter(TTF_Font* face, char32_t letter, int outline) {
  TTF_SetFontOutline(face, 0);
  int left = 0, top = 0;
  TTF_GlyphMetrics32(face, letter, &left, nullptr, nullptr, &top, nullptr);
  const int ascent = TTF_FontAscent(face);
  TTF_SetFontOutline(face, outline);
  SDL_Surface* drawn = TTF_RenderGlyph32_Blended(face, letter, {255, 255, 255, 255});
  if (!drawn) return {};
  FontSet::Picture picture = CutOut(*drawn);
  picture.penX += std::max(0, -left) + outline;
  picture.penY += std::max(ascent, top) + outline;
  SDL_FreeSurface(drawn);
  return picture;
}

// Fills a letter's ring with the letter itself, which is smaller.
void Lay(const FontSet::Picture& letter, FontSet::Picture& ring) {
  const int left = ring.penX - letter.penX, top = ring.penY - letter.penY;
  for (int y = 0; y < letter.height; ++y) {
    for (int x = 0; x < letter.width; ++x) {
      const int toX = x + left, toY = y + top;
      if (toX < 0 || toY < 0 || toX >= ring.width || toY >= ring.height) continue;
      std::uint32_t& pixel = ring.pixels[static_cast<std::size_t>(toY * ring.width + toX)];
      pixel = std::max(pixel, letter.pixels[static_cast<std::size_t>(y * letter.width + x)]);
    }
  }
}

// Replaces a letter that no font has.
FontSet::Picture DrawBox(float size, int outline) {
  const int line = std::max(1, static_cast<int>(size * 0.07f)) + outline * 2;
  const int width = static_cast<int>(size * 0.55f) + outline * 2;
  const int height = static_cast<int>(size * 0.78f) + outline * 2;
  FontSet::Picture picture{
      width, height, outline - static_cast<int>(size * 0.07f), height - outline, {}};
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const int edge = std::min({x, y, width - 1 - x, height - 1 - y});
      picture.pixels.push_back(edge < line ? 0xFFFFFFFF : 0x00FFFFFF);
    }
  }
  return picture;
}

}  // namespace

struct FontSet::Impl {
  struct Face {
    FontHandle measuring, drawing, bold;
    std::unordered_map<char32_t, float> advances;
  };
  // In memory, as each new letter would otherwise be read from disk.
  std::array<FileContent, kFonts> files, boldFiles;
  std::array<Face, kFonts> faces;
  std::unordered_map<char32_t, int> fontOf;
  bool started = false;

  ~Impl() {
    faces = {};
    if (started) TTF_Quit();
  }
};

FontSet::FontSet() : _impl(std::make_unique<Impl>()) {}
FontSet::~FontSet() = default;

void FontSet::Open(const std::string& folder) {
  _impl = std::make_unique<Impl>();
  _impl->started = TTF_Init() == 0;
  if (!_impl->started) {
    LogError("The font library can't be started: {}", TTF_GetError());
    return;
  }
  for (int i = 0; i < kFonts; ++i) {
    const std::string file = folder + "/" + kSources[i].look.file;
    std::size_t size = 0;
    _impl->files[i].reset(SDL_LoadFile(file.c_str(), &size));
    _impl->faces[i].measuring = OpenFont(_impl->files[i], size);
    _impl->faces[i].drawing = OpenFont(_impl->files[i], size);
    if (!_impl->faces[i].drawing) {
      LogError("No font {}: install {} and build again. Its letters are shown as boxes.", file,
               kSources[i].package);
    }
    if (!kSources[i].boldFile) continue;
    _impl->boldFiles[i].reset(SDL_LoadFile((folder + "/" + kSources[i].boldFile).c_str(), &size));
    _impl->faces[i].bold = OpenFont(_impl->boldFiles[i], size);
  }
}

int FontSet::FontOf(char32_t letter) {
  const auto [known, isNew] = _impl->fontOf.try_emplace(letter, kNone);
  for (int i = 0; isNew && i < kFonts; ++i) {
    TTF_Font* font = _impl->faces[i].measuring.get();
    if (!font || !TTF_GlyphIsProvided32(font, letter)) continue;
    known->second = i;
    break;
  }
  return known->second;
}

bool FontSet::Has(int font, char32_t letter) const {
  TTF_Font* face = font == kNone ? nullptr : _impl->faces[font].measuring.get();
  return face && TTF_GlyphIsProvided32(face, letter);
}

float FontSet::Advance(int font, char32_t letter, bool bold) {
  if (font == kNone) return kBoxAdvance;
  Impl::Face& face = _impl->faces[font];
  const auto [known, isNew] = face.advances.try_emplace(letter, 0.0f);
  if (isNew) {
    int advance = 0;
    TTF_GlyphMetrics32(face.measuring.get(), letter, nullptr, nullptr, nullptr, nullptr, &advance);
    known->second = static_cast<float>(advance) / kMeasureSize * LookOf(font).scale;
  }
  return known->second + (bold ? kBoldAdvance : 0);
}

float FontSet::Kerning(int font, char32_t left, char32_t right) {
  if (font == kNone) return 0;
  const int pixels =
      TTF_GetFontKerningSizeGlyphs32(_impl->faces[font].measuring.get(), left, right);
  return static_cast<float>(pixels) / kMeasureSize * LookOf(font).scale;
}

const FontSet::Look& FontSet::LookOf(int font) {
  return kSources[font == kNone ? 0 : font].look;
}

FontSet::Picture FontSet::Draw(int font, char32_t letter, bool bold, float size, int outline) {
  if (font == kNone) return letter == ' ' ? Picture() : DrawBox(size, outline);
  TTF_Font* boldFace = bold ? _impl->faces[font].bold.get() : nullptr;
  TTF_Font* face = boldFace ? boldFace : _impl->faces[font].drawing.get();
  // At 9 points, eight dots per inch are one pixel of size.
  const int dots = std::max(8, static_cast<int>(std::lround(size * LookOf(font).scale * 8)));
  TTF_SetFontSizeDPI(face, 9, dots, dots);
  if (!bold || boldFace) return DrawLetter(face, letter, outline);
  // These fonts are bold already: a thin outline makes a letter heavier still.
  const int grown = std::max(1, static_cast<int>(std::lround(size * kBoldGrowth)));
  Picture picture = DrawLetter(face, letter, outline + grown);
  if (outline == 0) Lay(DrawLetter(face, letter, 0), picture);
  return picture;
}

FontSet& Fonts() {
  static FontSet fonts;
  return fonts;
}
