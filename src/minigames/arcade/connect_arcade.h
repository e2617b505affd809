#pragma once

// Registers the slot machine, the arcade games and their windows.
void ConnectArcade();
