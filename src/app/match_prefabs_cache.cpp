/*
 * Finds shared templates and pictures by bare names, which it turns into paths in fixed folders.
 * The sprite getters share one search that takes the first path that exists and logs an error if
 * none does. Templates and atlases are looked up without such an error.
 */
#include "app/match_prefabs_cache.h"

#include <cctype>
#include <initializer_list>

#include "engine/basics/log.h"

namespace {

SpriteRef FindSprite(std::string_view kind, std::string_view name,
                     std::initializer_list<std::string> paths) {
  for (const std::string& path : paths) {
    // The order of the paths decides which picture wins if several exist.
    if (Resources().Exists(path)) return Resources().GetSprite(path);
  }
  LogError("Could not find {} sprite = {}", kind, name);
  return nullptr;
}

}  // namespace

const Object* MatchPrefabsCache::GetPrefab(std::string_view name) {
  const std::string path = Resources().TemplateIn("Prefabs", name);
  return path.empty() ? nullptr : Resources().Template(path);
}

AtlasData MatchPrefabsCache::GetAtlas(std::string_view sheet) {
  AtlasData atlas;
  for (const char* folder : {"art/board/tiles", "art/places"}) {
    for (const SpriteRef& tile : Resources().SpritesIn(folder)) {
      const std::string name = tile->Name();  // the sheet's name, and the tile's number
      // "cells_sheet_12" is cut at its last underscore to "cells_sheet". A name without an
      // underscore is compared whole.
      if (name.substr(0, name.rfind('_')) == sheet) atlas.frames.push_back(tile);
    }
  }
  return atlas;
}

SpriteRef MatchPrefabsCache::GetItemSprite(std::string_view name) {
  std::string capital(name);
  // An empty name has no first letter to change.
  if (!name.empty()) capital[0] = static_cast<char>(std::toupper(name[0]));
  return FindSprite("item", name, {"art/items/" + std::string(name), "art/items/" + capital});
}

SpriteRef MatchPrefabsCache::GetChipSprite(std::string_view name) {
  const std::string path(name);
  // A chip comes before a portrait of the same name.
  return FindSprite("chip", name, {"art/board/chips/" + path, "art/characters/" + path});
}

SpriteRef MatchPrefabsCache::GetObstacleSprite(std::string_view name) {
  return FindSprite("obstacle", name, {"art/ui/obstacles/" + std::string(name)});
}
