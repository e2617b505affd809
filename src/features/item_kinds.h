#pragma once

#include <vector>

#include "data/game_enums.h"

struct UserData;
class Random;

// Where an item goes when it is found
enum class ItemKind {
  ResourcePot,
  Tool,  // opens an obstacle
  Gem,
  InstaCharge,
  ChronicleRune,
  Map,
  Journal,
  ChestKey,
  Other,  // for quests, seasons and the village
};
ItemKind KindOf(ItemType item);

// Whether an item counts for the level's goal of finding all items
bool IsCollectibleItem(ItemType item);

ItemType GetRandomResourcePot(Random& random);

// When found, `Insta_universal` becomes a charge for a power-up that needs one. These return
// `None` if a power-up or an item has no counterpart.
PowerUpType GetPowerUpForInsta(ItemType insta);
ItemType GetInstaForPowerUp(PowerUpType powerUp);
std::vector<ItemType> GetNeededInstaCharges(const UserData& player);
bool IsAnyPowerupUnlocked(const UserData& player);
