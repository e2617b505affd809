/*
 * Keeps one daily quest going for the player, with a shuffled queue of those to follow; both live
 * in the player's UserData. Progress events go straight to the current quest. No timer runs here:
 * an expired quest is replaced when a caller asks through TryGenerateNewQuest or
 * IsDailyQuestReadyToComplete. IssueNextQuest then takes the first workable quest from the queue,
 * refills the queue if it has none, and may put a seasonal quest in its place.
 */
#include "data/daily_quest_manager.h"

#include <algorithm>
#include <array>

#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "data/waits.h"
#include "engine/basics/random.h"
#include "engine/machine/platform.h"

namespace {

using enum DailyQuestType;
using Prize = DailyRewardType;

// Both limits can be drawn. A kind with isQueued false stays out of the queue, but its limits
// still serve GetQuestAmount.
struct Kind {
  DailyQuestType type;
  int least, most;
  bool isQueued = true;
};
constexpr Kind kKinds[] = {
    {Win_X_levels, 3, 6},
    {Collect_X_Gold, 500, 1250},
    {Collect_X_Stone, 500, 1250},
    {Collect_X_Wood, 500, 1250},
    {Match_X_GoldPieces, 250, 600},
    {Match_X_StonePieces, 250, 600},
    {Match_X_WoodPieces, 250, 600},
    {Match_X_ShiledPieces, 250, 600},
    {Match_X_BlueBottlePieces, 250, 600},
    {Create_X_Match4, 40, 85},
    {Create_X_Match5, 25, 65},
    {SwapBombsOrAmphorasTogether_X_Times, 8, 20},
    {Destroy_X_ExplosivesViaOtherCreatedExplosives, 16, 30},
    {Destroy_X_Crates, 80, 200},
    {Destroy_X_CratesWithCreatedExplosives, 12, 25},
    {Destroy_X_CratesWithPowerUps, 40, 65},
    {Create_X_Sequences, 16, 30},
    {Jump_X_Times, 10, 20},
    {Clear_X_ResourceVeins, 6, 14},
    {Open_X_TreasureChests, 6, 14},
    {Find_X_HiddenAreas, 2, 4, false},  // a day's levels don't have that many
    {Use_X_PowerUps, 12, 24},
    {Complete_X_Quests, 3, 6},
    {Complete_X_BonusGoals, 3, 6},
    {Collect_X_Pumpkins, 2, 5, false},
    {Collect_X_Candies, 2, 5, false},
};
constexpr int kLastLevelOfFirstQuest = 3;

// The upper limit is raised by one so that `most` itself can come up: Between(3, 6) gives 3, 4, 5
// or 6.
int Between(int least, int most) {
  return GameRandom().Range(least, most + 1);
}

DailyRewardType OneOf(std::initializer_list<DailyRewardType> types) {
  return GameRandom().Pick(types);
}

DailyReward RewardOf(DailyRewardType type, int amount) {
  return {.RewardType1 = type, .Amount1 = amount};
}

bool WaitsForClaim(const DailyQuest& quest) {
  return !quest.IsCompleted && quest.CurrentAmount >= quest.RequiredAmount;
}

// The first queued quest that the player can work on: villagers may not have asked for anything.
auto NextQuest(UserData& player) {
  // A quest passed over here stays in the queue and can be picked once CurrentQuests has entries.
  return std::ranges::find_if(player.DailyQuestsQueue, [&player](const DailyQuest& quest) {
    return quest.QuestType != Complete_X_Quests || !player.CurrentQuests.empty();
  });
}

// Queues every kind once, and makes sure that the current kind doesn't come next.
void GenerateNewQueue(UserData& player) {
  std::vector<DailyQuest>& queue = player.DailyQuestsQueue;
  queue.clear();
  for (const Kind& kind : kKinds) {
    if (!kind.isQueued) continue;
    DailyQuest& quest = queue.emplace_back();
    quest.QuestType = kind.type;
    quest.RequiredAmount = DailyQuestManager::GetQuestAmount(kind.type);
    quest.Reward = DailyQuestManager::GetRandomReward();
  }
  // Only the first workable quest counts, not simply the front of the queue. The loop can end
  // because each kind is queued once, and NextQuest finds something because most kinds don't
  // depend on CurrentQuests.
  do {
    GameRandom().Shuffle(queue);
  } while (NextQuest(player)->QuestType == player.CurrentDailyQuest.QuestType);
}

// In a season every other quest asks for the season's item.
DailyQuestType SeasonalKindAfter(DailyQuestType last) {
  const GameManager* game = GameManager::Instance();
  if (!game) return None;
  // A season's kind is refused right after itself, which gives the alternation: pumpkins, a queued
  // quest, pumpkins again. If both flags are set, pumpkins and candies take turns instead.
  if (game->HalloweenQuestIsAvailable && last != Collect_X_Pumpkins) return Collect_X_Pumpkins;
  if (game->ChristmasQuestIsAvailable && last != Collect_X_Candies) return Collect_X_Candies;
  return None;
}

void IssueNextQuest(UserData& player) {
  // Older releases queued this kind.
  std::erase_if(player.DailyQuestsQueue,
                [](const DailyQuest& quest) { return quest.QuestType == Find_X_HiddenAreas; });
  // Testing for an empty queue would not be enough: a lone Complete_X_Quests may remain while
  // CurrentQuests is empty.
  if (NextQuest(player) == player.DailyQuestsQueue.end()) GenerateNewQueue(player);
  const auto first = NextQuest(player);
  // Copied first, because the erase below invalidates the iterator.
  DailyQuest next = *first;
  player.DailyQuestsQueue.erase(first);
  if (next.QuestType == Complete_X_Quests) {  // all that are open
    // Replaces the amount drawn when the queue was built: with two open quests the player needs 2.
    // It is at least 1, since NextQuest skips this kind when none are open.
    next.RequiredAmount = static_cast<int>(player.CurrentQuests.size());
  }

  const DailyQuestType seasonal = SeasonalKindAfter(player.CurrentDailyQuest.QuestType);
  // The seasonal quest overwrites the one just taken from the queue, so that kind is used up until
  // the next refill.
  if (seasonal != None) {
    next.QuestType = seasonal;
    next.RequiredAmount = DailyQuestManager::GetQuestAmount(seasonal);
    next.Reward = DailyQuestManager::GetRewardEventDailyQuest(next.RequiredAmount);
  }
  next.ValidToTicks = LocalTicks() + kTicksPerDay;
  player.CurrentDailyQuest = next;
  player.ShowTextMarkNEW = true;
  // Called last, so that listeners find the new quest already in place.
  EventManager::OnNewDailyQuestGenerated.Call();
}

}  // namespace

