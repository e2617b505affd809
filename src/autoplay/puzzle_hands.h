#pragma once

class Engine;
class Random;

namespace minigames {

// Plays the puzzle on the screen by touches, from its start. False when there is none that takes
// touches, or when it is not won after that.
bool SolvePuzzle(Engine& engine, Random& random);

}  // namespace minigames
