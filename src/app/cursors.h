#pragma once

#include <string>

#include "engine/basics/ordered_map.h"
#include "engine/drawing/texture.h"

struct CursorData {
  SpriteRef Texture;
  Vec2 HotSpot;  // the tip, in pixels from the picture's upper left corner
};

// Pictures that replace the system's mouse pointer. The game draws them itself.
struct Cursors {
  static inline OrderedMap<std::string, CursorData> AvailableCursors;

  static void SetCustomCursorForce(const std::string& cursorName);
  static void SetCustomCursor();  // back to the system's
  static void RefreshCursor() { SetCustomCursor(); }
};
