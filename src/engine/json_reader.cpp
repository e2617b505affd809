/*
 * Reads JSON straight from its text, without building a tree. `JsonDocument` stores the text with
 * zeros behind it and, if asked, lets `Checker` look for the first fault. After that a `JsonValue`
 * only points to where a value begins, and questions are answered from there. Getting to the next
 * entry takes the end of the present one, so `_end` remembers it once a read or an inner walk has
 * found it. Values must not outlive the document.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <cstring>
#include <iterator>

#include "engine/json.h"

// ---- Checking a text

namespace {

constexpr std::size_t kDeepestNesting = 200;
// `IsQuoted` skips a quote and compares eight letters at once, so from the first zero it reads up
// to eight further; the string's own terminator is the last of them.
constexpr std::size_t kRoom = 8;  // zeros behind a text

bool IsSpace(char c) {
  return c == ' ' || c == '\n' || c == '\r' || c == '\t';
}
bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}
const char* SkipSpace(const char* at) {
  while (IsSpace(*at)) ++at;
  return at;
}

// Goes through a text that ends with a zero, and stops at the first fault.
class Checker {
 public:
  explicit Checker(const char* text) : _at(text) {}

  const char* Check() {  // null: the text is sound
    std::string open;    // the brackets around the present place
    // `needsValue` tells what must come next: a value, or else a comma or the closing bracket. In
    // `{"a":[1]}` the brackets `}` and `]` are pushed, 1 clears the flag, and the two closing ones
    // empty `open`, which ends the loop.
    for (bool needsValue = true; needsValue || !open.empty();) {
      _at = SkipSpace(_at);
      if (needsValue) {
        if (*_at == '{' || *_at == '[') {
          if (open.size() == kDeepestNesting) return "nested too deeply";
          open += *_at == '{' ? '}' : ']';
          _at = SkipSpace(_at + 1);
          // The bracket stays unread, and the next round closes it like any other. Only here may
          // it come in place of a value: in `[1,]` the comma demands one.
          if (*_at == open.back()) {
            needsValue = false;
            continue;
          }
          if (open.back() == '}' && !Name()) return "a name is missing";
        } else {
          if (!Scalar()) return "a value is missing";
          needsValue = false;
        }
      } else if (*_at == open.back()) {
        ++_at;
        open.pop_back();
      } else {
        if (*_at != ',') return "a comma or a closing bracket is missing";
        _at = SkipSpace(_at + 1);
        if (open.back() == '}' && !Name()) return "a name is missing";
        needsValue = true;
      }
    }
    _at = SkipSpace(_at);
    return *_at == '\0' ? nullptr : "something follows the end";
  }

  const char* At() const { return _at; }

 private:
  bool Name() {
    if (!String()) return false;
    _at = SkipSpace(_at);
    return *_at++ == ':';
  }

  bool Scalar() {
    switch (*_at) {
      case '"':
        return String();
      case 't':
        return Word("true");
      case 'f':
        return Word("false");
      case 'n':
        return Word("null");
      default:
        return Number();
    }
  }

  bool Word(std::string_view word) {
    for (char c : word) {
      if (*_at++ != c) return false;
    }
    return true;
  }

  bool Digits() {
    if (!IsDigit(*_at)) return false;
    while (IsDigit(*_at)) ++_at;
    return true;
  }
  bool Number() {
    if (*_at == '-') ++_at;
    if (!Digits()) return false;
    if (*_at == '.' && (++_at, !Digits())) return false;
    if (*_at != 'e' && *_at != 'E') return true;
    ++_at;
    if (*_at == '+' || *_at == '-') ++_at;
    return Digits();
  }

  bool String() {
    if (*_at != '"') return false;
    for (++_at; *_at != '"'; ++_at) {
      // This also catches the zero at the end, so an unclosed string can't run on.
      if (static_cast<unsigned char>(*_at) < 0x20) return false;
      if (*_at != '\\') continue;
      ++_at;
      if (*_at == 'u') {
        for (int i = 0; i < 4; ++i) {
          if (!std::isxdigit(static_cast<unsigned char>(*++_at))) return false;
        }
      } else if (!std::strchr("\"\\/bfnrt", *_at) || *_at == '\0') {
        // The zero needs its own test, as strchr finds the terminator of the list as well.
        return false;
      }
    }
    ++_at;
    return true;
  }

  const char* _at;
};

}  // namespace

JsonDocument::JsonDocument(std::string text, Check check) {
  const std::size_t size = text.size();
  text.append(kRoom, '\0');
  _text = std::make_unique<const std::string>(std::move(text));
  const char* start = _text->c_str();
  _start = static_cast<std::size_t>(SkipSpace(start) - start);
  if (check == Check::None) return;

  Checker checker(start);
  const char* fault = checker.Check();
  const auto end = static_cast<std::size_t>(checker.At() - start);
  // The checker takes the first zero for the end, and only the size shows whether more text stands
  // behind it.
  if (!fault && end != size) fault = "a zero stands in the text";
  if (!fault) return;
  _error =
      fmt::format("line {}: {}", 1 + std::count(start, start + std::min(end, size), '\n'), fault);
}

// ---- Reading values. In a text that was not checked, faults end what they stand in; nothing looks
// further than `kRoom` behind the end.

namespace {

// Behind the string whose opening quote is at `at`.
const char* StringEnd(const char* at) {
  for (++at; *at != '"' && *at != '\0'; ++at) {
    // The letter behind a backslash is skipped, so `\"` doesn't end the string. A zero isn't, or
    // the scan would leave the text.
    if (*at == '\\' && at[1] != '\0') ++at;
  }
  return *at == '"' ? at + 1 : at;
}

// Whether the name stands at `at`, in quotes and letter by letter.
bool IsQuoted(const char* at, std::string_view name) {
  ++at;
  for (; name.size() >= 8; name.remove_prefix(8), at += 8) {
    if (std::memcmp(at, name.data(), 8) != 0) return false;
  }
  for (char c : name) {
    if (*at++ != c) return false;
  }
  return *at == '"';
}

// Counts brackets instead of recursing, so nesting costs no stack: in `[1,{"a":2}]` the depth goes
// 1, 2, 1, 0. A string, number or word at depth 0 ends the loop after one round. Faced with a sign
// that begins nothing, it returns the place where it stands, which `operator++` takes for the end.
const char* ValueEnd(const char* at) {
  int depth = 0;
  do {
    if (*at == '"') {
      at = StringEnd(at);
    } else if (*at == '{' || *at == '[') {
      ++depth;
      ++at;
    } else if (*at == '}' || *at == ']') {
      --depth;
      ++at;
    } else if (depth > 0 && (*at == ',' || *at == ':' || IsSpace(*at))) {
      ++at;
    } else {  // a number or a word
      const char* start = at;
      while (IsDigit(*at) || (*at >= 'a' && *at <= 'z') || *at == '-' || *at == '+' || *at == '.' ||
             *at == 'E') {
        ++at;
      }
      if (at == start) return at;
    }
  } while (depth > 0);
  return at;
}

// Example: 0xe9 is split into 3 and 0x29 and becomes the bytes 0xc3 0xa9.
void AppendUtf8(std::string& text, std::uint32_t code) {
  if (code < 0x80) {
    text += static_cast<char>(code);
  } else if (code < 0x800) {
    text += static_cast<char>(0xc0 | code >> 6);
    text += static_cast<char>(0x80 | (code & 0x3f));
  } else if (code < 0x10000) {
    text += static_cast<char>(0xe0 | code >> 12);
    text += static_cast<char>(0x80 | (code >> 6 & 0x3f));
    text += static_cast<char>(0x80 | (code & 0x3f));
  } else {
    text += static_cast<char>(0xf0 | code >> 18);
    text += static_cast<char>(0x80 | (code >> 12 & 0x3f));
    text += static_cast<char>(0x80 | (code >> 6 & 0x3f));
    text += static_cast<char>(0x80 | (code & 0x3f));
  }
}

// The code of \uXXXX, whose X begin at `at`, which moves behind it. Characters outside of the first
// 65536 are written as two halves; a half alone becomes the replacement character.
std::uint32_t EscapedCode(const char*& at) {
  const auto half = [&] {
    std::uint32_t code = 0;
    std::from_chars(at, at + 4, code, 16);
    at += 4;
    return code;
  };
  const std::uint32_t high = half();
  if (high < 0xd800 || high > 0xdfff) return high;
  if (high < 0xdc00 && at[0] == '\\' && at[1] == 'u') {
    const char* next = at;
    at += 2;
    const std::uint32_t low = half();
    if (low >= 0xdc00 && low <= 0xdfff) return 0x10000 + ((high - 0xd800) << 10 | (low - 0xdc00));
    // The second escape is no matching half, so it is left to be read on its own.
    at = next;
  }
  return 0xfffd;
}

std::string Unquoted(const char* at, const char* end) {
  if (end - at < 2) return {};
  ++at, --end;
  if (!std::memchr(at, '\\', static_cast<std::size_t>(end - at))) return {at, end};
  std::string text;
  while (at < end) {
    if (*at != '\\') {
      text += *at++;
      continue;
    }
    const char escape = at[1];
    at += 2;
    constexpr std::string_view kEscapes = "bfnrt", kMeant = "\b\f\n\r\t";
    const auto known = kEscapes.find(escape);
    if (escape == 'u') {
      AppendUtf8(text, EscapedCode(at));
    } else {
      text += known == kEscapes.npos ? escape : kMeant[known];
    }
  }
  return text;
}

}  // namespace

// Changes `_end` although the value is const, so two threads must not read the same value at once.
// The value must exist.
const char* JsonValue::FindEnd() const {
  return _end = ValueEnd(_at);
}

std::int64_t JsonValue::Int(std::int64_t fallback) const {
  if (!IsNumber()) return fallback;
  const char* at = _at;
  const bool isNegative = *at == '-';
  if (isNegative) ++at;
  std::int64_t value = 0;
  const char* digits = at;
  // Up to eighteen digits always fit, as 10^18 is less than 2^63. Such a whole number needs
  // neither an overflow test nor a separate scan for its end.
  for (; IsDigit(*at) && at - digits < 18; ++at) value = value * 10 + (*at - '0');
  if (!IsDigit(*at) && *at != '.' && *at != 'e' && *at != 'E') {
    _end = at;
    return isNegative ? -value : value;
  }
  // Longer numbers and fractions come here. `1.5` parses as 1 but leaves `.5`, so it is read as a
  // double and cut to 1.
  const auto [end, error] = std::from_chars(_at, End(), value);
  if (error == std::errc() && end == End()) return value;
  const double real = Double();
  // A conversion out of range would be undefined.
  return std::abs(real) < 9.2e18 ? static_cast<std::int64_t>(real) : fallback;
}

double JsonValue::Double(double fallback) const {
  if (!IsNumber()) return fallback;
  double value = 0;
  const auto error = std::from_chars(_at, End(), value).ec;
  return error == std::errc() ? value : fallback;
}

bool JsonValue::Bool(bool fallback) const {
  return _at && *_at == 't' ? true : _at && *_at == 'f' ? false : fallback;
}

std::string JsonValue::String(std::string_view fallback) const {
  return IsString() ? Unquoted(_at, End()) : std::string(fallback);
}

std::string JsonValue::Key() const {
  return _key ? Unquoted(_key, StringEnd(_key)) : std::string();
}

bool JsonValue::IsNamed(std::string_view name) const {
  // Names are compared as they stand; the few that hold an escape need a closer look.
  if (!_key) return false;
  if (IsQuoted(_key, name)) return true;
  const char* end = StringEnd(_key);
  return std::memchr(_key, '\\', static_cast<std::size_t>(end - _key)) && Key() == name;
}

// ---- Going through entries

namespace {

// The next entry or the closing bracket, from the end of an entry.
const char* NextEntry(const char* at) {
  at = SkipSpace(at);
  return *at == ',' ? SkipSpace(at + 1) : at;
}

// The value that belongs to a name, from the end of the name.
const char* ValueOfName(const char* at) {
  at = SkipSpace(at);
  return *at == ':' ? SkipSpace(at + 1) : at;
}

}  // namespace

// What is neither an object nor an array gives an iterator equal to `end()`, so loops over it run
// zero times.
JsonValue::Iterator JsonValue::begin() const& {
  Iterator first;
  if (!IsObject() && !IsArray()) return first;
  first._parent = this;
  first.Enter(SkipSpace(_at + 1));
  return first;
}

JsonValue::Iterator JsonValue::end() const {
  return {};
}

void JsonValue::Iterator::Enter(const char* at) {
  if (*at == '}' || *at == ']' || *at == '\0') {
    // A completed walk knows where the parent ends. As a loop's reference is the iterator's own
    // entry, an inner walk over it leaves the end there for the outer `operator++`.
    _parent->_end = *at ? at + 1 : at;
    _value = {};
  } else if (*_parent->_at == '{') {
    _value = {at, ValueOfName(StringEnd(at))};
  } else {
    _value = {nullptr, at};
  }
}

JsonValue::Iterator& JsonValue::Iterator::operator++() {
  const char* end = _value.End();
  if (end > _value._at) {
    Enter(NextEntry(end));
  } else {  // something that is no value
    // Going on from here would give the same place for ever, for instance with `[1,?]`, so the
    // walk ends.
    _parent->_end = end;
    _value = {};
  }
  return *this;
}

// Starts at the first member each time and passes over whole values on the way; of equal names the
// first wins. For many look-ups in one object, `JsonMembers` is quicker.
JsonValue JsonValue::Member(std::string_view name) const {
  if (!IsObject()) return {};
  const auto found = std::find_if(begin(), end(),
                                  [name](const JsonValue& member) { return member.IsNamed(name); });
  return found == end() ? JsonValue() : *found;
}

std::size_t JsonValue::Size() const {
  return static_cast<std::size_t>(std::distance(begin(), end()));
}

JsonValue JsonValue::At(std::size_t index) const {
  for (const JsonValue& entry : *this) {
    if (index-- == 0) return entry;
  }
  return {};
}

// With something that is no object, `Find` looks here first and then goes on to `Member`. The
// length covers the quote and the eight letters that `IsQuoted` reads.
constexpr char kNothing[kRoom + 1] = "";

// Keeps a reference, and the destructor still writes to the object, so the object must outlive
// this.
JsonMembers::JsonMembers(const JsonValue& object)
    : _object(object), _next(object.IsObject() ? SkipSpace(object._at + 1) : kNothing) {}

// Moves on only now, since the caller may have read the last result meanwhile and so found its
// end. If `name` comes next, one comparison is enough; otherwise the object is searched from its
// start, and reading goes on behind the hit. After a miss the place stays.
const JsonValue& JsonMembers::Find(std::string_view name) {
  if (_found.Exists()) _next = NextEntry(_found.End());
  const bool isNext = IsQuoted(_next, name);
  return _found =
             isNext ? JsonValue(_next, ValueOfName(_next + name.size() + 2)) : _object.Member(name);
}

JsonMembers::~JsonMembers() {
  // Where the object ends is known when the last member has been found.
  if (_found.Exists()) _next = NextEntry(_found.End());
  // If the closing bracket hasn't been reached, the end stays unknown and is scanned for when
  // needed.
  if (_object.IsObject() && *_next == '}') _object._end = _next + 1;
}
