#pragma once

#include <optional>
#include <string>

#include "engine/files/fields.h"

// Keep one record in a file of its own, for tools. `Load` fills the type that the caller names,
// through its field list; whatever else stands in the file is left alone. It gives nothing when
// there is no file, and says why when there is one that can't be read.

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
template <class ObjectType>  // in the form of a player's save
using BinarySaver = RecordSaver<ObjectType, SaveBinary, LoadBinary>;
template <class ObjectType>  // an element for each field
using XMLSaver = RecordSaver<ObjectType, SaveXml, LoadXml>;
