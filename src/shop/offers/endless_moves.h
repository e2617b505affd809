#pragma once

struct MatchBoardData;

// A level that has run out of moves or time goes on, and won't run out again.
void GoOnWithEndlessMoves(MatchBoardData& level);

// For the present level for good, also when it waits in the save.
void GrantEndlessMoves();
