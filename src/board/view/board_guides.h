#pragma once

#include "app/events/event.h"

// What the board asks of those who lead the player over it: they draw on the interface, which
// stands above the board. Its tips are asked for like all others, but name a "cell" (with the
// "part" of it that is meant, else its chip) or an "obstacle" in place of an object.
struct BoardGuides {
  static inline Event OnFaderNeeded;  // "id" of the lesson, and its lit "cells"
  static inline Event OnLessonOver;   // "id"
  static inline Event OnWayChanged;   // the "cell" to point to; without it, nowhere
  static inline Event OnPortalOpen;   // its "cell"; without it, the player has found the way in
};
