#pragma once

#include <string>

#include "engine/files/fields.h"

// Reads a record that somebody has written by hand. Gives, for people, what of it the record has no
// use for: "" when all is well. That is left as it was.
std::string ReadChecked(const JsonValue& json, void* record, void (*visit)(void*, FieldVisitor&));

template <HasFields Record>
std::string ReadChecked(const JsonValue& json, Record& record) {
  return ReadChecked(json, &record, &VisitFields<Record>);
}
