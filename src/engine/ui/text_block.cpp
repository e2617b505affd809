#include "engine/ui/text_block.h"

#include <algorithm>
#include <optional>
#include <string>

#include "engine/basics/utf8.h"
#include "engine/files/fields.h"
#include "engine/ui/font_set.h"

namespace {

constexpr float kLineHeight = 1.2f;  // fraction of the font size
constexpr float kTolerance = 0.05f;  // so that a text fits into its own measured width

using Letter = TextBlock::Letter;

// Reads the tags of a text. Tags nest; a closing tag ends the last open one of its kind.
class TagReader {
 public:
  explicit TagReader(float size) { _style.size = size; }

  const Letter& Style() const { return _style; }

  // Reads the tag at the start of `text` and returns its length; 0 if there is none.
  std::size_t Take(std::string_view text) {
    const std::size_t end = text.find('>');
    if (end == text.npos || end < 2) return 0;
    std::string_view tag = text.substr(1, end - 1);
    const bool closes = tag.front() == '/';
    if (closes) tag.remove_prefix(1);
    const std::size_t equals = std::min(tag.find('='), tag.size());
    const std::string_view name = tag.substr(0, equals);
    std::string_view value = tag.substr(std::min(equals + 1, tag.size()));
    if (value.size() > 1 && value.front() == '"') value = value.substr(1, value.size() - 2);
    const bool taken = closes ? Close(name) : Open(name, value);
    return taken ? end + 1 : 0;
  }

 private:
  bool Open(std::string_view name, std::string_view value) {
    const Letter before = _style;
    if (name == "b") {
      _style.bold = true;
    } else if (name == "s") {
      _style.struck = true;
    } else if (name == "color") {
      if (!ParseField(value, _style.color)) return false;
      _style.colored = true;
    } else if (name == "size") {
      double size = 0;
      if (!ParseField(value, size) || size <= 0) return false;
      _style.size = static_cast<float>(size);
    } else {
      return false;
    }
    _open.push_back({std::string(name), before});
    return true;
  }

  bool Close(std::string_view name) {
    for (std::size_t i = _open.size(); i-- > 0;) {
      if (_open[i].name != name) continue;
      const Letter& before = _open[i].before;
      if (name == "b") _style.bold = before.bold;
      if (name == "s") _style.struck = before.struck;
      if (name == "size") _style.size = before.size;
      if (name == "color") _style.color = before.color, _style.colored = before.colored;
      _open.erase(_open.begin() + static_cast<std::ptrdiff_t>(i));
      return true;
    }
    return name == "b" || name == "s" || name == "color" || name == "size";
  }

