#include "board/view/match_anim_fabrik.h"

#include <fmt/format.h>

#include "app/match_prefabs_cache.h"
#include "board/board_types.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/drawing/drawable.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"

namespace {

std::string NameOfChip(std::string_view start, int chipType) {
  if (chipType > MatchConsts::MaxChipsCount) return fmt::format("{}_{}", start, chipType);
  const int look = Player().ChipUpgrades.Get(chipType - 1) + 1;
  return fmt::format("{}_{}_{}", start, chipType, look);
}

}  // namespace

Object* MatchAnimFabrik::InstantiateObjectWithName(std::string_view name, Object* parent,
                                                   bool keepPrefabPosition) {
  const Object* prefab = MatchPrefabsCache::GetPrefab(name);
  if (!prefab) {
    LogError("Prefab - {} is not in PrefabsCache list or Resources folder!!!!!", name);
    return nullptr;
  }
  Object* object = Scenes().Copy(*prefab, parent);
  if (!keepPrefabPosition) object->SetPosition({});
  return object;
}

Object* MatchAnimFabrik::InstantiateInventoryItem(ItemType item, Object* parent) {
  const std::string name = GameData::GetStringFromInventoryItem(item);
  Object* object = Scenes().Add("Item:" + name, parent);
  object->AddComponent<SpriteRenderer>()->SetSprite(InstantiateInventoryItemSprite(name));
  return object;
}

std::string MatchAnimFabrik::ChipName(int chipType) {
  return NameOfChip("Chip", chipType);
}

SpriteRef MatchAnimFabrik::GetChipSprite(int chipType) {
  return MatchPrefabsCache::GetChipSprite(NameOfChip("chip", chipType));
}

std::string MatchAnimFabrik::BaseTileName(BoardPos at) {
  return (at.x + at.y) % 2 == 0 ? "BaseTile_1" : "BaseTile_2";
}

SpriteRef MatchAnimFabrik::InstantiateInventoryItemSprite(std::string_view itemName) {
  return MatchPrefabsCache::GetItemSprite(itemName);
}
