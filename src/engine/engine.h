#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/basics/math.h"

// How a game is started. `headless` draws without a display, and its clock is stepped by the
// caller.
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

  // False, with a sentence for the player, when the machine lacks something that the game needs.
  bool Ok() const;
  const std::string& Problem() const;

  void Run();                 // frames follow the display until the game ends
  void Frame(float seconds);  // one frame: input, steps, drawing
  // As many frames as it takes. Headless, they are drawn only when somebody asks for a picture.
  void Advance(float seconds, float frame = 1 / 60.0f);
  // Gives each frame of a script its length, whatever `Advance` asks for: no player's are alike.
  void VaryFrames(std::function<float()> length);
  bool IsEnding() const;

  // Scripted touches: they take their time on the clock. Points are pixels from the upper left
  // corner, as a person reads them off a picture.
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
