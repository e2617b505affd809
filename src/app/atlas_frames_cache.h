#pragma once

#include <string_view>

#include "engine/files/resources.h"

// The pictures of whole folders, which a scene wants to have at hand when it opens.
struct AtlasFramesCache {
  static void PreloadAtlasFrames(std::string_view folder) { Resources().LoadAhead(folder); }
};
