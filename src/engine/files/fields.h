/*
 * Lets code handle a record's fields without knowing their types. A record's `Fields` hands each
 * field to a visitor, which receives its name, its address and a `FieldOps` table of functions for
 * its type. `MakeOps` builds that table at compile time from what `FieldType` offers for the type,
 * and leaves null what it lacks. Visitors must therefore check an operation before using it. To
 * support a new kind of value, specialise `FieldType`; the visitors stay as they are.
 */
#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/basics/math.h"
#include "engine/basics/ref.h"
#include "engine/files/json.h"

// A type lists its fields once:
//
//   void Fields(FieldVisitor& field) {
//     field("Name", Name);
//     field("Volume", Volume);
//   }
//
// and that one list reads it from a template or a data file, writes it, and copies it.

class FieldVisitor;
class Object;

// The operations on values of one type. Null if the type doesn't support one.
struct FieldOps {
  // Plain assignment, so a copied `std::shared_ptr` field shares its record with the original.
  void (*copy)(void* to, const void* from) = nullptr;
  bool (*readText)(void* value, std::string_view text) = nullptr;  // an attribute of a template
  void (*readJson)(void* value, const JsonValue& json) = nullptr;  // ignores wrong kinds
  void (*setInt)(void* value, std::int64_t number) = nullptr;      // shortcut for whole numbers
  void (*writeJson)(const void* value, JsonWriter& json) = nullptr;
  void (*visit)(void* record, FieldVisitor& visitor) = nullptr;  // a record's own fields
  std::size_t (*size)(const void* list) = nullptr;               // lists only, like the next two
  void (*resize)(void* list, std::size_t count) = nullptr;
  void* (*at)(void* list, std::size_t index) = nullptr;
  // Lists can nest: for a vector of vectors of int, this table's own `entry` leads to int.
  const FieldOps* entry = nullptr;  // the operations on a list's entries
  // For handles to a scene object or component: return and set the object they point to.
  Object* (*referredObject)(const void* ref) = nullptr;
  void (*referTo)(void* ref, Object* object) = nullptr;
};

// Declared early for `FieldVisitor`; the definition at the end needs the `FieldType` forms in
// between.
template <class T>
const FieldOps& FieldOpsOf();

class FieldVisitor {
 public:
  // Here the type is erased. The address and the table must stay together, since the table's
  // functions cast the address back unchecked.
  template <class T>
  void operator()(std::string_view name, T& value) {
    Field(name, &value, FieldOpsOf<T>());
  }

 protected:
  // Protected and not virtual: a visitor can't be deleted through this base.
  ~FieldVisitor() = default;
  virtual void Field(std::string_view name, void* value, const FieldOps& ops) = 0;
};

template <class T>
concept HasFields = requires(T& record, FieldVisitor& visitor) {
  record.Fields(visitor);
};

// The record comes as an address with a matching `visit`, so this code needn't be compiled again
// for each type.
void ReadFields(const JsonValue& json, void* record, void (*visit)(void*, FieldVisitor&));
void WriteFields(JsonWriter& json, void* record, void (*visit)(void*, FieldVisitor&));

// `record` must point to a T; nothing checks the cast.
template <HasFields T>
void VisitFields(void* record, FieldVisitor& visitor) {
  static_cast<T*>(record)->Fields(visitor);
}

template <HasFields T>
void FromJson(const JsonValue& json, T& record) {
  ReadFields(json, &record, &VisitFields<T>);
}
template <HasFields T>
void ToJson(JsonWriter& json, const T& record) {
  // `Fields` isn't const because reading uses it too. The writer passes the values on as const, so
  // the record doesn't change.
  WriteFields(json, const_cast<T*>(&record), &VisitFields<T>);
}
template <HasFields T>
std::string ToJsonText(const T& record, std::size_t expectedLength = 0) {
  JsonWriter json(expectedLength);
  ToJson(json, record);
  return json.Take();
}

// The names of an enumeration's values in content files. A type gets them from a function beside
// it: `std::span<const EnumName> NamesOf(Ease)`. Save records store the number.
struct EnumName {
  std::string_view name;
  int value;
};
const EnumName* FindEnumName(std::span<const EnumName> names, std::string_view name);
void ReportUnknownName(std::string_view name);
// `NamesOf` is found through the enumeration's namespace, so it must be declared there.
template <class T>
concept HasEnumNames = std::is_enum_v<T> && requires(T value) {
  NamesOf(value);
};

// How a plain value is read and written. A type that needs its own form specialises this.
template <class T>
struct FieldType;

bool ParseField(std::string_view text, bool& value);
bool ParseField(std::string_view text, std::int64_t& value);
bool ParseField(std::string_view text, double& value);
bool ParseField(std::string_view text, Vec2& value);   // "12 -4"
bool ParseField(std::string_view text, Color& value);  // "#ffcc00" or "#ffcc0080"
std::string FormatField(Vec2 value);
std::string FormatField(Color value);

