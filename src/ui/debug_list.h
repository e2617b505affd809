#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"

// Adds a button beside the testers' list of levels, for a window that the game itself never
// opens. Folders call this where they register their components. A window of the game's flow
// must be among the forms of "LevelsListScene" in Data/GameFlow.
void AddToDebugList(const std::string& name, std::function<void()> open);

// Creates those buttons. Each is named "Debug_" and the entry's name.
class DebugList : public Component {
 public:
  void Started() override;
};
