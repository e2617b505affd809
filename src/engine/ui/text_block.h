#pragma once

#include <string_view>
#include <vector>

#include "engine/basics/math.h"

// How a text is laid out. Sizes are canvas units.
struct TextFormat {
  float size = 36;
  float scale = 1;  // of all sizes, also those that tags set: for texts that shrink to fit
  float width = 0;  // lines are broken to fit; 0: only where the text says so
  float lineSpacing = 1;
  float wordGap = 0;  // what a space is wider: outlines would close it
  bool rich = true;   // understands tags
};

// A text broken into lines and letters.
struct TextBlock {
  struct Letter {
    char32_t code = 0;
    int font = 0;
    float size = 0;
    float x = 0, advance = 0;  // from the start of its line
    Color color;               // multiplies the label's own
    bool colored = false;      // has a colour of its own, which stands in place of the label's
    bool bold = false, struck = false;
  };
  struct Line {
    int first = 0, count = 0;  // letters, without the spaces at its end
    float width = 0;
    float middle = 0;  // of its capitals, below the block's top
  };

  std::vector<Letter> letters;
  std::vector<Line> lines;
  Vec2 size;
  bool splitsWord = false;  // a word was longer than a line
};

TextBlock LayOutText(std::string_view text, const TextFormat& format);

// Capitals are centred on the middle of a line; this is how far below it the letters stand.
constexpr float kBaselineDrop = 0.39f;  // share of the font size
