#pragma once

#include <string>
#include <string_view>

#include "data/board_records.h"
#include "data/game_enums.h"
#include "engine/files/resources.h"

class Object;

// Makes the pictures of the board from templates, which it finds by their bare names in any
// file. The panels around the board use it as well.
struct MatchAnimFabrik {
  // Places the object at its parent, or with `keepPrefabPosition` where the template says.
  // Logs an error and returns null if no template has this name.
  static Object* InstantiateObjectWithName(std::string_view name, Object* parent = nullptr,
                                           bool keepPrefabPosition = false);
  static Object* InstantiateInventoryItem(ItemType item, Object* parent);

  // The colours look better with each of the player's upgrades.
  static std::string ChipName(int chipType);  // of its template, "Chip_3_1"
  static SpriteRef GetChipSprite(int chipType);
  static std::string BaseTileName(BoardPos at);  // a checkerboard
  static SpriteRef InstantiateInventoryItemSprite(std::string_view itemName);
};
