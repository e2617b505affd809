#pragma once

#include <string>

#include "engine/files/fields.h"

// Reads a handwritten record. Returns a readable list of the members that it can't use, or "" if
// there are none. Their fields keep their values.
std::string ReadChecked(const JsonValue& json, void* record, void (*visit)(void*, FieldVisitor&));

template <HasFields Record>
std::string ReadChecked(const JsonValue& json, Record& record) {
  return ReadChecked(json, &record, &VisitFields<Record>);
}
