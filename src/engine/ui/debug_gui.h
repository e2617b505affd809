#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/basics/math.h"
#include "engine/drawing/texture.h"

class Painter;

// Buttons and texts for the game's developers. Nothing has to be created or removed: a component
// calls these functions in every `Step`, and they return what the finger does.
//
//   if (TheDebugGui().Button("Win")) WinLevel();
//
// Places are in pixels from the screen's upper left corner. Elements without one share a window
// that can be moved. Touches on any of them don't reach the game.
class DebugGui {
 public:
  using Place = std::optional<Rect>;

  bool Button(const std::string& text, const Place& place = {});          // true when released
  bool RepeatButton(const std::string& text, const Place& place = {});    // true while held
  bool Tick(const std::string& text, bool& on, const Place& place = {});  // true when it changes
  void Text(const std::string& text, const Place& place = {});

  // ---- For the engine
  bool Covers(Vec2 screen) const;  // pixels from the lower left corner
  void Draw(Painter& painter);     // what this frame asked for
  void Clear();

 private:
  template <class F>
  bool Show(const Place& place, F&& element);
  void BeginFrame();

  int _frame = -1;            // the last one that showed anything
  std::vector<Rect> _places;  // of everything in that frame
  TextureRef _letters;
};

DebugGui& TheDebugGui();
