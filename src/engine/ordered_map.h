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

#include "engine/fields.h"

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
    const std::size_t at = IndexOf(key);
    return at < size() ? &_entries[at].second : nullptr;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(const Key& key) const { return IndexOf(key) < size(); }
  Value Get(const Key& key, Value fallback = {}) const {
    const Value* found = Find(key);
    return found ? *found : fallback;
  }

  Value& operator[](const Key& key) {
    const std::size_t slot = _index.empty() ? 0 : SlotOf(key);
    const std::size_t at = _index.empty() ? IndexOf(key) : std::size_t{_index[slot]} - 1;
    if (at < size()) return _entries[at].second;
    _entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::tuple());
    if (size() > kSearched && size() * 2 > _index.size()) {
      BuildIndex();
    } else if (!_index.empty()) {
      _index[slot] = static_cast<std::uint32_t>(size());
    }
    return _entries.back().second;
  }

  bool Remove(const Key& key) {
    const std::size_t at = IndexOf(key);
    if (at >= size()) return false;
    _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(at));
    BuildIndex();
    return true;
  }
  void Reserve(std::size_t count) { BuildIndex(std::max(count, size())); }
  void clear() {
    _entries.clear();
    _index.clear();
  }

 private:
  // Small maps are searched from the front. Larger ones have a hash table of positions + 1, at most
  // half full, in which a taken slot sends the search on to the next one.
  static constexpr std::size_t kSearched = 16;

  // Where the key's position is kept or would be.
  std::size_t SlotOf(const Key& key) const {
    const std::size_t mask = _index.size() - 1;
    const std::uint64_t hash = std::hash<Key>()(key) * 0x9e3779b97f4a7c15u;
    std::size_t slot = static_cast<std::size_t>(hash >> 32) & mask;
    while (_index[slot] != 0 && !(_entries[_index[slot] - 1].first == key))
      slot = (slot + 1) & mask;
    return slot;
  }

  std::size_t IndexOf(const Key& key) const {  // at least size() when there is none
    if (!_index.empty()) return std::size_t{_index[SlotOf(key)]} - 1;
    const auto found = std::find_if(_entries.begin(), _entries.end(),
                                    [&](const Entry& entry) { return entry.first == key; });
    return static_cast<std::size_t>(found - _entries.begin());
  }

  void BuildIndex() { BuildIndex(size()); }
  void BuildIndex(std::size_t room) {
    _index.clear();
    if (room <= kSearched) return;
    std::size_t slots = kSearched;
    while (slots < room * 4) slots *= 2;
    _index.resize(slots);
    for (std::size_t at = 0; at < size(); ++at) {
      _index[SlotOf(_entries[at].first)] = static_cast<std::uint32_t>(at + 1);
    }
  }

  std::deque<Entry> _entries;
  std::vector<std::uint32_t> _index;
};

// Records hold a map as {"_keys": [...], "_values": [...]}. Files written by people may also hold
// it as a plain object, whose keys are read like the attributes of a template.
template <class Key, class Value>
struct FieldType<OrderedMap<Key, Value>> {
  static void FromJson(OrderedMap<Key, Value>& map, const JsonValue& json) {
    if (!json.IsObject()) return;
    map.clear();
    std::vector<Key> keys;
    for (const JsonValue& member : json) {
      Key key{};
      if (member.IsNamed("_keys")) {
        FieldType<std::vector<Key>>::FromJson(keys, member);
      } else if (member.IsNamed("_values")) {
        ReadPairs(map, keys, member);
      } else if (FieldType<Key>::FromText(key, member.Key())) {
        FieldType<Value>::FromJson(map[key], member);
      }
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
    map.Reserve(keys.size());
    for (const JsonValue& value : values) {
      if (key != keys.end()) FieldType<Value>::FromJson(map[*key++], value);  // only pairs count
    }
  }
};
