#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/basics/math.h"
#include "engine/drawing/texture.h"

class Painter;

// Buttons and texts for those who build the game. Nothing has to be made or taken away: a component
// asks for them anew in each `Step`, and the call itself tells what the finger does with them.
//
//   if (TheDebugGui().Button("Win")) WinLevel();
//
// A place is given in pixels from the screen's upper left corner. What has none stands with others
// of its kind in a window that can be moved. Touches on all this don't reach the game.
class DebugGui {
 public:
  using Place = std::optional<Rect>;

  bool Button(const std::string& text, const Place& place = {});          // true when it is let go
  bool RepeatButton(const std::string& text, const Place& place = {});    // true while it is held
  bool Tick(const std::string& text, bool& on, const Place& place = {});  // true when it changes
  void Text(const std::string& text, const Place& place = {});

  // ---- For the engine
  bool Covers(Vec2 screen) const;  // a point as touches have it
  void Draw(Painter& painter);     // what this frame asked for
  void Clear();

 private:
  template <class F>
  bool Show(const Place& place, F&& element);
  void BeginFrame();

  int _frame = -1;            // the last one in which anybody asked for something
  std::vector<Rect> _places;  // of all that it showed
  TextureRef _letters;
};

DebugGui& TheDebugGui();
