#pragma once

#include <algorithm>
#include <cstdint>
#include <deque>
#include <functional>
#include <initializer_list>
#include <string>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/files/fields.h"

// A map that keeps its entries in the order in which they were added; a replaced value keeps its
// place. References to values last until something is removed.
template <class Key, class Value>
class OrderedMap {
 public:
  using Entry = std::pair<Key, Value>;  // change the value, never the key
  using iterator = typename std::deque<Entry>::iterator;
  using const_iterator = typename std::deque<Entry>::const_iterator;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) (*this)[entry.first] = entry.second;
  }

  iterator begin() { return _entries.begin(); }
  iterator end() { return _entries.end(); }
  const_iterator begin() const { return _entries.begin(); }
  const_iterator end() const { return _entries.end(); }
  std::size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }
  bool operator==(const OrderedMap& other) const { return _entries == other._entries; }

  Value* Find(const Key& key) {
    const auto place = PlaceOf(key);
    return IsAt(place, key) ? &_entries[*place].second : nullptr;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(const Key& key) const { return Find(key) != nullptr; }
  Value Get(const Key& key, Value fallback = {}) const {
    const Value* found = Find(key);
    return found ? *found : fallback;
  }

  Value& operator[](const Key& key) {
    const auto place = PlaceOf(key);
    if (IsAt(place, key)) return _entries[*place].second;
    _byKey.insert(place, static_cast<std::uint32_t>(size()));
    _entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::tuple());
    return _entries.back().second;
  }

  bool Remove(const Key& key) {
    const auto place = PlaceOf(key);
    if (!IsAt(place, key)) return false;
    const std::uint32_t removed = *place;
    _byKey.erase(place);
    _entries.erase(_entries.begin() + removed);
    for (std::uint32_t& at : _byKey) at -= at > removed ? 1 : 0;
    return true;
  }
  void clear() {
    _entries.clear();
    _byKey.clear();
  }

 private:
  using Places = std::vector<std::uint32_t>;

  // Where a key's position is in `_byKey`, or would be inserted. The end is tried first, as most
  // maps are filled in the order of their keys.
  Places::const_iterator PlaceOf(const Key& key) const {
    const auto isBefore = [this](std::uint32_t at, const Key& other) {
      return _entries[at].first < other;
    };
    if (_byKey.empty() || isBefore(_byKey.back(), key)) return _byKey.end();
    return std::lower_bound(_byKey.begin(), _byKey.end(), key, isBefore);
  }
  bool IsAt(Places::const_iterator place, const Key& key) const {
    return place != _byKey.end() && _entries[*place].first == key;
  }

  std::deque<Entry> _entries;
  Places _byKey;  // the positions of the entries, sorted by key
};

// Records store a map as {"_keys": [...], "_values": [...]}. Hand-written files may also use a
// plain object, whose keys are read like the attributes of a template.
template <class Key, class Value>
struct FieldType<OrderedMap<Key, Value>> {
  static void FromJson(OrderedMap<Key, Value>& map, const JsonValue& json) {
    if (!json.IsObject()) return;
    map.clear();
    std::vector<Key> keys;
    std::vector<Value> early;  // another writer may put the values before their keys
    json.ForEach([&](const JsonValue& member) {
      Key key{};
      if (member.Key() == "_keys") {
        FieldType<std::vector<Key>>::FromJson(keys, member);
      } else if (member.Key() == "_values" && keys.empty()) {
        member.ForEach([&](const JsonValue& value) {
          Value read{};
          FieldType<Value>::FromJson(read, value);
          early.push_back(std::move(read));
        });
      } else if (member.Key() == "_values") {
        ReadPairs(map, keys, member);
      } else if (FieldType<Key>::FromText(key, member.Key())) {
        FieldType<Value>::FromJson(map[key], member);
      }
    });
    for (std::size_t i = 0; i < keys.size() && i < early.size(); ++i) {
      map[keys[i]] = std::move(early[i]);
    }
  }

  static void ToJson(const OrderedMap<Key, Value>& map, JsonWriter& json) {
    json.BeginObject();
    json.Key("_keys");
    json.BeginArray();
    for (const auto& entry : map) FieldType<Key>::ToJson(entry.first, json);
    json.EndArray();
    json.Key("_values");
    json.BeginArray();
    for (const auto& entry : map) FieldType<Value>::ToJson(entry.second, json);
    json.EndArray();
    json.EndObject();
  }

 private:
  static void ReadPairs(OrderedMap<Key, Value>& map, const std::vector<Key>& keys,
                        const JsonValue& values) {
    auto key = keys.begin();
    values.ForEach([&](const JsonValue& value) {
      if (key != keys.end()) FieldType<Value>::FromJson(map[*key++], value);  // extras are ignored
    });
  }
};