template <>
struct FieldType<bool> {
  static bool FromText(bool& value, std::string_view text) { return ParseField(text, value); }
  // The current value is the fallback, so JSON of another kind leaves the field alone. Numbers
  // below do the same.
  static void FromJson(bool& value, const JsonValue& json) { value = json.Bool(value); }
  static void ToJson(bool value, JsonWriter& json) { json.Bool(value); }
};

template <std::integral T>
struct FieldType<T> {
  static bool FromText(T& value, std::string_view text) {
    std::int64_t number = 0;
    // A number that doesn't fit is refused, not cut: 300 for an 8-bit field returns false and
    // keeps the old value.
    if (!ParseField(text, number) || !std::in_range<T>(number)) return false;
    value = static_cast<T>(number);
    return true;
  }
  // Also out of range, the old value stays, but the caller isn't told.
  static void FromInt(T& value, std::int64_t number) {
    if (std::in_range<T>(number)) value = static_cast<T>(number);
  }
  static void FromJson(T& value, const JsonValue& json) {
    FromInt(value, json.Int(static_cast<std::int64_t>(value)));
  }
  static void ToJson(T value, JsonWriter& json) { json.Int(static_cast<std::int64_t>(value)); }
};

template <std::floating_point T>
struct FieldType<T> {
  static bool FromText(T& value, std::string_view text) {
    double number = 0;
    if (!ParseField(text, number)) return false;
    value = static_cast<T>(number);
    return true;
  }
  static void FromJson(T& value, const JsonValue& json) {
    value = static_cast<T>(json.Double(static_cast<double>(value)));
  }
  static void ToJson(T value, JsonWriter& json) {
    // Widened to double, 0.1f would be 0.10000000149011612.
    if constexpr (std::same_as<T, float>) {
      json.Float(value);
    } else {
      json.Double(value);
    }
  }
};

template <>
struct FieldType<std::string> {
  static bool FromText(std::string& value, std::string_view text) {
    // Taken as it is, blanks included, so this can't fail.
    value = text;
    return true;
  }
  static void FromJson(std::string& value, const JsonValue& json) { value = json.String(value); }
  static void ToJson(const std::string& value, JsonWriter& json) { json.String(value); }
};

template <class T>
requires std::same_as<T, Vec2> || std::same_as<T, Color>
struct FieldType<T> {
  static bool FromText(T& value, std::string_view text) { return ParseField(text, value); }
  // Another kind of JSON gives an empty string, which doesn't parse, so the value stays.
  static void FromJson(T& value, const JsonValue& json) { ParseField(json.String(), value); }
  static void ToJson(const T& value, JsonWriter& json) { json.String(FormatField(value)); }
};

template <class T>
requires std::is_enum_v<T>
struct FieldType<T> {
  static bool FromText(T& value, std::string_view text) {
    if constexpr (HasEnumNames<T>) {
      // `value` only selects the overload of `NamesOf`; its content doesn't matter. Names go
      // first, then the text is tried as a number, which is the only form for an enumeration
      // without names.
      if (const EnumName* found = FindEnumName(NamesOf(value), text)) {
        value = static_cast<T>(found->value);
        return true;
      }
    }
    std::int64_t number = 0;
    if (!ParseField(text, number)) return false;
    value = static_cast<T>(number);
    return true;
  }
  static void FromInt(T& value, std::int64_t number) { value = static_cast<T>(number); }
  static void FromJson(T& value, const JsonValue& json) {
    if (json.IsString()) {
      const std::string name = json.String();
      // An unknown name is logged and the old value stays, so loading goes on.
      if (!FromText(value, name)) ReportUnknownName(name);
    } else {
      FromInt(value, json.Int(static_cast<std::int64_t>(value)));
    }
  }
  // Renaming a value does no harm to stored records, but renumbering changes what they mean.
  static void ToJson(T value, JsonWriter& json) { json.Int(static_cast<std::int64_t>(value)); }
};

// A list in an attribute is separated by commas.
std::vector<std::string_view> SplitList(std::string_view text);

template <class T>
struct FieldType<std::vector<T>> {
  // Replaces the list. At the first bad part it stops and keeps the entries before it: "1,2,x" for
  // whole numbers returns false and leaves 1 and 2.
  static bool FromText(std::vector<T>& value, std::string_view text) {
    value.clear();
    for (std::string_view part : SplitList(text)) {
      T entry{};
      const FieldOps& ops = FieldOpsOf<T>();
      if (!ops.readText || !ops.readText(&entry, part)) return false;
      value.push_back(std::move(entry));
    }
    return true;
  }
  static void FromJson(std::vector<T>& value, const JsonValue& json) {
    // Anything but an array leaves the list untouched; an empty array clears it.
    if (!json.IsArray()) return;
    value.clear();
    json.ForEach([&value](const JsonValue& item) {
      // Starts from a default, so an entry of the wrong kind keeps its place: [1, "a", 3] read as
      // whole numbers gives 1, 0, 3.
      T entry{};
      FieldOpsOf<T>().readJson(&entry, item);
      value.push_back(std::move(entry));
    });
  }
  static void ToJson(const std::vector<T>& value, JsonWriter& json) {
    json.BeginArray();
    for (const T& entry : value) FieldOpsOf<T>().writeJson(&entry, json);
    json.EndArray();
  }
};

