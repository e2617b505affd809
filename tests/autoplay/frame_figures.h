#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

// What frames cost the game's own thread, the graphics driver's work aside.
class FrameFigures {
 public:
  void Measure(const std::function<void()>& frame);
  long Frames() const { return _frames; }
  void Print();

 private:
  std::vector<float> _drawn;            // milliseconds of a sample of the frames, which was drawn
  std::map<std::string, float> _worst;  // by where it was, of those that a player would feel
  long _frames = 0, _felt = 0;
};

bool IsScreenCovered();  // by a fade or a loading card

// With what a graphics card would hold: without a display the pictures lie in the same memory.
int MegabytesInUse();
int TakeMostMegabytes();  // at any moment since the last call
