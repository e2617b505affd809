#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"

// Puts a button beside the testers' list of levels, for a window that the game itself never opens.
// Folders do so where they connect themselves. A window of the game's flow must be among the forms
// of "LevelsListScene" in Data/GameFlow.
void AddToDebugList(const std::string& name, std::function<void()> open);

// Makes those buttons. Each is called "Debug_" and its name.
class DebugList : public Component {
 public:
  void Started() override;
};
