#pragma once

// Registers the board's components. Called once, before the game starts.
void ConnectBoard();
