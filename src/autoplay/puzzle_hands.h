#pragma once

class Engine;
class Random;

namespace minigames {

// Plays the puzzle on the screen by touches, from its start. Returns false if no puzzle accepts
// touches, or if it wasn't solved.
bool SolvePuzzle(Engine& engine, Random& random);

}  // namespace minigames