// Without `FromText`, a record gets no `readText` and can't be written as an attribute. The `::`
// is needed because the members hide the global functions of the same name.
template <HasFields T>
struct FieldType<T> {
  static void FromJson(T& value, const JsonValue& json) { ::FromJson(json, value); }
  static void ToJson(const T& value, JsonWriter& json) { ::ToJson(json, value); }
};

// Reading creates a new record. Writing null writes a default record.
template <HasFields T>
struct FieldType<std::shared_ptr<T>> {
  static void FromJson(std::shared_ptr<T>& value, const JsonValue& json) {
    // Whoever shares the old record keeps it unchanged. A new one is made whatever the JSON holds,
    // so the pointer isn't null afterwards.
    value = std::make_shared<T>();
    ::FromJson(json, *value);
  }
  static void ToJson(const std::shared_ptr<T>& value, JsonWriter& json) {
    ::ToJson(json, value ? *value : T());
  }
};

// The object itself or its component, whichever a handle's type refers to; see object.h.
template <class T>
T* ReferredOn(Object* object);
template <class T>
Object* ObjectOf(T* target);

namespace fields_detail {

template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {};
template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
  using Target = T;
};

// Holds one table per type, with a fixed address that other tables can point to.
template <class T>
struct OpsFor {
  static const FieldOps kOps;
};

template <class T>
constexpr FieldOps MakeOps() {
  FieldOps ops;
  // A type that can't be assigned still gets a table, with `copy` null.
  if constexpr (std::is_copy_assignable_v<T>) {
    ops.copy = [](void* to, const void* from) {
      *static_cast<T*>(to) = *static_cast<const T*>(from);
    };
  }
  // Handles take this branch and get no JSON or text operations, so they need no `FieldType`. They
  // are read and set as objects instead.
  if constexpr (IsRef<T>::value) {
    using Target = typename IsRef<T>::Target;
    ops.referredObject = [](const void* ref) {
      return ObjectOf(static_cast<const T*>(ref)->Get());
    };
    ops.referTo = [](void* ref, Object* object) {
      *static_cast<T*>(ref) = ReferredOn<Target>(object);
    };
  } else {
    ops.readJson = [](void* value, const JsonValue& json) {
      FieldType<T>::FromJson(*static_cast<T*>(value), json);
    };
    // Asks whether `FieldType` has `FromInt`: whole numbers and enumerations do, while bool and
    // floating-point types don't.
    if constexpr (requires(T & value) { FieldType<T>::FromInt(value, 0); }) {
      ops.setInt = [](void* value, std::int64_t number) {
        FieldType<T>::FromInt(*static_cast<T*>(value), number);
      };
    }
    ops.writeJson = [](const void* value, JsonWriter& json) {
      FieldType<T>::ToJson(*static_cast<const T*>(value), json);
    };
    if constexpr (requires(T & value) { FieldType<T>::FromText(value, std::string_view()); }) {
      ops.readText = [](void* value, std::string_view text) {
        return FieldType<T>::FromText(*static_cast<T*>(value), text);
      };
    }
  }
  if constexpr (HasFields<T>) ops.visit = &VisitFields<T>;
  // `std::vector<bool>` packs its entries as bits, so `at` couldn't return an address. It still
  // reads and writes JSON as a whole.
  if constexpr (IsVector<T>::value && !std::same_as<T, std::vector<bool>>) {
    ops.size = [](const void* list) { return static_cast<const T*>(list)->size(); };
    ops.resize = [](void* list, std::size_t count) { static_cast<T*>(list)->resize(count); };
    // The address holds until the list is resized or otherwise reallocated, and `index` isn't
    // checked.
    ops.at = [](void* list, std::size_t index) -> void* {
      return &(*static_cast<T*>(list))[index];
    };
    // Only the address is taken, so the entry's table needn't be filled first.
    ops.entry = &OpsFor<typename T::value_type>::kOps;
  }
  return ops;
}

// `constinit` makes the build fail if the table can't be computed at compile time. It is therefore
// ready before any code runs, even the setup of other globals.
template <class T>
constinit const FieldOps OpsFor<T>::kOps = MakeOps<T>();

}  // namespace fields_detail

// Returns the same table on each call for a type, valid for the whole run, so callers may keep the
// reference.
template <class T>
const FieldOps& FieldOpsOf() {
  return fields_detail::OpsFor<T>::kOps;
}
