#include "app/scene_caches.h"

#include <algorithm>

#include "engine/scene/scene_tree.h"

namespace {

std::string_view LastPartOf(std::string_view path) {
  return path.substr(path.rfind('/') + 1);
}

}  // namespace

PrefabCache* PrefabCache::GetCache() {
  return Scenes().FindComponent<PrefabCache>();
}

void PrefabCache::Created() {
  for (const std::string& path : _prefabsToCache) {
    if (const Object* original = Resources().Template(path)) Resources().LoadAhead(*original);
  }
}

const Object* PrefabCache::Load(std::string_view path) const {
  const auto found = std::ranges::find(_prefabsToCache, LastPartOf(path), LastPartOf);
  return found == _prefabsToCache.end() ? nullptr : Resources().Template(*found);
}

void SpritesKeeper::Fields(FieldVisitor& field) {
  field("Names", _names);
  field("Sprites", _sprites);
}

SpriteRef SpritesKeeper::GetSprite(std::string_view name) const {
  for (std::size_t i = 0; i < std::min(_names.size(), _sprites.size()); ++i) {
    if (_names[i] == name) return _sprites[i];
  }
  return nullptr;
}
