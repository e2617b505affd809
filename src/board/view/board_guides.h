#pragma once

#include "app/events/event.h"

// Requests to the guides that lead the player over the board. They draw on the interface, which the
// board doesn't know. Tips use the usual events, but name a "cell" (and its "part", else its chip)
// or an "obstacle" instead of an object.
struct BoardGuides {
  static inline Event OnFaderNeeded;  // "id" of the lesson, and its lit "cells"
  static inline Event OnLessonOver;   // "id"
  static inline Event OnWayChanged;   // the "cell" to point to; without it, nowhere
  static inline Event OnPortalOpen;   // its "cell"; without it, the player has found the way in
};
