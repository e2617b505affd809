/*
 * Turns calls into compact JSON text, and reads JSON through views into a document parsed by
 * RapidJSON. On the writing side, values and names first go through `Separate`, and one flag,
 * `_needsComma`, carries over from call to call whether a comma is due. On the reading side,
 * `JsonDocument` parses once, `Root` hands out a `JsonValue` that only points to a node, and
 * look-ups give further ones. An empty pointer reads as nothing, so look-ups can be chained. No
 * value may outlive its document.
 */
#include "engine/json.h"

#include <fmt/format.h>
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>

#include <algorithm>
#include <charconv>
#include <cmath>

void JsonWriter::Separate() {
  // In `[1,2]` the opening bracket clears the flag, 1 goes in bare and sets it, and 2 then gets
  // its comma.
  if (_needsComma) _text += ',';
  _needsComma = true;
}

void JsonWriter::Open(char bracket) {
  Separate();
  _text += bracket;
  _needsComma = false;
}

// No comma goes before a closing bracket. The flag is set afterwards, even for an empty object,
// because the closed value is itself an entry that a sibling may follow.
void JsonWriter::Close(char bracket) {
  _text += bracket;
  _needsComma = true;
}

void JsonWriter::Key(std::string_view name) {
  Separate();
  Quoted(name);
  _text += ':';
  // The value belongs to this name, so its own `Separate` must not put a comma behind the colon.
  _needsComma = false;
}

void JsonWriter::String(std::string_view text) {
  Separate();
  Quoted(text);
}

void JsonWriter::Quoted(std::string_view text) {
  _text += '"';
  std::size_t plain = 0;  // start of the stretch that needs no escape
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char c = text[i];
    const char* escape = c == '"'    ? "\\\""
                         : c == '\\' ? "\\\\"
                         : c == '\n' ? "\\n"
                         : c == '\r' ? "\\r"
                         : c == '\t' ? "\\t"
                                     : nullptr;
    // Bytes from 0x80 on pass unchanged, so UTF-8 stays as it is. Without the cast they would be
    // negative where char is signed, and would count as control characters.
    if (!escape && static_cast<unsigned char>(c) >= 0x20) continue;
    _text.append(text.substr(plain, i - plain));
    if (escape) {
      _text += escape;
    } else {
      fmt::format_to(std::back_inserter(_text), "\\u{:04x}", static_cast<int>(c));
    }
    plain = i + 1;
  }
  _text.append(text.substr(plain));
  _text += '"';
}

namespace {

template <class T>
void AppendNumber(std::string& text, T value) {
  char buffer[32];
  const auto end = std::to_chars(buffer, buffer + sizeof buffer, value).ptr;
  text.append(buffer, end);
}

const rapidjson::Value* Node(const void* node) {
  return static_cast<const rapidjson::Value*>(node);
}

}  // namespace

void JsonWriter::Int(std::int64_t value) {
  Separate();
  AppendNumber(_text, value);
}

void JsonWriter::Float(float value) {
  Separate();
  // JSON has no infinity or NaN, so these are written as 0.
  AppendNumber(_text, std::isfinite(value) ? value : 0.0f);
}

void JsonWriter::Double(double value) {
  Separate();
  AppendNumber(_text, std::isfinite(value) ? value : 0.0);
}

void JsonWriter::Bool(bool value) {
  Separate();
  _text += value ? "true" : "false";
}

void JsonWriter::Null() {
  Separate();
  _text += "null";
}

bool JsonValue::IsObject() const {
  return _node && Node(_node)->IsObject();
}
bool JsonValue::IsArray() const {
  return _node && Node(_node)->IsArray();
}
bool JsonValue::IsString() const {
  return _node && Node(_node)->IsString();
}
bool JsonValue::IsNumber() const {
  return _node && Node(_node)->IsNumber();
}
bool JsonValue::IsNull() const {
  return _node && Node(_node)->IsNull();
}

std::int64_t JsonValue::Int(std::int64_t fallback) const {
  if (!IsNumber()) return fallback;
  // Whole numbers are read exactly; by way of a double, those above 2^53 could lose their last
  // digits.
  if (Node(_node)->IsInt64()) return Node(_node)->GetInt64();
  const double value = Node(_node)->GetDouble();
  // A conversion out of range would be undefined.
  return std::abs(value) < 9.2e18 ? static_cast<std::int64_t>(value) : fallback;
}

double JsonValue::Double(double fallback) const {
  return IsNumber() ? Node(_node)->GetDouble() : fallback;
}

bool JsonValue::Bool(bool fallback) const {
  return _node && Node(_node)->IsBool() ? Node(_node)->GetBool() : fallback;
}

std::string_view JsonValue::String(std::string_view fallback) const {
  return IsString() ? std::string_view(Node(_node)->GetString(), Node(_node)->GetStringLength())
                    : fallback;
}

std::size_t JsonValue::Size() const {
  return IsArray() ? Node(_node)->Size() : IsObject() ? Node(_node)->MemberCount() : 0;
}

JsonValue JsonValue::At(std::size_t index) const {
  if (index >= Size()) return {};
  if (IsArray()) return JsonValue(&(*Node(_node))[static_cast<rapidjson::SizeType>(index)]);
  return JsonValue(&(Node(_node)->MemberBegin() + static_cast<std::ptrdiff_t>(index))->value);
}

std::string_view JsonValue::KeyAt(std::size_t index) const {
  if (!IsObject() || index >= Size()) return {};
  const auto& key = (Node(_node)->MemberBegin() + static_cast<std::ptrdiff_t>(index))->name;
  return {key.GetString(), key.GetStringLength()};
}

// The hint makes reading in stored order cheap: the search begins behind the last hit and wraps
// round. With three members and a hint of 3, it looks at 0, 1, 2. When nothing is found, the hint
// stays.
JsonValue JsonValue::Member(std::string_view name, std::size_t* hint) const {
  if (!IsObject()) return {};
  const std::size_t count = Size(), start = hint ? *hint : 0;
  for (std::size_t i = 0; i < count; ++i) {
    const std::size_t at = (start + i) % count;
    if (KeyAt(at) != name) continue;
    if (hint) *hint = at + 1;
    return At(at);
  }
  return {};
}

// Kept on the heap, so that moving a `JsonDocument` leaves the text and the nodes where the values
// point.
struct JsonDocument::Impl {
  std::string text;  // the document's strings lie in it
  rapidjson::Document document;
};

JsonDocument::JsonDocument(std::string text) : _impl(new Impl{std::move(text), {}}) {
  // Parsing in place changes the text, so the line of an error is counted in a copy.
  const std::string original = _impl->text;
  // Iterative, so that no nesting depth can exhaust the stack.
  constexpr unsigned kFlags = rapidjson::kParseInsituFlag | rapidjson::kParseIterativeFlag |
                              rapidjson::kParseFullPrecisionFlag;
  _impl->document.ParseInsitu<kFlags>(_impl->text.data());
  if (!_impl->document.HasParseError()) return;
  const std::size_t offset = std::min(_impl->document.GetErrorOffset(), original.size());
  const auto line = 1 + std::count(original.data(), original.data() + offset, '\n');
  _error = fmt::format("line {}: {}", line,
                       rapidjson::GetParseError_En(_impl->document.GetParseError()));
}

JsonDocument::~JsonDocument() = default;
JsonDocument::JsonDocument(JsonDocument&&) noexcept = default;

JsonValue JsonDocument::Root() const {
  return Ok() ? JsonValue(&_impl->document) : JsonValue();
}
