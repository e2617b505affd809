#pragma once

// Lets testers open the windows that the game itself never opens, with a made-up level.
void AddLevelFlowToDebugList();
