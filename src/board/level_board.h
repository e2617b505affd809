#pragma once

#include <functional>

class EventListener;
class MatchBoard;
struct MatchBoardData;

// The board of the level on the screen. Null until it is built, and a restart builds another: ask
// each time.
MatchBoard* LevelBoard();
MatchBoardData& LevelData();  // its record; a blank one before any level

// Calls when a board stands, with all that a save has put on it, and the loading card goes.
void OnLevelReady(EventListener& listener, std::function<void()> call);
