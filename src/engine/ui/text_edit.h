#pragma once

#include <string>
#include <string_view>

#include "engine/basics/utf8.h"

// A line of text with a caret. The caret is a byte offset, always between two letters.
struct TextEdit {
  std::string text;
  std::size_t caret = 0;
  int limit = 0;  // in letters; 0: no limit

  void Set(std::string_view newText) {
    text.clear();
    caret = 0;
    Insert(newText);
  }
  // Inserts as many letters as the limit allows, but no line ends or other control characters.
  bool Insert(std::string_view typed) {
    const std::size_t before = text.size();
    int count = CountLetters(text);
    for (std::size_t at = 0; at < typed.size() && (limit <= 0 || count < limit);) {
      const std::size_t start = at;
      const char32_t letter = NextLetter(typed, at);
      if (letter < ' ' || letter == 0x7F || letter == 0xFFFD) continue;
      text.insert(caret, typed.substr(start, at - start));
      caret += at - start;
      ++count;
    }
    return text.size() != before;
  }
  bool EraseBefore() {
    const std::size_t end = caret;
    MoveLeft();
    text.erase(caret, end - caret);
    return caret != end;
  }
  bool EraseAfter() {
    const std::size_t start = caret;
    MoveRight();
    const bool any = caret != start;
    text.erase(start, caret - start);
    caret = start;
    return any;
  }
  void MoveLeft() { caret = PreviousLetter(text, caret); }
  void MoveRight() {
    if (caret < text.size()) NextLetter(text, caret);
  }
  int CaretLetter() const { return CountLetters(std::string_view(text).substr(0, caret)); }
  void MoveTo(int letter) {
    for (caret = 0; letter > 0 && caret < text.size(); --letter) NextLetter(text, caret);
  }
};
