#include "economy.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "app/consts.h"
#include "data/game_data.h"
#include "data/level_resources.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "features/cheats/unseen_level.h"
#include "levelitems/match_helper_tools.h"
#include "story/quests/quests_panel_ui_controller.h"
#include "village/tributes/tribute_rules.h"
#include "village/upgrades/upgrade_rules.h"

namespace {

constexpr int kEarliestEnd = 90, kLongestWait = 8, kLongestSilence = 14;  // levels
constexpr int kMostTries = 10, kFirstLevelWithGoal = 4;

using Aim = MoveChooser::Aim;

struct Builder {
  std::string_view who;
  Aim aim;
  float takings = 1;  // multiplies those of each level: gifts and adverts add to them
  bool isOnSchedule = false;
};
constexpr Builder kBuilders[] = {
    {.who = "clears the maps", .aim = Aim::WholeMap, .isOnSchedule = true},
    {.who = "also takes every gift", .aim = Aim::WholeMap, .takings = 1.5f},
    {.who = "finishes with the last rune", .aim = Aim::Runes}};

struct Tally {
  int moves = 0, lost = 0, goals = 0;
};

// A lost level gives nothing, and is tried again.
bool WinLevel(const Builder& builder, Random& seeds, Tally& tally) {
  UserData& player = Player();
  for (auto& [type, state] : player.PowerUpsState) state = state < 0 ? state : 1;  // all in the bar
  for (int tries = 0; tries < kMostTries; ++tries) {
    const UserData before = player;
    BeginLevelResources(player);
    auto level = std::make_unique<UnseenLevel>(player, seeds.Range(1, 1 << 30));
    const CodedPlayer::Report report = level->Play(builder.aim);
    const bool hasGoal = level->Board().MatchBoardData().BadgeStatistic.BonusGoal;
    level.reset();
    if (!report.isWon) {
      ++tally.lost;
      player = before;
      continue;
    }
    tally.moves += report.moves;
    CreditLevelResources(player);
    for (auto& [resource, amount] : player.Resources) {
      amount += (builder.takings - 1) * std::max(0.0f, amount - before.Resources.Get(resource));
    }
    if (++player.CurrentLevelNumber > kFirstLevelWithGoal && hasGoal) {
      ++tally.goals;
      const ResourceType prize = MatchHelperTools::GetRandomResourceType();
      player.Resources[prize] += static_cast<float>(MatchHelperTools::GetResourceCountForPot());
    }
    player.CopyItemsToInventory();
    player.ClearSavedLevel();
    return true;
  }
  return false;
}

bool PayFinishedQuests() {
  UserData& player = Player();
  const std::size_t before = player.CompletedQuests.size();
  for (const std::string& quest : std::vector(player.CurrentQuests)) {
    if (player.IsCanCompleteQuest(quest)) player.CompleteQuest(quest);
  }
  return player.CompletedQuests.size() > before;
}

// A visit that completes a quest starts no new one. A new quest may be payable at once.
void DoQuests() {
  if (PayFinishedQuests() || !IsNewQuestDue(GameRandom())) return;
  Player().SetActiveNextQuest();
  PayFinishedQuests();
}

// Counts the dialogues that are left: each quest has one at its start and one at its end.
struct Story {
  int left = 0, heardAt = 0, longestSilence = 0;

  void Listen(int level) {
    const int before = std::exchange(left, 0);
    for (const QuestType type : {QuestType::Regular, QuestType::Fixed}) {
      for (const Quest& quest : Catalogue().QuestsData.GetQuestsByType(type)) {
        if (Contains(Player().CompletedQuests, quest.QuestId)) continue;
        left += Contains(Player().CurrentQuests, quest.QuestId) ? 1 : 2;
      }
    }
    longestSilence = std::max(longestSilence, level - heardAt);
    if (left != before) heardAt = level;
  }
};

// Returns the buildings that were bought.
std::vector<UpgradeName> VisitVillage() {
  StartTributeTrack();
  Settings().CheckNewUpgrade();
  DoQuests();
  SendTribute(GameRandom());
  std::vector<UpgradeName> bought;
  for (const UpgradeItem& building : Catalogue().UpgradesData.UpgradeItems) {
    if (BuyUpgrade(building.Type)) bought.push_back(building.Type);
  }
  return bought;
}

bool Build(const Builder& builder, std::uint64_t seed) {
  GameRandom().Seed(seed);
  Random seeds(seed);
  Settings().User = std::make_shared<UserData>();
  UserData& player = Player();
  player.SetDefaults();
  fmt::print("A player who {}:\n", builder.who);
  fmt::print(
      "after level  building            unlocked  untold  left: gold   wood  stone  runes\n");
  Tally tally;
  Story story;
  int built = 0, lastBuiltAt = 0, longestWait = 0, level = 0;
  while (built < Consts::MAX_UPGRADES && level < Catalogue().LevelFilesCount) {
    ++level;
    if (!WinLevel(builder, seeds, tally)) {
      fmt::print("Level {} is lost {} times in a row.\n", level, kMostTries);
      return false;
    }
    longestWait = std::max(longestWait, level - lastBuiltAt);
    const std::vector<UpgradeName> buildings = VisitVillage();
    story.Listen(level);
    for (const UpgradeName building : buildings) {
      lastBuiltAt = level;
      fmt::print("{:11}  {:2} {:16} {:8}  {:6}  {:10}  {:5}  {:5}  {:5}\n", level, ++built,
                 NameOf(building), player.UpgradesProgress.size(), story.left,
                 player.GetItemsCount("Gold"), player.GetItemsCount("Wood"),
                 player.GetItemsCount("Stone"), player.GetItemsCount("ChronicleRune"));
      std::fflush(stdout);
    }
  }
  const bool isVillageOk =
      built == Consts::MAX_UPGRADES && level >= kEarliestEnd && longestWait <= kLongestWait;
  const int afterTheEnd = 1;  // the thanks for the village
  const bool isStoryOk = story.left <= afterTheEnd && story.longestSilence <= kLongestSilence;
  const bool isOk = (!builder.isOnSchedule || isVillageOk) && isStoryOk;
  fmt::print(
      "Seed {}: {} buildings after {} levels, at most {} levels apart; {} moves a level, {} bonus "
      "goals, {} quests, {} levels lost. The story pauses for up to {} levels, and {} of its "
      "dialogues are left.{}\n",
      seed, built, level, longestWait, tally.moves / level, tally.goals,
      player.CompletedQuests.size(), tally.lost, story.longestSilence, story.left,
      isOk ? "" : " FAILS");
  return isOk;
}

}  // namespace

bool CheckEconomy(std::uint64_t seed) {
  bool isOk = true;
  for (const Builder& builder : kBuilders) isOk &= Build(builder, seed);
  return isOk;
}
