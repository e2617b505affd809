#include <fmt/format.h>
#include <simdjson.h>

#include <algorithm>
#include <cmath>
#include <optional>
#include <stdexcept>
#include <utility>

#include "engine/basics/utf8.h"
#include "engine/files/fields.h"
#include "engine/files/json.h"

namespace ondemand = simdjson::ondemand;
using simdjson::SUCCESS;

// ---- Values

namespace {

// The parser must not be used after a fault in the text.
void StopAtFault(simdjson::error_code error) {
  if (error == SUCCESS || error == simdjson::INCORRECT_TYPE || error == simdjson::NO_SUCH_FIELD)
    return;
  throw std::runtime_error(simdjson::error_message(error));
}

// No list in the game is nearly as long, and the keys of a forged one could take minutes to sort.
simdjson::error_code FaultOfLength(int length) {
  constexpr int kLongest = 30'000;
  return length > kLongest ? simdjson::CAPACITY : SUCCESS;
}

// Returns nullopt if the value is of another kind.
template <class T>
std::optional<T> As(void* parsed) {
  if (!parsed) return {};
  T value;
  const auto error = static_cast<ondemand::value*>(parsed)->get(value);
  constexpr bool kIsOpened = std::same_as<T, ondemand::array> || std::same_as<T, ondemand::object>;
  if (kIsOpened) StopAtFault(error);
  return error == SUCCESS ? std::optional(value) : std::nullopt;
}

bool IsOf(void* parsed, ondemand::json_type type) {
  return parsed && static_cast<ondemand::value*>(parsed)->type().value_unsafe() == type;
}

}  // namespace

bool JsonValue::IsArray() const {
  return IsOf(_parsed, ondemand::json_type::array);
}
bool JsonValue::IsObject() const {
  return IsOf(_parsed, ondemand::json_type::object);
}
bool JsonValue::IsString() const {
  return IsOf(_parsed, ondemand::json_type::string);
}

std::int64_t JsonValue::Int(std::int64_t fallback) const {
  std::int64_t whole = 0;
  if (_parsed && static_cast<ondemand::value*>(_parsed)->get(whole) == SUCCESS) return whole;
  const auto real = As<double>(_parsed);
  // A conversion out of range would be undefined.
  return real && std::abs(*real) < 9.2e18 ? static_cast<std::int64_t>(*real) : fallback;
}
double JsonValue::Double(double fallback) const {
  return As<double>(_parsed).value_or(fallback);
}
bool JsonValue::Bool(bool fallback) const {
  return As<bool>(_parsed).value_or(fallback);
}

// Each value is read only once: the parser has room for one copy of a string, and can't go back to
// the start of an array or object.
std::string JsonValue::String(std::string_view fallback) const {
  if (!IsString()) return std::string(fallback);
  return std::string(As<std::string_view>(std::exchange(_parsed, nullptr)).value_or(fallback));
}

void JsonValue::Go(void (*visit)(void*, const JsonValue&), void* context) const {
  void* parsed = std::exchange(_parsed, nullptr);
  int length = 0;
  if (auto entries = As<ondemand::array>(parsed)) {
    for (auto entry : *entries) {
      StopAtFault(FaultOfLength(++length));
      StopAtFault(entry.error());
      visit(context, JsonValue(&entry.value_unsafe()));
    }
  } else if (auto members = As<ondemand::object>(parsed)) {
    for (auto member : *members) {
      StopAtFault(FaultOfLength(++length));
      std::string_view name;
      StopAtFault(member.unescaped_key().get(name));
      visit(context, JsonValue(&member.value_unsafe().value(), name));
    }
  }
}

// ---- Records

class JsonFieldReader final : public FieldVisitor {
 public:
  explicit JsonFieldReader(const JsonValue& json)
      : _members(As<ondemand::object>(std::exchange(json._parsed, nullptr))) {}

 private:
  // Fields are mostly in the order in which they are requested, so a search continues after the
  // previous one before it restarts from the beginning.
  void Field(std::string_view name, void* value, const FieldOps& ops) override {
    if (!_members || !ops.readJson) return;
    auto member = _members->find_field(name);
    if (member.error() == SUCCESS) return Put(member.value_unsafe(), value, ops);
    StopAtFault(member.error());
    StopAtFault(_members->reset().error());
    auto earlier = _members->find_field(name);
    StopAtFault(earlier.error());
    if (earlier.error() == SUCCESS) Put(earlier.value_unsafe(), value, ops);
  }

  // Most fields are whole numbers: reading them directly saves a third of a save's loading time.
  static void Put(ondemand::value member, void* value, const FieldOps& ops) {
    std::int64_t whole = 0;
    if (ops.setInt && member.get(whole) == SUCCESS) {
      ops.setInt(value, whole);
    } else {
      ondemand::value handedOut = member;  // so that `member` can stay in registers
      ops.readJson(value, JsonValue(&handedOut));
    }
  }

