#pragma once

class MatchBoard;
class Object;

// Adds everything that a level consists of to a new board, in the order in which it receives the
// board's messages. `reloaded`: the player returns to the level. Without a `background`, the
// level has no scene.
void AddLevelStrategies(MatchBoard& board, bool reloaded, Object* background = nullptr);

// Makes every level use these strategies. Called once, before the game starts.
void ConnectFeatures();
