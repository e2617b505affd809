#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

// Measures what frames cost the game's own thread, without the graphics driver's work.
class FrameFigures {
 public:
  void Measure(const std::function<void()>& frame);
  long Frames() const { return _frames; }
  void Print();

 private:
  std::vector<float> _drawn;            // milliseconds of every 16th frame, with its drawing
  std::map<std::string, float> _worst;  // by place, for frames that a player would notice
  long _frames = 0, _felt = 0;
};

bool IsScreenCovered();  // by a fade or a loading card

// Includes the textures: without a display they are in the same memory.
int MegabytesInUse();
int TakeMostMegabytes();  // the peak since the previous call
