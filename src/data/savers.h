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

template <class ObjectType>
struct BinarySaver {  // in the form of a player's save
  static bool Save(const ObjectType& record, const std::string& fileName) {
    return SaveBinary(&record, FieldOpsOf<ObjectType>(), fileName);
  }
  static std::optional<ObjectType> Load(const std::string& fileName) {
    ObjectType record{};
    if (!LoadBinary(&record, FieldOpsOf<ObjectType>(), fileName)) return {};
    return record;
  }
};

template <class ObjectType>
struct XMLSaver {  // an element for each field
  static bool Save(const ObjectType& record, const std::string& fileName) {
    return SaveXml(&record, FieldOpsOf<ObjectType>(), fileName);
  }
  static std::optional<ObjectType> Load(const std::string& fileName) {
    ObjectType record{};
    if (!LoadXml(&record, FieldOpsOf<ObjectType>(), fileName)) return {};
    return record;
  }
};
