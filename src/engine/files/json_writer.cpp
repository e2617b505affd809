/*
 * Builds JSON text step by step in one buffer, whose first `_length` characters are the text so
 * far. Keys, values and opening brackets go through Separate, with `_needsComma` as the state
 * between calls. The order of calls isn't checked: the caller must pair each Begin with its End.
 */
#include <fmt/format.h>

#include <charconv>
#include <cmath>

#include "engine/files/json.h"

std::string JsonWriter::Take() {
  _text.resize(_length);
  _length = 0;
  return std::move(_text);
}

void JsonWriter::BeginObject() {
  Separate();
  Put('{');
  _needsComma = false;
}
void JsonWriter::EndObject() {
  Put('}');
  // An empty object leaves the flag false, so it is set here for whatever follows the bracket.
  _needsComma = true;
}
void JsonWriter::BeginArray() {
  Separate();
  Put('[');
  _needsComma = false;
}
void JsonWriter::EndArray() {
  Put(']');
  _needsComma = true;
}

void JsonWriter::Key(std::string_view name) {
  Separate();
  Quoted(name);
  Put(':');
  _needsComma = false;
}

void JsonWriter::String(std::string_view text) {
  Separate();
  Quoted(text);
}

void JsonWriter::Quoted(std::string_view text) {
  constexpr std::size_t kLongestEscape = 6;
  char* const start = Room(text.size() * kLongestEscape + 2);
  char* at = start;
  *at++ = '"';
  for (char c : text) {
    if (c == '"' || c == '\\') {
      *at++ = '\\';
      *at++ = c;
    } else if (static_cast<unsigned char>(c) >= 0x20) {
      *at++ = c;
    } else {
      at = fmt::format_to(at, "\\u{:04x}", static_cast<int>(c));
    }
  }
  *at++ = '"';
  _length += static_cast<std::size_t>(at - start);
}

template <class T>
void JsonWriter::Number(T value) {
  constexpr std::size_t kLongest = 32;
  Separate();
  char* const start = Room(kLongest);
  _length += static_cast<std::size_t>(std::to_chars(start, start + kLongest, value).ptr - start);
}

void JsonWriter::Int(std::int64_t value) {
  Number(value);
}
void JsonWriter::Float(float value) {
  // JSON has no notation for infinity or NaN.
  Number(std::isfinite(value) ? value : 0.0f);
}
void JsonWriter::Double(double value) {
  Number(std::isfinite(value) ? value : 0.0);
}

void JsonWriter::Bool(bool value) {
  Separate();
  for (char c : std::string_view(value ? "true" : "false")) Put(c);
}

void JsonWriter::Null() {
  Separate();
  for (char c : std::string_view("null")) Put(c);
}
