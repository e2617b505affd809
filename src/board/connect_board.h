#pragma once

// Makes the board's components known to templates. Called once, before the game starts.
void ConnectBoard();
