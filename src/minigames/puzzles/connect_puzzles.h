#pragma once

// Registers the boards of the puzzles.
void ConnectPuzzles();
