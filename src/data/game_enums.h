#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/files/fields.h"

// Enumerations that the whole game shares. Players' saves contain their numbers; data files,
// remote values and the names of pictures contain their names. Change neither.

enum class ItemType {
  None = -1,
  // Currencies and resources
  Gem,
  Gold,
  Wood,
  Stone,
  // Instant power-ups
  Insta_bomb,
  Insta_jump,
  Insta_lightning,
  Insta_wind,
  Insta_zoom,
  Insta_tornado,
  Insta_morningstar,
  // Tools that remove an obstacle
  OB_crank_wheel,
  OB_gate_amulet,
  OB_grappling_hook,
  OB_hatchet,
  OB_knife,
  OB_machete,
  OB_pickaxe,
  OB_raft,
  OB_rope,
  OB_rope_bridge,
  OB_torch,
  OB_torch_wo_fire,
  OB_wood,
  // Resource pieces
  RP_gold,
  RP_stone,
  RP_wood,
  // Keys
  gold_treasure_chest_key,
  deprecated_silver_treasure_chest_key,
  // Runes
  CronicleRune1,
  CronicleRune2,
  CronicleRune3,
  CronicleRune4,
  CronicleRune5,
  CronicleRune6,
  CronicleRune7,
  CronicleRune8,
  CronicleRune9,
  CronicleRune10,
  // Things to find
  anvil,
  arrows,
  ball_of_yarn,
  bandage,
  blackgum_sap,
  book,
  boots,
  bow,
  bread,
  breastplate,
  bundle_of_sticks,
  cake,
  compass,
  crest,
  dagger,
  dynamite,
  empty_bottle,
  fiddle,
  fish,
  flint,
  gatekeeper_lineage,
  greaves,
  halberd,
  hammer,
  helmet,
  hemlock_dew,
  horseshoe,
  house_medallion_1,
  house_medallion_2,
  house_medallion_3,
  house_medallion_4,
  journal,
  lantern,
  lute,
  lyre,
  magnifying_glass,
  matches,
  meat,
  metal_ore,
  muffin,
  nails,
  necklace,
  oil_can,
  pan_flute,
  quiver,
  scroll,
  sextant,
  shield,
  spear,
  staff,
  straw_bunch,
  item_string,
  sword,
  telescope,
  trillium_root,
  vase,
  map,
  // Later additions
  OB_stone,
  Insta_universal,
  refill_powerup,
  refill_timer,
  special_item_candy_cane,
  special_item_pumpkin,
};

enum class ItemGroup { None = -1, armor, food, weapons, instrument, ChronicleRune };

enum class ResourceType { Gold, Wood, Stone, Powerup, Shield };

// The resource that an item counts as, if any; gems count as gold.
std::optional<ResourceType> ResourceOf(ItemType type);

enum class PowerUpType { None, Bomb, Boots, Lightning, Wind, Zoom, Tornado, Morningstar };

enum class DailyRewardType {
  None = -1,
  DRT_Gem,
  DRT_Gold,
  DRT_Wood,
  DRT_Stone,
  DRT_Refill_PowerUp,
  DRT_Refill_Timer,
};

enum class ShopItemType {
  None = -1,
  BagOfGems,
  SatchelOfGems,
  BoxOfGems,
  CrateOfGems,
  ChestOfGems,
  StorehouseOfGems,
  PhoenixFeather,
  PhoenixFeathers3,
  PhoenixFeathers5,
  PhoenixFeathers9,
  GoldChestKey,
  SlotToken,
  SlotTokens3,
  SlotTokens10,
  TradeTicket,
  TradeTickets3,
  TradeTickets10,
  FlashSale,
  TrunkOfGems,
  VaultOfGems,
  ApprenticeTreasurePack,
  JourneymanTreasurePack,
  RevavodivrTreasurePack,
  ChampionTreasurePack,
};

// The buildings of the village
enum class UpgradeName {
  None = -1,
  Amphitheatre,
  ArchedEntrance,
  Benches,
  BulletinBoard,
  Bushes,
  ChoppingBlock,
  Courtyard,
  Dock,
  Easel,
  Flowerpots,
  Fountain,
  Garden,
  House1,
  House2,
  IronFence,
  Lampposts,
  MapBoard,
  Pond,
  RockWall,
  Shop,
  Stairs,
  Statue,
  Stove,
  Treehouse,
  Trees,
  Walkway1,
  Walkway2,
  Well,
  Workbench,
  Trees2,
};

