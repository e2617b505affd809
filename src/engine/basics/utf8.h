#pragma once

#include <string>
#include <string_view>

// Reads the character at `at` and moves on to the next one. A broken byte reads as U+FFFD.
inline char32_t NextLetter(std::string_view text, std::size_t& at) {
  const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
  const unsigned char first = byte(at++);
  if (first < 0x80) return first;
  const int more = first >= 0xF0 && first < 0xF8 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
  if (more == 0 || first >= 0xF8 || at + more > text.size()) return 0xFFFD;
  char32_t letter = first & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    if ((byte(at + i) & 0xC0) != 0x80) return 0xFFFD;
    letter = letter << 6 | (byte(at + i) & 0x3F);
  }
  at += more;
  return letter;
}

inline int CountLetters(std::string_view text) {
  int count = 0;
  for (std::size_t at = 0; at < text.size(); ++count) NextLetter(text, at);
  return count;
}

// Where the character before `at` starts.
inline std::size_t PreviousLetter(std::string_view text, std::size_t at) {
  if (at == 0) return 0;
  do {
    --at;
  } while (at > 0 && (static_cast<unsigned char>(text[at]) & 0xC0) == 0x80);
  return at;
}
