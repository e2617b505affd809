#include "app/localization/lower_case.h"

#include "engine/basics/utf8.h"

namespace {

// Latin, with the accents of our languages, and Cyrillic. No character changes its length in UTF-8.
char32_t Lowered(char32_t c) {
  const auto isIn = [c](char32_t first, char32_t last) { return c >= first && c <= last; };
  if (isIn(U'A', U'Z') || isIn(U'À', U'Ö') || isIn(U'Ø', U'Þ') || isIn(U'А', U'Я')) return c + 0x20;
  if (isIn(U'Ѐ', U'Џ')) return c + 0x50;
  // In the ranges below, each capital is followed by its lower-case letter.
  if (isIn(U'Ĺ', U'ň') || isIn(U'Ź', U'ž')) return c + c % 2;
  const bool isPaired = isIn(U'Ā', U'į') || isIn(U'Ĳ', U'ķ') || isIn(U'Ŋ', U'ŷ') ||
                        isIn(U'Ș', U'ț') || isIn(U'Ґ', U'ґ');
  return isPaired ? c | 1 : c;
}

}  // namespace

std::string LowerCase(std::string_view text) {
  std::string lower(text);
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t start = at;
    const char32_t letter = Lowered(NextLetter(text, at));
    if (letter < 0x80) lower[start] = static_cast<char>(letter);
    if (at - start != 2) continue;
    lower[start] = static_cast<char>(0xC0 | letter >> 6);
    lower[start + 1] = static_cast<char>(0x80 | (letter & 0x3F));
  }
  return lower;
}
