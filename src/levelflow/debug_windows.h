#pragma once

// Lets testers open the windows that the game itself never does, with a made-up level.
void AddLevelFlowToDebugList();
