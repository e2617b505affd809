/*
 * Collects named actions and later makes a button for each. Entries added after DebugList has
 * started get no button in that list.
 */
#include "ui/debug_list.h"

#include "engine/basics/ordered_map.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"

namespace {

OrderedMap<std::string, std::function<void()>>& Entries() {
  // Built on first use, so entries can be added from any place in the start-up order.
  static OrderedMap<std::string, std::function<void()>> entries;
  return entries;
}

}  // namespace

void AddToDebugList(const std::string& name, std::function<void()> open) {
  // A repeated name replaces the earlier action.
  Entries()[name] = std::move(open);
}

void DebugList::Started() {
  for (const auto& [name, open] : Entries()) {
    Object* button = Scenes().Make("Prefabs/Tools/LevelBtn", &GetObject());
    if (!button) return;
    button->SetName("Debug_" + name);
    button->GetInChildren<Label>()->SetText(name);
    button->Get<Button>()->OnClick(open);
  }
}
