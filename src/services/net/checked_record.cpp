#include "services/net/checked_record.h"

#include <fmt/format.h>

#include <cmath>
#include <limits>

namespace {

struct FieldNamed final : FieldVisitor {
  std::string_view name;
  void* value = nullptr;
  const FieldOps* ops = nullptr;

  void Field(std::string_view candidate, void* found, const FieldOps& foundOps) override {
    if (candidate != name) return;
    value = found;
    ops = &foundOps;
  }
};

bool Fits(const JsonValue& json, const FieldOps& ops) {
  if (ops.entry) return json.IsArray();
  if (&ops == &FieldOpsOf<std::string>()) return json.IsString();
  if (&ops == &FieldOpsOf<bool>()) return json.Bool(true) == json.Bool(false);
  const double number = json.Double(NAN);
  if (&ops == &FieldOpsOf<int>()) return std::abs(number) <= std::numeric_limits<int>::max();
  return !std::isnan(number);
}

}  // namespace

std::string ReadChecked(const JsonValue& json, void* record, void (*visit)(void*, FieldVisitor&)) {
  if (!json.IsObject()) return "it must be one object in { }";
  std::string faults;
  json.ForEach([&](const JsonValue& member) {
    FieldNamed field;
    field.name = member.Key();
    visit(record, field);
    if (field.value && Fits(member, *field.ops)) return field.ops->readJson(field.value, member);
    faults += fmt::format("{}{} \"{}\"", faults.empty() ? "" : ", ",
                          field.value ? "wrong type of" : "unknown", member.Key());
  });
  return faults;
}
