#pragma once

class MatchBoard;
struct MatchBoardData;

// The board of the level on the screen. Null until it is built, and a restart builds another: ask
// each time.
MatchBoard* LevelBoard();
MatchBoardData& LevelData();  // its record; a blank one before any level
