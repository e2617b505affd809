#include "features/resources_strategy.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "app/events/event_manager.h"
#include "app/services.h"
#include "board/match_board.h"
#include "data/daily_quest_manager.h"
#include "data/game_data.h"
#include "data/level_resources.h"
#include "data/level_time.h"
#include "data/user_data.h"

namespace {

constexpr int kKinds = MatchConsts::MaxChipsCount;
constexpr float SHIELDS_FOR_ROYAL_COMMENDATION = 500;

struct ChipCount {
  int matched = 0, blasted = 0;

  // A match of three gives one; each chip more, and each that is blown up, gives another.
  int Worth() const { return blasted + std::max(0, matched - 2); }
};

void FillPowerUpMeters(UserData& player, float amount) {
  for (const auto& [type, state] : player.PowerUpsState) {
    if (type == PowerUpType::None || state <= 0) continue;
    const PowerUpData* data = Catalogue().XMLPowerUpData.Find(type);
    float& meter = player.PowerUpMeter[type];
    if (data && data->Capacity > 0) meter += amount / static_cast<float>(data->Capacity);
    meter = std::min(meter, 1.0f);
  }
}

void CountWood(UserData& player, int amount) {
  constexpr int kMilestone = 500;
  if (player.WoodCollectedLog) return;
  player.WoodCollected += amount;
  if (player.WoodCollected < kMilestone) return;
  TheServices().analytics->Report("wood_500");
  player.WoodCollectedLog = true;
}

// Level 5 takes the player to the broken bridge as soon as there is enough wood for it.
void ShowBridgeOfLevel5(MatchBoard& board, float wood) {
  constexpr float kEnough = 25;
  const UserData& player = board.Player();
  const auto* bridge = board.MatchBoardData().ObstaclesData.Find(1);
  if (board.LevelNumber() == 5 && wood >= kEnough && bridge && !bridge->Unlocked &&
      !TimeStopHold::IsLesson() && player.IsTutorialShowed("Tutorial_72") &&
      !player.IsTutorialShowed("Tutorial_77")) {
    board.Tutorials.OnTutorMoveEventNeeded();
  }
}

void ReceiveResource(MatchBoard& board, ResourceType resource, int amount) {
  UserData& player = board.Player();
  amount = Doubled(board.MatchBoardData(), resource, amount);
  if (resource == ResourceType::Powerup) FillPowerUpMeters(player, static_cast<float>(amount));
  EventManager::OnRepaintPowerUpsMeter.Call();

  GainInLevel(player, resource, amount);
  if (resource == ResourceType::Wood) CountWood(player, amount);
  float total = player.SavedActiveLevelData.BoardData.CollectedResources.Get(resource);
  if (resource <= ResourceType::Stone) {
    total += player.Resources.Get(resource);
    player.CurrentDailyQuest.Count(resource, amount);
  }
  EventManager::OnResourceCollectedEvent.Call(
      {{"type", resource}, {"amount", static_cast<int>(total)}, {"count", amount}});
  if (resource == ResourceType::Wood) ShowBridgeOfLevel5(board, total);
}

// Every five hundred shields make a royal commendation.
void TradeShields(MatchBoard& board, const CellList& cells) {
  UserData& player = board.Player();
  float& shields = player.SavedActiveLevelData.BoardData.CollectedResources[ResourceType::Shield];
  if (shields < SHIELDS_FOR_ROYAL_COMMENDATION) return;
  board.View().PlaySound("notification chime");
  player.RoyalCommendation += std::floor(shields / SHIELDS_FOR_ROYAL_COMMENDATION);
  shields = std::fmod(shields, SHIELDS_FOR_ROYAL_COMMENDATION);

  Vec2 sum;
  float count = 0;
  for (const Cell* cell : cells) {
    if (cell->ChipType != static_cast<int>(ResourceType::Shield) + 1) continue;
    sum = sum + WorldPosOf(cell->BoardPos);
    ++count;
  }
  const Vec2 at = board.Camera().WorldToCanvas(sum / std::max(count, 1.0f));
  EventManager::OnNeedPlusCommedationAnimEvent.Call(
      {{"x", static_cast<int>(at.x)}, {"y", static_cast<int>(at.y)}, {"useOffset", false}});
}

}  // namespace

int Doubled(const MatchBoardData& data, ResourceType resource, int amount) {
  const DoubleResouceTimer& bonus = data.doubleResouceTimerData;
  const bool isDoubled = bonus.isPowerUpRefillTimer && bonus.resourceType == resource;
  return isDoubled ? amount * 2 : amount;
}

int PayPlayer(MatchBoard& board, ResourceType resource, int amount) {
  board.SetBoardValue(BoardValueType::BVT_ReceiveResource, static_cast<int>(resource),
                      static_cast<float>(amount));
  return Doubled(board.MatchBoardData(), resource, amount);
}

void ResourcesStrategy::OnMatch(MatchBoard& board, RefreshType, BoardPos, const CellList& cells) {
  std::array<ChipCount, kKinds> counts;
  CellList flying;
  for (Cell* cell : cells) {
    const int chip = cell->ChipType;
    if (chip < 1 || chip > kKinds) continue;
    ChipCount& count = counts[static_cast<std::size_t>(chip - 1)];
    if (!cell->DestroyedWithBombOrPowerup) flying.push_back(cell);
    ++(cell->DestroyedWithBombOrPowerup ? count.blasted : count.matched);
    board.CountForDailyQuest(DailyQuestManager::KindOfMatch(chip));
  }
  for (int kind = 0; kind < kKinds; ++kind) {
    const int worth = counts[static_cast<std::size_t>(kind)].Worth();
    if (worth == 0) continue;
    ReceiveResource(board, ResourceType{kind}, worth + board.Player().ChipUpgrades.Get(kind));
    if (ResourceType{kind} == ResourceType::Shield) TradeShields(board, cells);
  }
  for (const Cell* cell : flying) {
    const Vec2 at = board.Camera().WorldToCanvas(WorldPosOf(cell->BoardPos));
    EventManager::OnShowAddResourceEffect.Call(
        {{"x", at.x}, {"y", at.y}, {"type", cell->ChipType}});
  }
}

void ResourcesStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int id, float value,
                                   BoardPos) {
  if (type != BoardValueType::BVT_ReceiveResource) return;
  ReceiveResource(board, ResourceType{id}, static_cast<int>(value));
}
