#pragma once

struct MatchBoardData;

// Continues a level that has run out of moves or time; it won't run out again.
void GoOnWithEndlessMoves(MatchBoardData& level);

// Gives the current level endless moves for good, even if only the save holds it.
void GrantEndlessMoves();
