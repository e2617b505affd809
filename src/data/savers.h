#pragma once

#include <optional>
#include <string>

#include "engine/files/fields.h"

// Save a record in a file of its own, for tools. `Load` reads the fields of the caller's type
// and ignores others. It returns nullopt if there is no file, or if it can't be read, which is
// logged.

bool SaveBinary(const void* record, const FieldOps& type, const std::string& fileName);
bool LoadBinary(void* record, const FieldOps& type, const std::string& fileName);
bool SaveXml(const void* record, const FieldOps& type, const std::string& fileName);
bool LoadXml(void* record, const FieldOps& type, const std::string& fileName);

template <class ObjectType, auto save, auto load>
struct RecordSaver {
  static bool Save(const ObjectType& record, const std::string& fileName) {
    return save(&record, FieldOpsOf<ObjectType>(), fileName);
  }
  static std::optional<ObjectType> Load(const std::string& fileName) {
    ObjectType record{};
    if (!load(&record, FieldOpsOf<ObjectType>(), fileName)) return {};
    return record;
  }
};
template <class ObjectType>  // in the format of a player's save
using BinarySaver = RecordSaver<ObjectType, SaveBinary, LoadBinary>;
template <class ObjectType>  // an element for each field
using XMLSaver = RecordSaver<ObjectType, SaveXml, LoadXml>;
