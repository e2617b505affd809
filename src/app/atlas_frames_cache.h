#pragma once

#include <string_view>
#include <vector>

#include "engine/files/resources.h"

// Pictures that belong together. The build has packed them, and the store holds their pages.
struct AtlasData {
  std::vector<SpriteRef> frames;

  SpriteRef GetSprite(std::string_view name) const;  // null when there is none
};

// The pictures of whole folders, which a scene wants to have at hand when it opens.
struct AtlasFramesCache {
  static void PreloadAtlasFrames(std::string_view folder) { Resources().LoadAhead(folder); }
  static AtlasData GetAtlas(std::string_view folder);  // empty, and a log line, when there is none
  static SpriteRef CreateSpriteFromAtlas(std::string_view folder, std::string_view name);
  static bool ContainsFrame(std::string_view folder, std::string_view name);
};
