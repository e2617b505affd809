/*
 * Turns the text of attributes and data files into plain values and back, and writes a record's
 * fields as a JSON object. The parsers trim blanks, demand that the whole text fits and assign
 * only on success, so a failed one leaves the old value. Lists are cut into views of the caller's
 * text, which must outlive them.
 */
#include "engine/files/fields.h"

#include <fmt/format.h>

#include <charconv>

#include "engine/basics/log.h"

namespace {

class JsonFieldWriter final : public FieldVisitor {
 public:
  explicit JsonFieldWriter(JsonWriter& json) : _json(json) {}

 private:
  void Field(std::string_view name, void* value, const FieldOps& ops) override {
    // Handles to objects have no JSON form, so they are left out, key included.
    if (!ops.writeJson) return;
    _json.Key(name);
    ops.writeJson(value, _json);
  }

  JsonWriter& _json;
};

std::string_view Trimmed(std::string_view text) {
  const auto start = text.find_first_not_of(" \t\r\n");
  if (start == std::string_view::npos) return {};
  return text.substr(start, text.find_last_not_of(" \t\r\n") - start + 1);
}

template <class T>
bool ParseNumber(std::string_view text, T& value) {
  text = Trimmed(text);
  // `from_chars` accepts a minus sign but no plus.
  if (text.starts_with('+')) text.remove_prefix(1);
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // Refuses leftovers: "12px" stops at the 'p', and "1.5" read as a whole number stops at the
  // point.
  if (error != std::errc() || end != text.data() + text.size()) return false;
  value = number;
  return true;
}

}  // namespace

void WriteFields(JsonWriter& json, void* record, void (*visit)(void*, FieldVisitor&)) {
  json.BeginObject();
  JsonFieldWriter writer(json);
  visit(record, writer);
  json.EndObject();
}

// Null for an unknown name; enumerations then try the text as a number.
const EnumName* FindEnumName(std::span<const EnumName> names, std::string_view name) {
  for (const EnumName& entry : names) {
    if (entry.name == name) return &entry;
  }
  return nullptr;
}

void ReportUnknownName(std::string_view name) {
  LogError("a data file names \"{}\", which the program doesn't know", name);
}

bool ParseField(std::string_view text, bool& value) {
  text = Trimmed(text);
  if (text != "true" && text != "false") return false;
  value = text == "true";
  return true;
}

bool ParseField(std::string_view text, std::int64_t& value) {
  return ParseNumber(text, value);
}
bool ParseField(std::string_view text, double& value) {
  return ParseNumber(text, value);
}

bool ParseField(std::string_view text, Vec2& value) {
  text = Trimmed(text);
  const auto gap = text.find(' ');
  float x = 0, y = 0;
  if (gap == std::string_view::npos || !ParseNumber(text.substr(0, gap), x) ||
      !ParseNumber(text.substr(gap), y)) {
    return false;
  }
  value = {x, y};
  return true;
}

bool ParseField(std::string_view text, Color& value) {
  text = Trimmed(text);
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
  std::uint32_t rgba = 0;
  const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), rgba, 16);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  // Without an alpha part the colour is opaque: "#ffcc00" becomes 0xffcc00ff.
  if (text.size() == 7) rgba = rgba << 8 | 0xff;
  const auto part = [rgba](int shift) { return static_cast<float>(rgba >> shift & 0xff) / 255; };
  value = {part(24), part(16), part(8), part(0)};
  return true;
}

std::string FormatField(Vec2 value) {
  return fmt::format("{} {}", value.x, value.y);
}

std::string FormatField(Color value) {
  const auto part = [](float share) {
    // Clamped first, since a part must fit two hex digits. 0.5 gives 127.5, rounded to 128, so
    // "80"; reading that returns 128 / 255, not exactly 0.5.
    return static_cast<int>(std::lround(std::clamp(share, 0.0f, 1.0f) * 255));
  };
  return fmt::format("#{:02x}{:02x}{:02x}{:02x}", part(value.r), part(value.g), part(value.b),
                     part(value.a));
}

std::vector<std::string_view> SplitList(std::string_view text) {
  std::vector<std::string_view> parts;
  // Stops when only blanks remain, so "a, b," has two parts. A gap before a comma counts: "a,,b"
  // has three, the middle one empty.
  while (!Trimmed(text).empty()) {
    const auto comma = text.find(',');
    parts.push_back(Trimmed(text.substr(0, comma)));
    text = comma == std::string_view::npos ? std::string_view() : text.substr(comma + 1);
  }
  return parts;
}
