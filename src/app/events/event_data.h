#pragma once

#include <any>
#include <concepts>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/basics/ref.h"

// The named values of an event:
//
//   EventManager::OnZoomCamera.Call({{"zoomOut", true}});
//   ...
//   if (data.Get<bool>("zoomOut")) ...
//
// Numbers, bools and enumerations convert to each other. Everything else is read as the type that
// was stored. A pointer to a scene object or component is stored as a Ref, and a callable without
// arguments as a std::function<void()>.
class EventData {
 public:
  class Value {
   public:
    Value() = default;
    template <class T>
    requires(!std::same_as<std::remove_cvref_t<T>, Value>) Value(T&& value) {
      using Plain = std::decay_t<T>;
      if constexpr (std::is_enum_v<Plain> || std::integral<Plain>) {
        _value = static_cast<std::int64_t>(value);
      } else if constexpr (std::floating_point<Plain>) {
        _value = static_cast<double>(value);
      } else if constexpr (std::convertible_to<T, std::string_view>) {
        _value = std::string(std::string_view(value));
      } else if constexpr (kIsScenePointer<Plain>) {
        _value = Ref<std::remove_pointer_t<Plain>>(value);
      } else if constexpr (std::invocable<Plain&>) {
        _value = std::function<void()>(std::forward<T>(value));
      } else {
        _value = std::forward<T>(value);
      }
    }

    template <class T>
    T As(T fallback) const {
      static_assert(!std::same_as<T, std::string_view>, "texts are held as std::string");
      if constexpr (std::is_enum_v<T> || std::is_arithmetic_v<T>) {
        if (const auto* whole = std::any_cast<std::int64_t>(&_value)) return T(*whole);
        if (const auto* real = std::any_cast<double>(&_value)) return T(*real);
      } else if constexpr (kIsScenePointer<T>) {
        return As<Ref<std::remove_pointer_t<T>>>(fallback).Get();
      } else if (const T* held = std::any_cast<T>(&_value)) {
        return *held;
      }
      return fallback;
    }

   private:
    template <class T>
    static constexpr bool kIsScenePointer =
        std::is_pointer_v<T>&& std::derived_from<std::remove_pointer_t<T>, Referable>;

    std::any _value;  // a number is an int64_t or a double
  };

  EventData() = default;
  EventData(std::initializer_list<std::pair<std::string_view, Value>> values) {
    _values.reserve(values.size());
    for (const auto& [key, value] : values) _values.emplace_back(key, value);
  }

  bool Has(std::string_view key) const { return Find(key) != nullptr; }

  // Returns the fallback if the key is missing or holds something else.
  template <class T>
  T Get(std::string_view key, T fallback = {}) const {
    const Value* value = Find(key);
    return value ? value->As<T>(std::move(fallback)) : fallback;
  }

  void Set(std::string_view key, Value value) {
    if (Value* old = const_cast<Value*>(Find(key))) {
      *old = std::move(value);
    } else {
      _values.emplace_back(key, std::move(value));
    }
  }

 private:
  const Value* Find(std::string_view key) const {
    for (const auto& [name, value] : _values) {
      if (name == key) return &value;
    }
    return nullptr;
  }

  std::vector<std::pair<std::string, Value>> _values;
};