  struct Tag {
    std::string name;
    Letter before;
  };
  Letter _style;
  std::vector<Tag> _open;
};

std::vector<Letter> ReadLetters(std::string_view text, const TextFormat& format) {
  std::vector<Letter> letters;
  letters.reserve(text.size());
  TagReader tags(format.size);
  for (std::size_t at = 0; at < text.size();) {
    if (format.rich && text[at] == '<') {
      if (const std::size_t length = tags.Take(text.substr(at))) {
        at += length;
        continue;
      }
    }
    Letter letter = tags.Style();
    letter.code = NextLetter(text, at);
    if (letter.code == '\r') continue;
    letter.size *= format.scale;
    letters.push_back(letter);
  }
  return letters;
}

// Numbers and names within Japanese or Korean text use its font, if it has them.
void ChooseFonts(std::vector<Letter>& letters) {
  int main = 0;
  for (Letter& letter : letters) {
    if (letter.code == '\n') continue;
    letter.font = Fonts().FontOf(letter.code);
    main = std::max(main, letter.font);
  }
  if (main == 0) return;
  for (Letter& letter : letters) {
    if (letter.code != '\n' && Fonts().Has(main, letter.code)) letter.font = main;
  }
}

bool IsSpace(char32_t c) {
  return c == ' ' || c == '\t' || c == 0x3000;
}

void Measure(std::vector<Letter>& letters, float wordGap) {
  for (std::size_t i = 0; i < letters.size(); ++i) {
    Letter& letter = letters[i];
    if (letter.code == '\n') continue;
    letter.advance = Fonts().Advance(letter.font, letter.code, letter.bold) * letter.size;
    if (IsSpace(letter.code)) letter.advance += wordGap;
    if (i == 0 || letters[i - 1].font != letter.font) continue;
    letters[i - 1].advance +=
        Fonts().Kerning(letter.font, letters[i - 1].code, letter.code) * letter.size;
  }
}

bool IsOneOf(char32_t c, std::u32string_view letters) {
  return letters.find(c) != letters.npos;
}

// The script of Japanese endings and particles; the stems of words are written in two others.
bool IsHiragana(char32_t c) {
  return c >= 0x3040 && c < 0x30A0;
}

bool IsJapaneseStem(char32_t c) {
  return c >= 0x30A0 && c < 0xA000;
}

// Whether a line may break here at all, even in the middle of a word.
bool MayPart(char32_t left, char32_t right) {
  return !IsOneOf(left, U"「『（【“‘([{") &&
         !IsOneOf(right,
                  U"、。・：；？！ー」』）】”’ぁぃぅぇぉっゃゅょァィゥェォッャュョ々…〜,.:;?!)]}%");
}

// Japanese has no spaces, and is broken between phrases: a word with its endings and particles.
bool EndsJapanesePhrase(char32_t before, char32_t left, char32_t right) {
  if (IsOneOf(left, U"、。・：？！を") || IsOneOf(right, U"「（")) return true;
  if (!IsHiragana(left)) return false;
  // A new stem begins, unless after a polite prefix (お店) or within a compound (取り除く).
  if (!IsHiragana(right)) return !IsOneOf(left, U"おごっりきみびちぎ");
  // A particle after a stem, unless a second one follows (村には) or it is an ending (上がる).
  return IsJapaneseStem(before) && IsOneOf(left, U"はがのにで") &&
         !IsOneOf(right, U"はものらりるれろすしき");
}

// Korean, like European languages, breaks at its spaces.
bool MayBreakBetween(char32_t before, char32_t left, char32_t right) {
  if (IsSpace(right)) return false;
  // No break at French spaces before punctuation or inside quotes, nor before a dash or count.
  if (IsSpace(left)) return before != U'«' && !IsOneOf(right, U"?!:;»%–—×");
  if (left == '-' || left == U'—') return right > '9';
  return EndsJapanesePhrase(before, left, right) && MayPart(left, right);
}

class LineBreaker {
 public:
  LineBreaker(TextBlock& block, const TextFormat& format) : _block(block), _format(format) {}

  void Run() {
    const auto& letters = _block.letters;
    const int count = static_cast<int>(letters.size());
    int start = 0, breakAt = 0;
    float x = 0;
    for (int i = 0; i < count; ++i) {
      const char32_t code = letters[i].code;
      if (code == '\n') {
        AddLine(start, i);
        start = breakAt = i + 1;
        x = 0;
        continue;
      }
      const char32_t before = i > 1 ? letters[i - 2].code : ' ';
      if (i > start && MayBreakBetween(before, letters[i - 1].code, code)) breakAt = i;
      x += letters[i].advance;
      if (_format.width <= 0 || x <= _format.width + kTolerance || i == start || IsSpace(code)) {
        continue;
      }
      if (breakAt <= start) {
        breakAt = PlaceToTear(start, i);
        _block.splitsWord = true;
      }
      AddLine(start, breakAt);
      start = breakAt;
      i = start - 1;
      x = 0;
    }
    AddLine(start, count);
  }

 private:
  int PlaceToTear(int start, int latest) const {
    for (int at = latest; at > start; --at) {
      if (MayPart(_block.letters[at - 1].code, _block.letters[at].code)) return at;
    }
    return latest;
  }

  void AddLine(int start, int end) {
    auto& letters = _block.letters;
    TextBlock::Line line{start, end - start};
    float x = 0, height = 0;
    for (int i = start; i < end; ++i) {
      letters[i].x = x;
      x += letters[i].advance;
      height = std::max(height, letters[i].size);
    }
    while (line.count > 0 && IsSpace(letters[start + line.count - 1].code)) --line.count;
    if (line.count > 0) {
      const Letter& last = letters[start + line.count - 1];
      line.width = last.x + last.advance;
    }
    if (height == 0) height = _format.size * _format.scale;
    height *= kLineHeight;
    const float gap = _block.lines.empty() ? 0 : height * (_format.lineSpacing - 1);
    line.middle = _block.size.y + gap + height / 2;
    _block.size.x = std::max(_block.size.x, line.width);
    _block.size.y += gap + height;
    _block.lines.push_back(line);
  }

  TextBlock& _block;
  const TextFormat& _format;
};

}  // namespace

TextBlock LayOutText(std::string_view text, const TextFormat& format) {
  TextBlock block;
  block.letters = ReadLetters(text, format);
  ChooseFonts(block.letters);
  Measure(block.letters, format.wordGap * format.scale);
  LineBreaker(block, format).Run();
  return block;
}
