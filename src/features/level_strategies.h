#pragma once

class MatchBoard;
class Object;

// Fills a new board with everything that a level consists of, in the order in which it hears of
// what happens. `reloaded`: the player comes back to the level. Without a `background` to dress it
// runs unseen.
void AddLevelStrategies(MatchBoard& board, bool reloaded, Object* background = nullptr);

// Gives every level its strategies. Called once, before the game starts.
void ConnectFeatures();
