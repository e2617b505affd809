#pragma once

#include <string_view>

#include "app/atlas_frames_cache.h"
#include "engine/files/resources.h"

// Templates and pictures that the whole game shares, by their bare names:
//
//   if (const Object* slot = MatchPrefabsCache::GetPrefab("InventorySlot")) {
//     Scenes().Copy(*slot, panel);
//   }
struct MatchPrefabsCache {
  // A file of that name anywhere under "Prefabs/", or a template inside any file there. Null if
  // there is none.
  static const Object* GetPrefab(std::string_view name);
  // The tiles of a sheet that maps are made of, such as "cells_sheet". Empty if there is none.
  static AtlasData GetAtlas(std::string_view sheet);

  // Log an error and return null if there is none.
  static SpriteRef GetItemSprite(std::string_view name);      // "hammer"; "wood" also finds "Wood"
  static SpriteRef GetChipSprite(std::string_view name);      // chips and portraits
  static SpriteRef GetObstacleSprite(std::string_view name);  // the background of its pop-up
};
