#pragma once

#include <string_view>
#include <vector>

#include "engine/basics/math.h"

// How a text is laid out. Sizes are canvas units.
struct TextFormat {
  float size = 36;
  float scale = 1;  // of all sizes, even those set by tags; for texts that shrink to fit
  float width = 0;  // lines are broken to fit; 0: only at the text's own line ends
  float lineSpacing = 1;
  float wordGap = 0;  // added to each space, which outlines would close
  bool rich = true;   // understands tags
};

// A text broken into lines and letters.
struct TextBlock {
  struct Letter {
    char32_t code = 0;
    int font = 0;
    float size = 0;
    float x = 0, advance = 0;  // from the start of its line
    Color color;
    bool colored = false;  // `color` replaces the label's tint
    bool bold = false, struck = false;
  };
  struct Line {
    int first = 0, count = 0;  // letters, without the spaces at its end
    float width = 0;
    float middle = 0;  // of its capitals, measured down from the block's top
  };

  std::vector<Letter> letters;
  std::vector<Line> lines;
  Vec2 size;
  bool splitsWord = false;  // a word was longer than a line
};

TextBlock LayOutText(std::string_view text, const TextFormat& format);

// Capitals are centred on the middle of a line; this is how far below it their baseline is.
constexpr float kBaselineDrop = 0.39f;  // fraction of the font size
