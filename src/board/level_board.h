#pragma once

#include <functional>

class EventListener;
class MatchBoard;
struct MatchBoardData;

// The board of the level on the screen, or null until it is built. A restart builds another one,
// so call this each time.
MatchBoard* LevelBoard();
MatchBoardData& LevelData();  // its record; a blank one before any level

// Calls back when the loading card closes and the board is ready, with everything from a save.
void OnLevelReady(EventListener& listener, std::function<void()> call);