void DailyQuestManager::OnDailyQuestEvent(DailyQuestType questType, int amount) {
  Player().CurrentDailyQuest.Count(questType, amount);
}

void DailyQuestManager::OnCollectResource(ResourceType resource, int amount) {
  Player().CurrentDailyQuest.Count(resource, amount);
}

DailyQuestType DailyQuestManager::KindOfMatch(int chipType) {
  constexpr std::array kByChip = {Match_X_GoldPieces, Match_X_WoodPieces, Match_X_StonePieces,
                                  Match_X_BlueBottlePieces, Match_X_ShiledPieces};
  // Chip types count from 1, so type 1 is gold and type 5 is Match_X_ShiledPieces. Type 0 becomes
  // -1 and wraps to a huge index, so the one comparison below rejects values on both sides of the
  // range.
  const auto index = static_cast<std::size_t>(chipType - 1);
  return index < kByChip.size() ? kByChip[index] : None;
}

void DailyQuestManager::TryGenerateNewQuest() {
  UserData& player = Player();
  DailyQuest& quest = player.CurrentDailyQuest;
  if (player.CurrentLevelNumber <= kLastLevelOfFirstQuest || WaitsForClaim(quest)) return;
  if (TicksLeft(quest.ValidToTicks, kTicksPerDay) < 0) IssueNextQuest(player);
}

bool DailyQuestManager::IsDailyQuestReadyToComplete() {
  TryGenerateNewQuest();
  return WaitsForClaim(Player().CurrentDailyQuest);
}

void DailyQuestManager::RemoveQuestfromQueue(DailyQuestType dailyQuestToRemove) {
  UserData& player = Player();
  const auto isRemoved = [&](const DailyQuest& quest) {
    return quest.QuestType == dailyQuestToRemove;
  };
  // The current quest goes first, whatever its progress, so that a rebuilt queue is compared with
  // its successor. The queue is then rebuilt rather than filtered, and the seasonal kinds don't
  // return because they are not queued.
  if (isRemoved(player.CurrentDailyQuest)) IssueNextQuest(player);
  if (std::ranges::any_of(player.DailyQuestsQueue, isRemoved)) GenerateNewQueue(player);
}

// Draws anew on each call, so the result has to be stored with the quest. A kind without a row in
// kKinds gives 0.
int DailyQuestManager::GetQuestAmount(DailyQuestType questType) {
  const Kind* kind = std::ranges::find(kKinds, questType, &Kind::type);
  return kind == std::end(kKinds) ? 0 : Between(kind->least, kind->most);
}

DailyReward DailyQuestManager::GetRandomReward() {
  const float draw = GameRandom().Share();
  // The limits are tested from the top down: a draw of 0.6 gives one refill, 0.3 gives 3 to 6
  // gems, and 0.1 gives 150 to 300 of a resource.
  if (draw > 0.55f) return RewardOf(OneOf({Prize::DRT_Refill_PowerUp, Prize::DRT_Refill_Timer}), 1);
  if (draw > 0.15f) return RewardOf(Prize::DRT_Gem, Between(3, 6));
  const DailyRewardType resource = OneOf({Prize::DRT_Gold, Prize::DRT_Wood, Prize::DRT_Stone});
  return RewardOf(resource, Between(150, 300));
}

DailyReward DailyQuestManager::GetRewardEventDailyQuest(int pieces) {
  const DailyRewardType type =
      OneOf({Prize::DRT_Refill_PowerUp, Prize::DRT_Gem, Prize::DRT_Refill_Timer});
  // The reward grows with the pieces asked for: 5 pieces give 15 gems or 3 refills. For 2 pieces
  // the subtraction leaves 0, so the minimum of one refill applies.
  return RewardOf(type, type == Prize::DRT_Gem ? pieces * 3 : std::max(pieces - 2, 1));
}
