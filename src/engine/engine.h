#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/basics/math.h"

// How to start the game. With `headless` it draws without a display, and the caller steps its
// clock.
struct EngineOptions {
  std::string title = "";
  std::string content = "", built = "";  // folders of the resource store
  std::string profile = "";              // for preferences and saves; "": nothing is kept
  int width = 1920, height = 1080;
  bool headless = false;
  std::uint64_t seed = 0;  // 0: a new one for each run
};

// The program around the game: window, clock, input, drawing and sound. One exists at a time; what
// it owns is reached through `Scenes()`, `GameClock()`, `GameInput()`, `Resources()` and the like.
class Engine {
 public:
  explicit Engine(const EngineOptions& options);
  ~Engine();

  // False if the game can't start; `Problem` then tells the player why.
  bool Ok() const;
  const std::string& Problem() const;

  void Run();                 // draws frames at the display's rate until the game ends
  void Frame(float seconds);  // one frame: input, steps, drawing
  // Runs frames until `seconds` have passed. Headless, only requested pictures are drawn.
  void Advance(float seconds, float frame = 1 / 60.0f);
  // Sets the length of each scripted frame, instead of `Advance`: real frames vary too.
  void VaryFrames(std::function<float()> length);
  bool IsEnding() const;

  // Scripted touches, which advance the clock. Points are pixels from the upper left corner,
  // as in a picture.
  void Touch(float x, float y, float held = 0.1f);
  void Drag(float fromX, float fromY, float toX, float toY, float seconds = 0.3f);
  bool SavePicture(const std::string& file);
  Color PixelAt(int x, int y);  // of that picture, from the upper left corner
  void Resize(int width, int height);

  // For measuring: each frame is handed to `around`, which must run it.
  void WrapFrames(std::function<void(const std::function<void()>& frame)> around);

 private:
  struct Impl;
  std::unique_ptr<Impl> _impl;
};
