#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

// What frames cost the game's own thread, the graphics driver's work aside.
class FrameFigures {
 public:
  void Measure(const std::function<void()>& frame);
  void Print();

 private:
  std::vector<float> _drawn;            // milliseconds of the frames that were also drawn
  std::map<std::string, float> _worst;  // by where it was, of those that a player would feel
  long _frames = 0, _felt = 0;
};

// With what a graphics card would hold: without a display the pictures lie in the same memory.
int MegabytesInUse();
int MostMegabytes();  // at any moment so far
