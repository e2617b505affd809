#include "services/net/json_values.h"

#include <cmath>

#include "engine/basics/log.h"
#include "engine/files/json.h"
#include "engine/machine/http.h"
#include "engine/machine/user_files.h"

namespace {

constexpr int kDeepest = 4;  // a list of records needs two levels

void Copy(const JsonValue& value, JsonWriter& json, int depth) {
  if (value.IsString()) return json.String(value.String());
  if (value.IsObject() || value.IsArray()) {
    if (depth == kDeepest) return json.Null();
    const bool isObject = value.IsObject();
    isObject ? json.BeginObject() : json.BeginArray();
    value.ForEach([&](const JsonValue& member) {
      if (isObject) json.Key(member.Key());
      Copy(member, json, depth + 1);
    });
    return isObject ? json.EndObject() : json.EndArray();
  }
  // Reading a value as the wrong type returns the fallback.
  if (const double number = value.Double(NAN); !std::isnan(number)) {
    return number == static_cast<double>(value.Int()) ? json.Int(value.Int()) : json.Double(number);
  }
  value.Bool(true) == value.Bool(false) ? json.Bool(value.Bool()) : json.Null();
}

}  // namespace

JsonValues::JsonValues(std::string_view name, std::string address)
    : _address(std::move(address)),
      _file(fmt::format("{}{}.json", name, _address.empty() ? "" : ".fetched")) {
  if (const auto text = ReadUserFile(_file)) Take(*text);
}

std::optional<StringMap> JsonValues::Parse(const std::string& text) {
  const JsonDocument document(text);
  if (!document.Ok() || !document.Root().IsObject()) return std::nullopt;
  StringMap values;
  document.Root().ForEach([&values](const JsonValue& member) {
    std::string& value = values[std::string(member.Key())];
    if (member.IsString()) {
      value = member.String();
    } else {
      JsonWriter json;
      Copy(member, json, 0);
      value = json.Take();
    }
  });
  return values;
}

bool JsonValues::Take(const std::string& text) {
  auto values = Parse(text);
  if (values) {
    _values = std::move(*values);
    return true;
  }
  const JsonDocument json(text);
  LogWarning("{} can't be read: {}", _address.empty() ? _file : _address,
             json.Ok() ? "it must be one object in { }" : json.Error());
  return false;
}

void JsonValues::Fetch(std::function<void(Origin)> done) {
  const Origin held = _values.empty() ? Origin::Default : Origin::Cached;
  if (_address.empty()) return InALaterFrame([done, held] { done(held); });
  Http().Get(_address, [self = Ref<JsonValues>(this), done, held](const HttpAnswer& answer) {
    if (!self) return;
    if (!answer.Ok()) {
      LogWarning("{} was not fetched: {} (status {})", self->_address, answer.error, answer.status);
    }
    if (!answer.Ok() || !self->Take(answer.body)) return done(held);
    WriteUserFile(self->_file, answer.body);
    done(Origin::Remote);
  });
}
