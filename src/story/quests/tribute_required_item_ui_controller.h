#pragma once

#include <string>
#include <string_view>

#include "engine/scene/component.h"

// One row in the list of items that a quest or a tribute asks for.
class TributeRequiredItemUIController : public Component {
 public:
  // Adds a row to a list, for an item or a group of items, of which the player has `count`.
  static TributeRequiredItemUIController* Add(Object* list, const std::string& name, int amount,
                                              int count);

  void Init(std::string_view text, bool state);  // `state`: there are enough
};

// "Anvil", or "Anvils (3/5)".
std::string RequirementText(const std::string& name, int count, int amount);
