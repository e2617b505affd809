#include "app/atlas_frames_cache.h"

#include <algorithm>

#include "engine/basics/log.h"

SpriteRef AtlasData::GetSprite(std::string_view name) const {
  const auto found = std::ranges::find(frames, name, &Sprite::Name);
  return found == frames.end() ? nullptr : *found;
}

AtlasData AtlasFramesCache::GetAtlas(std::string_view folder) {
  AtlasData atlas{Resources().SpritesIn(folder)};
  if (atlas.frames.empty()) LogError("AtlasFramesCache: Error loading <{}> atlas!", folder);
  return atlas;
}

SpriteRef AtlasFramesCache::CreateSpriteFromAtlas(std::string_view folder, std::string_view name) {
  SpriteRef sprite = GetAtlas(folder).GetSprite(name);
  if (!sprite) LogError("AtlasFramesCache: atlas <{}> doesn't contains <{}> sprite!", folder, name);
  return sprite;
}

bool AtlasFramesCache::ContainsFrame(std::string_view folder, std::string_view name) {
  return GetAtlas(folder).GetSprite(name) != nullptr;
}
