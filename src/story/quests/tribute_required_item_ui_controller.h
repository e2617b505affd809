#pragma once

#include <string>
#include <string_view>

#include "engine/scene/component.h"

// One row of what a quest or a tribute asks for.
class TributeRequiredItemUIController : public Component {
 public:
  // A new row at the end of a list, for an item or a group of them, of which there are `count`.
  static TributeRequiredItemUIController* Add(Object* list, const std::string& name, int amount,
                                              int count);

  void Init(std::string_view text, bool state);  // whether there is enough
};

// "Anvil", or "Anvils (3/5)".
std::string RequirementText(const std::string& name, int count, int amount);
