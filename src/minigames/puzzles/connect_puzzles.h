#pragma once

// Makes the boards of the puzzles known to templates.
void ConnectPuzzles();
