#pragma once

#include <string>
#include <string_view>

#include "data/board_records.h"
#include "data/game_enums.h"
#include "engine/files/resources.h"

class Object;

// Makes the pictures of the board from templates by their bare names, whatever file holds them. The
// panels around the board use it as well.
struct MatchAnimFabrik {
  // At the parent's place. With `keepPrefabPosition` it stands where the template says. Null, and a
  // log line, when nothing is called so.
  static Object* InstantiateObjectWithName(std::string_view name, Object* parent = nullptr,
                                           bool keepPrefabPosition = false);
  static Object* InstantiateInventoryItem(ItemType item, Object* parent);

  // The colours look better with each of the player's upgrades.
  static std::string ChipName(int chipType);  // of its template, "Chip_3_1"
  static SpriteRef GetChipSprite(int chipType);
  static std::string BaseTileName(BoardPos at);  // a checkerboard
  static SpriteRef InstantiateInventoryItemSprite(std::string_view itemName);
};