  std::optional<ondemand::object> _members;
};

void ReadFields(const JsonValue& json, void* record, void (*visit)(void*, FieldVisitor&)) {
  JsonFieldReader reader(json);
  visit(record, reader);
}

// ---- Documents

namespace {

constexpr int kDeepestNesting = 200;

// Checks a value and everything in it.
simdjson::error_code FaultIn(ondemand::value value, int depth = 0) {
  if (depth == kDeepestNesting) return simdjson::DEPTH_ERROR;
  simdjson::error_code fault = SUCCESS;
  int length = 0;
  switch (value.type().value_unsafe()) {
    case ondemand::json_type::array:
      for (auto entry : value.get_array()) {
        fault = entry.error() ? entry.error() : FaultIn(entry.value_unsafe(), depth + 1);
        if (!fault) fault = FaultOfLength(++length);
        if (fault) return fault;
      }
      return SUCCESS;
    case ondemand::json_type::object:
      for (auto member : value.get_object()) {
        fault = member.unescaped_key().error();
        if (!fault) fault = FaultIn(member.value_unsafe().value(), depth + 1);
        if (!fault) fault = FaultOfLength(++length);
        if (fault) return fault;
      }
      return SUCCESS;
    case ondemand::json_type::string:
      return value.get_string().error();
    case ondemand::json_type::number:
      return value.get_double().error();
    case ondemand::json_type::boolean:
      return value.get_bool().error();
    default:
      return value.is_null().error();
  }
}

// Where a string begins that doesn't end on its line: the parser finds such faults before it knows
// their position.
std::size_t OpenStringIn(std::string_view text) {
  std::size_t start = 0;
  bool isInside = false;
  for (std::size_t at = 0; at < text.size(); ++at) {
    if (text[at] == '"') {
      isInside = !isInside;
      start = at;
    } else if (isInside && text[at] == '\\') {
      ++at;
    } else if (isInside && text[at] == '\n') {
      break;
    }
  }
  return start;
}

// A name may have been cut inside a character, which must not cost the rest of a save.
void ReplaceBrokenLetters(std::string& text) {
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t start = at;
    NextLetter(text, at);
    if (!simdjson::validate_utf8(&text[start], at - start)) {
      std::fill(&text[start], text.data() + at, '?');
    }
  }
}

}  // namespace

struct JsonDocument::Parsed {
  std::string text;  // padded, as the parser reads ahead
  std::size_t length = 0;
  ondemand::parser parser;
  ondemand::document document;
  ondemand::value root;
  JsonValue handedOut;

  explicit Parsed(std::string&& newText) : text(std::move(newText)) {
    if (text.starts_with("\xef\xbb\xbf")) text.erase(0, 3);  // some editors add a byte order mark
    length = text.size();
    text.append(simdjson::SIMDJSON_PADDING, '\0');
  }

  simdjson::error_code Parse() {
    return parser.iterate(text.data(), length, text.size()).get(document);
  }
  // Only this detects a text that breaks off.
  simdjson::error_code Open() {
    const bool isArray = document.type().value_unsafe() == ondemand::json_type::array;
    return isArray ? document.get_array().error() : document.get_object().error();
  }
  bool Restart() {
    document.rewind();
    return document.get_value().get(root) == SUCCESS;
  }
  simdjson::error_code GoThrough() {
    if (const auto fault = Restart() ? FaultIn(root) : simdjson::TAPE_ERROR) return fault;
    return document.current_location().error() ? SUCCESS : simdjson::TRAILING_CONTENT;
  }
  std::size_t Place() {
    const char* place = nullptr;
    return document.current_location().get(place) ? length
                                                  : static_cast<std::size_t>(place - text.data());
  }
};

JsonDocument::JsonDocument(std::string text, Check check)
    : _parsed(std::make_unique<Parsed>(std::move(text))) {
  const auto complain = [this](simdjson::error_code fault, std::size_t place) {
    const auto start = _parsed->text.begin();
    const auto line = 1 + std::count(start, start + static_cast<std::ptrdiff_t>(place), '\n');
    _error = fmt::format("line {}: {}", line, simdjson::error_message(fault));
  };
  auto fault = _parsed->Parse();
  if (fault == simdjson::UTF8_ERROR) {
    ReplaceBrokenLetters(_parsed->text);
    fault = _parsed->Parse();
  }
  if (fault) {
    complain(fault, OpenStringIn(_parsed->text));
  } else if ((fault = _parsed->Open())) {
    complain(fault, _parsed->length);
  } else if (check == Check::All && (fault = _parsed->GoThrough())) {
    complain(fault, _parsed->Place());
  }
}
JsonDocument::~JsonDocument() = default;

const JsonValue& JsonDocument::Root() const {
  _parsed->handedOut._parsed = Ok() && _parsed->Restart() ? &_parsed->root : nullptr;
  return _parsed->handedOut;
}
