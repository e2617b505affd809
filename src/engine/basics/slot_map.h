/*
 * Keeps values under ids in a vector of optional slots, with a second vector that lists the empty
 * ones. Lookups search the slots from the front, so their cost grows with the slot count, vacated
 * slots included. A value stays in its slot until it is removed, and iteration follows slot order
 * rather than id order.
 */
#pragma once

#include <algorithm>
#include <optional>
#include <ranges>
#include <utility>
#include <vector>

#include "engine/basics/ordered_map.h"

// Values by id, in slots: a new value takes the slot that was vacated last.
template <class Id, class Value>
class SlotMap {
 public:
  bool empty() const { return size() == 0; }
  std::size_t size() const { return _slots.size() - _vacant.size(); }
  bool Contains(const auto& id) const { return SlotOf(id) < _slots.size(); }
  Value Get(const auto& id) const { return Contains(id) ? _slots[SlotOf(id)]->second : Value{}; }
  // Reads the slots lazily, so don't add or remove while walking it: Add may reallocate them.
  auto Entries() const {  // by slot
    return _slots | std::views::filter([](const Slot& slot) { return slot.has_value(); }) |
           std::views::transform([](const Slot& slot) -> const auto& { return *slot; });
  }
  std::vector<Id> Ids() const {
    std::vector<Id> ids;
    for (const auto& [id, value] : Entries()) ids.push_back(id);
    return ids;
  }

  void Add(const auto& id, Value value = {}) {  // unless it exists
    if (Contains(id)) return;
    // A new slot is listed as vacant first, so both cases fill the last vacant one. After removals
    // from slots 1 and then 3, the next values go to 3, to 1, then to a new slot.
    if (_vacant.empty()) {
      _vacant.push_back(_slots.size());
      _slots.emplace_back();
    }
    _slots[_vacant.back()].emplace(id, std::move(value));
    _vacant.pop_back();
  }

  Value Remove(const auto& id) {
    if (!Contains(id)) return {};
    _vacant.push_back(SlotOf(id));
    return std::exchange(_slots[_vacant.back()], std::nullopt)->second;
  }

 private:
  using Slot = std::optional<std::pair<Id, Value>>;

  // The slot count stands for "not found".
  std::size_t SlotOf(const auto& id) const {
    const auto holdsIt = [&id](const Slot& slot) { return slot && slot->first == id; };
    return static_cast<std::size_t>(std::ranges::find_if(_slots, holdsIt) - _slots.begin());
  }

  std::vector<Slot> _slots;
  std::vector<std::size_t> _vacant;
};

// Records store it like any other map, without the vacant slots.
template <class Id, class Value>
struct FieldType<SlotMap<Id, Value>> {
  using Map = OrderedMap<Id, Value>;

  static void FromJson(SlotMap<Id, Value>& slots, const JsonValue& json) {
    Map map;
    FieldType<Map>::FromJson(map, json);
    // Loading fills slots from 0 without gaps: values saved from slots 0 and 2 return in 0 and 1.
    slots = {};
    for (auto& [id, value] : map) slots.Add(id, std::move(value));
  }
  static void ToJson(const SlotMap<Id, Value>& slots, JsonWriter& json) {
    Map map;
    for (const auto& [id, value] : slots.Entries()) map[id] = value;
    FieldType<Map>::ToJson(map, json);
  }
};
