#include "data/save_migration.h"

#include <algorithm>

#include "app/consts.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"

namespace {

constexpr int kOldestVersion = 84;  // older saves are treated like this one
constexpr int kLevelsWithNewArrows = 10;
constexpr int kMostRuneSlots = 100;
constexpr std::int64_t kEndOfCandyCanes = 637430687999999999;  // 8 December 2020

// Older saves have a key for each flag of a cell.
struct OldCell : CellFlags {
  void Fields(FieldVisitor& field) {
    FIELDS(Visible, ContainsUnderBlockerTile, Locked, Enabled, ContainsObstacleArt,
           VisibleOnMiniMap, GlowEffect);
  }
};
struct OldLevel {
  OrderedMap<int, OldCell> Cells;
  void Fields(FieldVisitor& field) { field("Cells", Cells); }
};
struct OldPlayer {
  OldLevel SavedActiveLevelData;
  void Fields(FieldVisitor& field) { field("SavedActiveLevelData", SavedActiveLevelData); }
};
struct OldSave {
  OrderedMap<std::string, OldPlayer> Users;
  void Fields(FieldVisitor& field) { field("Users", Users); }
};

// In each step, `old` has the player's saved fields that today's records lack.
void MakeRoomForTwoLevels(UserData& player, const OldPlayer*) {
  if (player.CurrentLevelNumber > 6) {
    player.CurrentLevelNumber += 2;
    player.LevelsCompleted += 2;
    player.SavedLevel += 2;
  } else if (player.CurrentLevelNumber != 1 && player.IsLevelSaved) {
    player.EyeBallMapOpened = player.IsLevelSaved = player.IsLevelFinished = false;
    player.SavedLevel = -1;
    player.SavedActiveLevelData = {};
    player.InGameMinigamesProgress.clear();
  }
  if (player.randomlevels.size() <= 41) {
    player.randomlevels.insert(player.randomlevels.end(), {41, 42});
    player.randomIndex += 2;
  }
}

template <auto option, bool value>
void Set(UserData& player, const OldPlayer*) {
  player.*option = value;
}

void PackCellFlags(UserData& player, const OldPlayer* old) {
  auto& cells = player.SavedActiveLevelData.Cells;
  if (cells.empty()) return;
  if (!old) {
    LogError("Structure convertation error: username undefined ot not found!");
    return;
  }
  for (auto& [id, cell] : cells) {
    if (const OldCell* flags = old->SavedActiveLevelData.Cells.Find(id)) {
      static_cast<CellFlags&>(cell) = *flags;
    }
  }
}

void DrawNewLevelOrder(UserData& player, const OldPlayer*) {
  if (player.CurrentLevelNumber > 42) player.AddNewRandomLevels();
}

void AddRuneSlots(UserData& player, const OldPlayer*) {
  SavedLevelData& level = player.SavedActiveLevelData;
  const BadgeStatistic& goals = level.BoardData.BadgeStatistic;
  const int missing = goals.ItemsInStonesTotal - goals.ItemsInStonesCollected;
  for (int slot = 0; slot < std::min(missing, kMostRuneSlots); ++slot) {
    if (!level.RunesInUI.Contains(slot)) level.RunesInUI[slot] = "empty";
  }
}

void DropLevelsWithOldArrows(UserData& player, const OldPlayer*) {
  if (player.CurrentLevelNumber <= kLevelsWithNewArrows) player.ClearSavedLevel();
}

void MarkKnownTutorials(UserData& player, const OldPlayer*) {
  constexpr struct {
    int afterLevel;
    const char* tutorial;
  } kKnown[] = {{1, "Tutorial_65"},
                {2, "Tutorial_67"},
                {2, "Tutorial_68"},
                {2, "Tutorial_69"},
                {4, "Tutorial_66"}};
  for (const auto& known : kKnown) {
    if (player.CurrentLevelNumber > known.afterLevel) player.SetTutorialShowed(known.tutorial);
  }
}

// These levels have a new map.
template <int... levels>
void RestartLevels(UserData& player, const OldPlayer*) {
  if (((player.CurrentLevelNumber == levels) || ...)) player.resetLevel = true;
}

void MoveRunesToInventory(UserData& player, const OldPlayer*) {
  for (ItemType rune : player.ChronicleRunes) player.AddItem(rune, 1);
  player.ChronicleRunes.clear();
}

void Nothing(UserData&, const OldPlayer*) {}

void BeginChristmas(UserData& player, const OldPlayer*) {
  player.GiveRewardForTheUpdate = true;
  player.ChristmasUpdateWasActivated = false;
  std::erase(player.CompletedQuests, "CHRISTMASQUESTS.TitleText_1");
}

void TakeEarlyCandyCanes(UserData& player, const OldPlayer*) {
  if (LocalTicks() <= kEndOfCandyCanes) {
    player.InventoryItems.Remove(ItemType::special_item_candy_cane);
  }
}

void RestartAndReplaceLostLevels(UserData& player, const OldPlayer* old) {
  RestartLevels<8, 11, 12, 13, 20>(player, old);
  for (int& level : player.randomlevels) {
    if (level > Consts::LEVELS_COUNT) level = GameRandom().Range(11, Consts::LEVELS_COUNT);
  }
}

void RememberPurchase(UserData& player, const OldPlayer*) {
  if (!player.ShowAds) player.purchase_made = true;
}

void BeginSeasons(UserData& player, const OldPlayer* old) {
  player.LastSuperSaleLevel = player.CurrentLevelNumber;
  BeginChristmas(player, old);
  player.HalloweenUpdateWasActivated = false;
  player.GiveRewardForTheHalloweenUpdate = true;
  std::erase(player.CompletedQuests, "QUESTS.TitleText_Halloween");
}

struct Step {
  void (*change)(UserData& player, const OldPlayer* old);
  bool backup = false;                                 // of the upgraded save
  bool rollBackBefore = false, rollBackAfter = false;  // a second copy in the player's account
};
constexpr Step kSteps[] = {
    {MakeRoomForTwoLevels},               // 84 to 85
    {Set<&UserData::AlwaysMode, false>},  // the player is asked for the mode again
    {PackCellFlags},
    {DrawNewLevelOrder},
    {AddRuneSlots},
    {DropLevelsWithOldArrows},
    {Set<&UserData::GiveRewardForTheUpdate, true>},  // 90 to 91
    {MarkKnownTutorials},
    {Set<&UserData::DirectionArrow, true>},
    {RestartLevels<5, 11>},
    {RestartLevels<3, 4, 8, 10, 12, 14>, false, true},
    {RestartLevels<3, 4, 6>},
    {RestartLevels<3, 4, 5, 11, 15, 18, 22>, true},
    {MoveRunesToInventory, true, false, true},
    {Nothing, true, false, true},
    {BeginChristmas},
    {TakeEarlyCandyCanes},  // 100 to 101
    {Set<&UserData::ShowBonusOffers, true>, true},
    {Set<&UserData::ShowBonusOffers, true>},
    {RestartLevels<11, 18>},
    {RestartAndReplaceLostLevels},
    {Nothing},
    {RememberPurchase},
    {BeginSeasons},  // 107 to 108
};
static_assert(kOldestVersion + std::size(kSteps) == Consts::SETTINGS_STRUCTURE_VERSION);

}  // namespace

void UpgradeToCurrent(StandaloneSavedData& save, const JsonValue& json) {
  if (save.StructureVersion >= Consts::SETTINGS_STRUCTURE_VERSION) return;
  OldSave old;
  FromJson(json, old);
  save.StructureVersion = std::max(save.StructureVersion, kOldestVersion);
  while (save.StructureVersion < Consts::SETTINGS_STRUCTURE_VERSION) {
    const Step& step = kSteps[save.StructureVersion - kOldestVersion];
    BackendClient& backend = *ThePlayerServices().backend;
    if (step.rollBackBefore) backend.MakeRollBackData();
    for (auto& [name, player] : save.Users) step.change(*player, old.Users.Find(player->Name));
    LogInfo("{}->{}", save.StructureVersion, save.StructureVersion + 1);
    ++save.StructureVersion;
    if (step.backup) Settings().CreateUpgradeVersionBackUp(save);
    if (step.rollBackAfter) backend.MakeRollBackData();
  }
}
