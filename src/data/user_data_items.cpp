#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/next_to_give.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"

namespace {

void TellResource(ResourceType type, int total) {
  EventManager::OnResourceCollectedEvent.Call({{"type", type}, {"amount", total}});
}

// What a building's bonus does: it sets a flag, unlocks a power-up or improves a kind of chip.
enum Chip { GoldChip, WoodChip, StoneChip, PowerUpChip, JumpChip };
struct Bonus {
  UpgradeBonus type;
  bool UserData::*owned = nullptr;
  PowerUpType powerUp = PowerUpType::None;
  Chip chip = GoldChip;

  constexpr Bonus(UpgradeBonus t, bool UserData::*o) : type(t), owned(o) {}
  constexpr Bonus(UpgradeBonus t, PowerUpType p) : type(t), powerUp(p) {}
  constexpr Bonus(UpgradeBonus t, Chip c) : type(t), chip(c) {}
};
constexpr Bonus kBonuses[] = {
    {UpgradeBonus::BonusUpgradeStackJumpBonus, &UserData::JumpMeterx2},
    {UpgradeBonus::BonusUpgradeSequencer, &UserData::Sequencer},
    {UpgradeBonus::BonusUpgradeExtractor, &UserData::Extractor},
    {UpgradeBonus::BonusUpgradeMap, &UserData::ItemMap},
    {UpgradeBonus::BonusUpgradeSpawner, &UserData::Spawner},
    {UpgradeBonus::BonusUpgradeTreasureChest, &UserData::UpgradeTreasureChestShownOnMap},
    {UpgradeBonus::BonusUpgradePowerSlot, &UserData::PowerSlots},
    {UpgradeBonus::BonusUpgradeCompass, &UserData::UpgradeCompass},
    {UpgradeBonus::BonusUpgradeBomb, PowerUpType::Bomb},
    {UpgradeBonus::BonusUpgradeJump, PowerUpType::Boots},
    {UpgradeBonus::BonusUpgradeLightning, PowerUpType::Lightning},
    {UpgradeBonus::BonusUpgradeWind, PowerUpType::Wind},
    {UpgradeBonus::BonusUpgradeZoom, PowerUpType::Zoom},
    {UpgradeBonus::BonusUpgradeTornado, PowerUpType::Tornado},
    {UpgradeBonus::BonusUpgradeMorningstar, PowerUpType::Morningstar},
    {UpgradeBonus::BonusUpgradeGoldPiece2, GoldChip},
    {UpgradeBonus::BonusUpgradeGoldPiece3, GoldChip},
    {UpgradeBonus::BonusUpgradeGoldPiece4, GoldChip},
    {UpgradeBonus::BonusUpgradeWoodPiece2, WoodChip},
    {UpgradeBonus::BonusUpgradeWoodPiece3, WoodChip},
    {UpgradeBonus::BonusUpgradeWoodPiece4, WoodChip},
    {UpgradeBonus::BonusUpgradeStonePiece2, StoneChip},
    {UpgradeBonus::BonusUpgradeStonePiece3, StoneChip},
    {UpgradeBonus::BonusUpgradeStonePiece4, StoneChip},
    {UpgradeBonus::BonusUpgradePowerUpPiece2, PowerUpChip},
    {UpgradeBonus::BonusUpgradePowerUpPiece3, PowerUpChip},
    {UpgradeBonus::BonusUpgradePowerUpPiece4, PowerUpChip},
    {UpgradeBonus::BonusUpgradeJumpPiece2, JumpChip},
    {UpgradeBonus::BonusUpgradeJumpPiece3, JumpChip},
    {UpgradeBonus::BonusUpgradeJumpPiece4, JumpChip},
};

}  // namespace

void UserData::AddGems(int amount, bool showAnim) {
  if (amount == 0) return;
  Gem += amount;
  if (showAnim) EventManager::OnGemsCountChangedEvent.Call();
}

void UserData::RemoveGems(int amount) {
  Gem -= amount;
  EventManager::OnGemsCountChangedEvent.Call();
}

int UserData::GetItemsCount(ItemType type, ItemGroup itemGroup) const {
  if (const auto resource = ResourceOf(type)) return static_cast<int>(Resources.Get(*resource));
  const int* count = type == ItemType::None ? nullptr : InventoryItems.Find(type);
  if (count) return *count;
  int sum = 0;
  for (ItemType member : GameData::GetItemsByGroup(itemGroup)) sum += GetItemsCount(member);
  return sum;
}

