#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Values by the ids of their tips, in slots: a new one takes the slot that was vacated last.
template <class Value>
class TipSlots {
 public:
  bool empty() const { return size() == 0; }
  std::size_t size() const { return _slots.size() - _vacant.size(); }
  bool Contains(std::string_view id) const { return SlotOf(id) < _slots.size(); }
  Value Get(std::string_view id) const {
    return Contains(id) ? _slots[SlotOf(id)]->second : Value{};
  }
  std::vector<std::string> Ids() const {  // by slot
    std::vector<std::string> ids;
    for (const Slot& slot : _slots) {
      if (slot) ids.push_back(slot->first);
    }
    return ids;
  }

  void Add(std::string_view id, Value value = {}) {  // unless it is there
    if (Contains(id)) return;
    if (_vacant.empty()) {
      _vacant.push_back(_slots.size());
      _slots.emplace_back();
    }
    _slots[_vacant.back()].emplace(id, std::move(value));
    _vacant.pop_back();
  }

  Value Remove(std::string_view id) {
    if (!Contains(id)) return {};
    _vacant.push_back(SlotOf(id));
    return std::exchange(_slots[_vacant.back()], std::nullopt)->second;
  }

 private:
  using Slot = std::optional<std::pair<std::string, Value>>;

  std::size_t SlotOf(std::string_view id) const {
    const auto holdsIt = [id](const Slot& slot) { return slot && slot->first == id; };
    return static_cast<std::size_t>(std::ranges::find_if(_slots, holdsIt) - _slots.begin());
  }

  std::vector<Slot> _slots;
  std::vector<std::size_t> _vacant;
};
