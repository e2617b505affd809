#pragma once

#include <string_view>
#include <vector>

#include "engine/files/resources.h"

// Pictures that belong together, as packed by the build. The resource store holds their pages.
struct AtlasData {
  std::vector<SpriteRef> frames;

  SpriteRef GetSprite(std::string_view name) const;  // null if there is none
};

// The pictures of whole folders, which a scene needs as soon as it opens.
struct AtlasFramesCache {
  static void PreloadAtlasFrames(std::string_view folder) { Resources().LoadAhead(folder); }
  static AtlasData GetAtlas(std::string_view folder);  // logs an error if empty
  static SpriteRef CreateSpriteFromAtlas(std::string_view folder, std::string_view name);
  static bool ContainsFrame(std::string_view folder, std::string_view name);
};
