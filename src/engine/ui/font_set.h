#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// The game's fonts, one for each group of scripts. A letter uses the first font that has it.
// Measures are fractions of the font size, so a text breaks the same way on every screen.
class FontSet {
 public:
  static constexpr int kNone = -1;  // no font has the letter: a box is drawn

  // Aligns a font with the first one, whose capitals define the middle of a line.
  struct Look {
    const char* file;
    float scale, raise;
  };

  FontSet();
  ~FontSet();

  void Open(const std::string& folder);  // logs which fonts are missing, and what to install
  int FontOf(char32_t letter);
  bool Has(int font, char32_t letter) const;
  float Advance(int font, char32_t letter, bool bold);
  float Kerning(int font, char32_t left, char32_t right);
  static const Look& LookOf(int font);

  // A letter as white pixels, with its coverage as alpha. `pen` is the letter's origin, from
  // the upper left corner.
  struct Picture {
    int width = 0, height = 0;
    int penX = 0, penY = 0;
    std::vector<std::uint32_t> pixels;
  };
  Picture Draw(int font, char32_t letter, bool bold, float size, int outline);

 private:
  struct Impl;
  std::unique_ptr<Impl> _impl;
};

FontSet& Fonts();