int UserData::GetItemsCount(std::string_view itemName) const {
  if (itemName == "BuyAllUpgrades") return Settings().IsFullyUpgradeDazezudar() ? 1 : 0;
  return GetItemsCount(GameData::GetInventoryItemFromString(itemName),
                       GameData::GetInventoryGroupFromString(itemName));
}

void UserData::AddItem(ItemType type, int count) {
  if (count == 0) return;
  if (type != ItemType::Gem && ResourceOf(type)) {
    RemoveResource(type, -count);
  } else {
    InventoryItems[type] += count;
  }
  EventManager::OnRefreshInvenoryItemCounterEvent.Call();
}

bool UserData::RemoveItem(ItemType type, int count) {
  if (ResourceOf(type)) {
    RemoveResource(type, count);
    return GetItemsCount(type) > 0;
  }
  int* owned = InventoryItems.Find(type);
  if (!owned) return false;
  *owned -= count;
  const bool isLeft = *owned > 0;
  if (!isLeft) InventoryItems.Remove(type);
  EventManager::OnRefreshInvenoryItemCounterEvent.Call();
  return isLeft;
}

void UserData::AddItemByGroup(std::string_view group, int count) {
  const ItemGroup type = GameData::GetInventoryGroupFromString(group);
  const auto& members = GameData::GetItemsByGroup(type);
  if (type == ItemGroup::None) {
    LogInfo("Unknown group {}", group);
  } else if (members.empty()) {
    LogInfo("No intems in group {}", group);
  } else {
    AddItem(members.front(), count);
  }
}

void UserData::RemoveItemByGroup(std::string_view group, int count) {
  const ItemGroup type = GameData::GetInventoryGroupFromString(group);
  if (type == ItemGroup::None) {
    LogInfo("Unknown group {}", group);
    return;
  }
  for (; count > 0; --count) {
    const ItemType member = NextToGive(*this, type);
    if (member == ItemType::None) return LogInfo("Not all chronicle runes removed");
    RemoveItem(member, 1);
  }
}

void UserData::RemoveResource(ItemType type, int amount) {
  const auto resource = ResourceOf(type);
  if (!resource) return;
  Resources[*resource] = static_cast<float>(std::max(0, GetItemsCount(type) - amount));
  if (amount < 0 && type != ItemType::Gem) CurrentDailyQuest.Count(*resource, -amount);
}

void UserData::AddResourceEvent(ResourceType resourceType) {
  int total = GetItemsCount(NameOf(resourceType));
  if (GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::VAZUR3) {
    total += static_cast<int>(SavedActiveLevelData.BoardData.CollectedResources.Get(resourceType));
  }
  TellResource(resourceType, total);
}

void UserData::TryAddItemsForBombAndFirstQuest(ItemType itemType, int itemsNeeded) {
  const auto resource = ResourceOf(itemType);
  if (!resource || itemType == ItemType::Gem) {
    AddItem(itemType, std::max(0, itemsNeeded - GetItemsCount(itemType)));
    return;
  }
  const float missing = static_cast<float>(itemsNeeded) - Resources[*resource];
  if (missing <= 0) return;
  const int extra = GameRandom().Range(3, 25);
  Resources[*resource] += missing + static_cast<float>(extra);
  CurrentDailyQuest.Count(*resource, static_cast<int>(missing) + extra);
}

void UserData::CopyItemsToInventory() {
  // Tools and chest keys stay in their level.
  const auto leaves = [](ItemType item) {
    return !NameOf(item).starts_with("OB_") && !NameOf(item).starts_with("gold_");
  };
  for (const ItemType item : ObstacleItems) {
    if (leaves(item) && item != ItemType::None) AddItem(item, 1);
  }
  std::erase_if(ObstacleItems, leaves);  // so that nothing is added twice
}

void UserData::RemoveResourcesForUpgrade(const UpgradeItem& upgrade) {
  for (std::size_t i = 0; i < upgrade.Price.size(); ++i) {
    const auto type = static_cast<ResourceType>(i);
    Resources[type] -= static_cast<float>(upgrade.Price[i]);
    TellResource(type, static_cast<int>(Resources[type]));
  }
}

void UserData::ReceiveBonusForUpgrade(const UpgradeItem& upgrade) {
  const auto bonus = std::ranges::find(kBonuses, upgrade.BonusType, &Bonus::type);
  if (bonus == std::end(kBonuses)) {
    LogWarning("Unknown bonus {}", NameOf(upgrade.BonusType));
  } else if (bonus->owned) {
    this->*bonus->owned = true;
  } else if (bonus->powerUp != PowerUpType::None) {
    int& state = PowerUpsState[bonus->powerUp];
    state = std::max(state, 0);
  } else {
    ++ChipUpgrades[bonus->chip];
  }
}
