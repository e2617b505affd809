#include "features/item_kinds.h"

#include <algorithm>
#include <array>
#include <utility>

#include "data/user_data.h"
#include "engine/basics/random.h"

namespace {

constexpr std::pair<PowerUpType, ItemType> kCharges[] = {
    {PowerUpType::Bomb, ItemType::Insta_bomb},
    {PowerUpType::Boots, ItemType::Insta_jump},
    {PowerUpType::Lightning, ItemType::Insta_lightning},
    {PowerUpType::Wind, ItemType::Insta_wind},
    {PowerUpType::Zoom, ItemType::Insta_zoom},
    {PowerUpType::Tornado, ItemType::Insta_tornado},
    {PowerUpType::Morningstar, ItemType::Insta_morningstar},
};

struct KindRange {
  ItemType first, last;
  ItemKind kind;
};
constexpr std::array<KindRange, 11> kRanges = {{
    {ItemType::Gem, ItemType::Gem, ItemKind::Gem},
    {ItemType::Insta_bomb, ItemType::Insta_morningstar, ItemKind::InstaCharge},
    {ItemType::Insta_universal, ItemType::Insta_universal, ItemKind::InstaCharge},
    {ItemType::OB_crank_wheel, ItemType::OB_wood, ItemKind::Tool},
    {ItemType::OB_stone, ItemType::OB_stone, ItemKind::Tool},
    {ItemType::RP_gold, ItemType::RP_wood, ItemKind::ResourcePot},
    {ItemType::gold_treasure_chest_key, ItemType::gold_treasure_chest_key, ItemKind::ChestKey},
    {ItemType::CronicleRune1, ItemType::CronicleRune10, ItemKind::ChronicleRune},
    {ItemType::map, ItemType::map, ItemKind::Map},
    {ItemType::journal, ItemType::journal, ItemKind::Journal},
    {ItemType::None, ItemType::None, ItemKind::Other},
}};

}  // namespace

ItemKind KindOf(ItemType item) {
  const auto found = std::ranges::find_if(kRanges, [item](const KindRange& range) {
    return range.first <= item && item <= range.last;
  });
  return found == kRanges.end() ? ItemKind::Other : found->kind;
}

bool IsCollectibleItem(ItemType item) {
  switch (KindOf(item)) {
    case ItemKind::Tool:
    case ItemKind::ChronicleRune:
    case ItemKind::ChestKey:
    case ItemKind::Journal:
    case ItemKind::Map:
      return false;
    default:
      return true;
  }
}

ItemType GetRandomResourcePot(Random& random) {
  return ItemType{static_cast<int>(ItemType::RP_gold) + random.Range(0, 3)};
}

PowerUpType GetPowerUpForInsta(ItemType insta) {
  for (const auto& [powerUp, charge] : kCharges) {
    if (charge == insta) return powerUp;
  }
  return PowerUpType::None;
}

ItemType GetInstaForPowerUp(PowerUpType powerUp) {
  for (const auto& [type, charge] : kCharges) {
    if (type == powerUp) return charge;
  }
  return ItemType::None;
}

std::vector<ItemType> GetNeededInstaCharges(const UserData& player) {
  std::vector<ItemType> charges;
  for (const auto& [type, state] : player.PowerUpsState) {
    const ItemType charge = GetInstaForPowerUp(type);
    if (charge == ItemType::None || state < 0 || player.PowerUpCounter.Get(type) > 0) continue;
    charges.push_back(charge);
  }
  return charges;
}

bool IsAnyPowerupUnlocked(const UserData& player) {
  return std::ranges::any_of(player.PowerUpsState, [](const auto& e) { return e.second >= 0; });
}