// What a finished building gives the player
enum class UpgradeBonus {
  None = -1,
  BonusUpgradeSevenPowerUps,
  BonusUpgradeNineHigherLvlMach3Pieces,
  BonusUpgradeThreeHigherLvlJumpMeterPieces,
  BonusUpgradeThreeHigherLvlPowerUpPieces,
  BonusUpgradeStackJumpBonus,
  BonusUpgradeSequencer,
  BonusUpgradeExtractor,
  BonusUpgradeMap,
  BonusUpgradeSpawner,
  BonusUpgradeTreasureChest,
  BonusUpgradePowerSlot,
  BonusUpgradeCompass,
  BonusUpgradeBomb,
  BonusUpgradeJump,
  BonusUpgradeLightning,
  BonusUpgradeWind,
  BonusUpgradeZoom,
  BonusUpgradeTornado,
  BonusUpgradeMorningstar,
  BonusUpgradeGoldPiece2,
  BonusUpgradeJumpPiece2,
  BonusUpgradePowerUpPiece2,
  BonusUpgradeStonePiece2,
  BonusUpgradeWoodPiece2,
  BonusUpgradeWoodPiece3,
  BonusUpgradeWoodPiece4,
  BonusUpgradePowerUpPiece3,
  BonusUpgradePowerUpPiece4,
  BonusUpgradeJumpPiece3,
  BonusUpgradeJumpPiece4,
  BonusUpgradeStonePiece3,
  BonusUpgradeStonePiece4,
  BonusUpgradeGoldPiece3,
  BonusUpgradeGoldPiece4,
};

enum class EMinigameType {
  None = -1,
  Glyphs,
  LockPicking,
  LightCave,
  WireRevude,
  MoveWater,
  BridgeBuilder,
  Castle,
  Pipes,
  Difference,
  InvisiblePainting,
  Vezuveder,
  Bloomsday,
  RovivArazi,
  Pokitaire,
};

enum class DailyQuestType {
  None = -1,
  Win_X_levels,
  Collect_X_Gold,
  Collect_X_Stone,
  Collect_X_Wood,
  Match_X_GoldPieces,
  Match_X_StonePieces,
  Match_X_WoodPieces,
  Match_X_ShiledPieces,
  Match_X_BlueBottlePieces,
  Create_X_Match4,
  Create_X_Match5,
  SwapBombsOrAmphorasTogether_X_Times,
  Destroy_X_ExplosivesViaOtherCreatedExplosives,
  Destroy_X_Crates,
  Destroy_X_CratesWithCreatedExplosives,
  Destroy_X_CratesWithPowerUps,
  Create_X_Sequences,
  Jump_X_Times,
  Clear_X_ResourceVeins,
  Open_X_TreasureChests,
  Find_X_HiddenAreas,
  Use_X_PowerUps,
  Complete_X_Quests,
  Complete_X_BonusGoals,
  Collect_X_Pumpkins,
  Collect_X_Candies,
};

enum class QuestType { Regular, Fixed, Random, Christmas, Halloween };

// Villagers who give quests
enum class QuestGiver {
  Alonso,
  Coralie,
  Darrin,
  Deverell,
  Jezel,
  Jovan,
  Keeley,
  Lukas,
  Marcella,
  Sarah,
};

std::span<const EnumName> NamesOf(ItemType);
std::span<const EnumName> NamesOf(ItemGroup);
std::span<const EnumName> NamesOf(ResourceType);
std::span<const EnumName> NamesOf(PowerUpType);
std::span<const EnumName> NamesOf(DailyRewardType);
std::span<const EnumName> NamesOf(ShopItemType);
std::span<const EnumName> NamesOf(UpgradeName);
std::span<const EnumName> NamesOf(UpgradeBonus);
std::span<const EnumName> NamesOf(EMinigameType);
std::span<const EnumName> NamesOf(DailyQuestType);
std::span<const EnumName> NamesOf(QuestType);
std::span<const EnumName> NamesOf(QuestGiver);

// The value with that name; `None` (-1) if there is none.
template <class T>
T EnumFromName(std::string_view name) {
  const EnumName* found = FindEnumName(NamesOf(T()), name);
  return static_cast<T>(found ? found->value : -1);
}
bool EqualsIgnoringCase(std::string_view a, std::string_view b);  // ASCII only
const EnumName* FindEnumNameIgnoringCase(std::span<const EnumName> names, std::string_view name);
template <class T>
T EnumFromAnyCase(std::string_view name) {
  const EnumName* found = FindEnumNameIgnoringCase(NamesOf(T()), name);
  return static_cast<T>(found ? found->value : -1);
}

// "" if the number has no name.
std::string_view NameOfValue(std::span<const EnumName> names, int value);
template <HasEnumNames T>
std::string_view NameOf(T value) {
  return NameOfValue(NamesOf(value), static_cast<int>(value));
}
