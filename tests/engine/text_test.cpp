/*
 * Checks text layout, text editing and UTF-8 decoding by comparing results with short expected
 * strings. The layout tests turn a TextBlock back into UTF-8, with its lines joined by a bar, so
 * that a whole layout is compared at once. Widths are measured with the loaded fonts instead of
 * being written as numbers, so the fonts must be open before text is laid out.
 */
#include <gtest/gtest.h>

#include <string>

#include "engine/basics/utf8.h"
#include "engine/ui/font_set.h"
#include "engine/ui/text_block.h"
#include "engine/ui/text_edit.h"

namespace {

// Encodes code points below 0x10000 in one to three bytes, which covers the layout cases. For я,
// 0x44F, the upper part 0x11 gives 0xD1 and the lower six bits 0x0F give 0x8F.
void AddLetter(std::string& text, char32_t letter) {
  if (letter < 0x80) {
    text += static_cast<char>(letter);
  } else if (letter < 0x800) {
    text += {static_cast<char>(0xC0 | letter >> 6), static_cast<char>(0x80 | (letter & 0x3F))};
  } else {
    text += {static_cast<char>(0xE0 | letter >> 12), static_cast<char>(0x80 | (letter >> 6 & 0x3F)),
             static_cast<char>(0x80 | (letter & 0x3F))};
  }
}

// The lines of a text, separated by "|".
std::string Lines(const TextBlock& block) {
  std::string text;
  for (const TextBlock::Line& line : block.lines) {
    // Comparing addresses instead of testing for empty text keeps the bar after an empty first
    // line.
    if (&line != &block.lines.front()) text += '|';
    for (int i = 0; i < line.count; ++i) AddLetter(text, block.letters[line.first + i].code);
  }
  return text;
}

class TextTest : public testing::Test {
 protected:
  static void SetUpTestSuite() { Fonts().Open(BUILT_FOLDER "/fonts"); }
  static float WidthOf(std::string_view text) { return LayOutText(text, {}).size.x; }
};

TEST_F(TextTest, BreaksLinesWhereEachScriptAllowsIt) {
  struct Case {
    const char* text;
    const char* widest;  // fits into the width exactly
    const char* lines;
  };
  const Case cases[] = {
      {"one two  three", "one two", "one two|three"},
      {"one\n\ntwo", "one two", "one||two"},
      {"Привет, дорогой друг", "Привет, дорогой", "Привет, дорогой|друг"},
      {"incomprehensible", "incomp", "incomp|rehens|ible"},
      {"Le niveau ? Oui", "Le niveau", "Le|niveau ?|Oui"},
      {"Tape « oui » ici", "Tape « oui", "Tape|« oui » ici"},
      {"Это Руны ×3", "Это Руны", "Это|Руны ×3"},
      // Japanese breaks between phrases: not in a word, nor before its endings and particles.
      {"爆弾をドラッグして", "爆弾をドラッグし", "爆弾を|ドラッグして"},
      {"新しい建物が光る", "新しい建物", "新しい|建物が光る"},
      {"村のお店で取り除く", "村のお店で取り", "村のお店で|取り除く"},
      {"宝箱にはカギがいる", "宝箱にはカギがい", "宝箱にはカギが|いる"},
      {"森の宝箱には", "森の宝箱に", "森の|宝箱には"},
      {"はい。森の「奥」", "はい。森の「奥", "はい。森の|「奥」"},
      // Even a broken word never starts a line with a full stop, a long vowel or a small character.
      {"まちがいです。", "まちがいです", "まちがいで|す。"},
      {"モンスター", "モンスタ", "モンス|ター"},
      // Korean breaks at its spaces, and anywhere in a word that is too long.
      {"깊은 숲속에서 오래된", "깊은 숲속에서", "깊은 숲속에서|오래된"},
      {"깊은숲속에서", "깊은숲속", "깊은숲속|에서"},
  };
  for (const Case& c : cases) {
    TextFormat format;
    // The limit is the measured width of a sample, so a line exactly that wide must still fit. In
    // "Le niveau ? Oui" the sample "Le niveau" would fit, but the question mark must stay with its
    // word, so the break moves before "niveau".
    format.width = WidthOf(c.widest);
    EXPECT_EQ(Lines(LayOutText(c.text, format)), c.lines);
  }
}

TEST_F(TextTest, TagsStyleWhatTheyEncloseAndAllElseIsText) {
  const TextBlock block =
      LayOutText("a<size=72><color=#ff0000>b<s>c</size>d</s></color>e <3 <bad> 5>4", {});
  EXPECT_EQ(Lines(block), "abcde <3 <bad> 5>4");
  const auto& letters = block.letters;
  EXPECT_FLOAT_EQ(letters[1].size, 72);
  // The size ends before the strike that was opened inside it, so d is back at 36 but still red
  // and struck.
  EXPECT_FLOAT_EQ(letters[3].size, 36);
  EXPECT_TRUE(letters[3].colored && letters[3].struck);
  EXPECT_FALSE(letters[4].colored || letters[4].struck);
  EXPECT_EQ(letters[2].color, (Color{1, 0, 0, 1}));

  TextFormat plain;
  plain.rich = false;
  EXPECT_EQ(Lines(LayOutText("<b>Mira</b>", plain)), "<b>Mira</b>");
}

TEST(TextEdit, MovesAndErasesWholeCharacters) {
  TextEdit edit;
  edit.limit = 6;
  edit.Set("aя");
  edit.Insert("森\n한😀zz");  // drops the line break, and the last characters, which don't fit
  // The limit counts characters, not bytes: two are there already, so four of the five inserted
  // ones fit.
  EXPECT_EQ(edit.text, "aя森한😀z");
  edit.MoveLeft();
  edit.EraseBefore();
  edit.EraseBefore();
  EXPECT_EQ(edit.text, "aя森z");
  edit.MoveLeft();
  edit.MoveLeft();
  EXPECT_EQ(edit.CaretLetter(), 1);
  edit.EraseAfter();
  edit.Insert("Ж");
  EXPECT_EQ(edit.text, "aЖ森z");
  edit.MoveTo(99);
  EXPECT_FALSE(edit.EraseAfter());
  edit.MoveTo(0);
  EXPECT_FALSE(edit.EraseBefore());
}

TEST(Utf8, BrokenBytesAreOneCharacterEachAndNeverReadPastTheEnd) {
  // A sequence of three bytes that is cut off after two counts as two characters.
  EXPECT_EQ(CountLetters("\xE3\x81"), 2);
  EXPECT_EQ(CountLetters("a\x80\xFFz"), 4);
  std::size_t at = 0;
  EXPECT_EQ(NextLetter("\xF0\x9F\x98\x80", at), U'😀');
  EXPECT_EQ(at, 4u);
}

}  // namespace
