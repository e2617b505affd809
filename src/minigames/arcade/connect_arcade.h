#pragma once

// Hands in the slot machine, the arcade games and their windows.
void ConnectArcade();
