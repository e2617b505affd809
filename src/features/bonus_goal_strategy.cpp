#include "features/bonus_goal_strategy.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "board/match_board.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "features/item_kinds.h"

namespace {

struct GoalKind {
  std::string_view name;
  bool hasValue;
  std::string_view achievedBy;  // the "type" of the event that reports it
  std::string_view ground;      // text key of the ground to clear
};

// In the order of BonusGoalNames. If a text starts with several names, the last one counts.
constexpr std::array<GoalKind, 12> kGoals = {{
    {"clearsand", false, "sandCleared", "BonusGoal.sand"},
    {"cleargrass", false, "grassCleared", "BonusGoal.grass"},
    {"cleardirt", false, "dirtCleared", "BonusGoal.dirt"},
    {"exploremap", false, "entireMap", ""},
    {"jump", true, "", ""},
    {"sequences", true, "sequences", ""},
    {"resources", true, "", ""},
    {"findhiddenarea", false, "", ""},
    {"useeverypowerup", false, "", ""},
    {"cascade5", false, "", ""},
    {"sequencesinrow", false, "sequencesinrow", ""},
    {"findallhiddenitems", false, "itemsCollected", ""},
}};

const GoalKind& KindOf(const BonusGoal& goal) {
  return kGoals[static_cast<std::size_t>(goal.goal)];
}

std::string TextOf(const BonusGoal& goal) {
  const GoalKind& kind = KindOf(goal);
  if (!kind.ground.empty()) {
    return Localer::GetText("BonusGoal.clear", Localer::GetText(kind.ground));
  }
  const std::string key = "BonusGoal." + std::string(kind.name);
  return kind.hasValue ? Localer::GetText(key, goal.value) : Localer::GetText(key);
}

// For panels around the board, which count some goals.
void SendBonusGoal(const BonusGoal& goal) {
  EventData data;
  if (goal.goal == BonusGoalNames::Sequences_X) {
    data = {{"sequences", goal.name}, {"count", goal.value}};
  } else if (goal.goal == BonusGoalNames::SequencesInRow) {
    data.Set(goal.name, goal.name);
  }
  EventManager::OnSendBonusGoal.Call(data);
}

bool HasUsedEveryPowerUp(MatchBoard& board) {
  return std::ranges::all_of(board.Player().PowerUpsState, [&board](const auto& powerUp) {
    const auto& [type, state] = powerUp;
    return state < 0 || Contains(board.MatchBoardData().UsedPowerupsHistory, type);
  });
}

}  // namespace

BonusGoal ParseBonusGoal(std::string_view text) {
  BonusGoal goal;
  for (std::size_t i = 0; i < kGoals.size(); ++i) {
    if (text.starts_with(kGoals[i].name)) {
      goal = {BonusGoalNames{static_cast<int>(i)}, kGoals[i].name, 0};
    }
  }
  const std::size_t dash = text.find('_');
  if (goal.goal == BonusGoalNames::Empty || dash == std::string_view::npos) return goal;
  const std::string_view number = text.substr(dash + 1);
  const auto [end, error] =
      std::from_chars(number.data(), number.data() + number.size(), goal.value);
  if (error == std::errc() && end == number.data() + number.size()) return goal;
  LogError("The bonus goal \"{}\" has no whole number after its name", text);
  return {};
}

void BonusGoalStrategy::OnInit(MatchBoard& board) {
  _events.On(EventManager::OnBonusGoalAchieved,
             [this, &board](const EventData& data) { OnBonusGoalAchieved(board, data); });
  _events.On(EventManager::OnResourceCollectedEvent, [this, &board] { CountResources(board); });
  const bool hasNoPowerUp =
      board.BonusGoal == "useeverypowerup" && !IsAnyPowerupUnlocked(board.Player());
  const UserData& player = board.Player();
  _completedBonus = player.IsCurrentLevelSaved() &&
                    player.SavedActiveLevelData.BoardData.BadgeStatistic.BonusGoal;
  _active = ParseBonusGoal(hasNoPowerUp ? "exploremap" : std::string_view(board.BonusGoal));
  board.BonusGoalText = "";
  if (_active.goal == BonusGoalNames::Empty) return;
  board.BonusGoalText = TextOf(_active);
  if (_active.goal == BonusGoalNames::ExploreMap) board.Exploration.entiremap = true;
  SendBonusGoal(_active);
}

void BonusGoalStrategy::CountResources(MatchBoard& board) {
  if (_active.goal != BonusGoalNames::Resource_X) return;
  const auto& gained = board.Player().SavedActiveLevelData.BoardData.GainedResources;
  const auto isEnough = [&](ResourceType resource) {
    return gained.Get(resource) >= static_cast<float>(_active.value);
  };
  if (isEnough(ResourceType::Gold) && isEnough(ResourceType::Wood) &&
      isEnough(ResourceType::Stone)) {
    ShowBonusGoalCompleted(board);
  }
}

void BonusGoalStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) {
  using enum BoardValueType;
  const auto isAchieved = [&] {
    switch (_active.goal) {
      case BonusGoalNames::Jump_X:
        return type == BVT_MovingToNewBoard &&
               ++board.Player().SavedActiveLevelData.Jumps >= _active.value;
      case BonusGoalNames::UseEveryPowerup:
        return type == BVT_PowerUpUsed && HasUsedEveryPowerUp(board);
      case BonusGoalNames::Cascade5:
        return type == BVT_CascadeWith5MatchesCreated;
      default:
        return false;
    }
  };
  if (isAchieved()) ShowBonusGoalCompleted(board);
}

void BonusGoalStrategy::OnBonusGoalAchieved(MatchBoard& board, const EventData& data) {
  constexpr float kPause = 0.2f, kPauseForHiddenArea = 4;
  if (data.Has("HiddenArea")) {
    board.View().PlaySound("sequence_complete");
    EventManager::OnBonusGoalShowAnim.Call({{"hiddenAreaAnim", true}});
    if (_active.goal != BonusGoalNames::FindHiddenArea) return;
    return AfterOrAtSave(kPauseForHiddenArea, [this, &board] { ShowBonusGoalCompleted(board); });
  }
  const std::string type = data.Get<std::string>("type");
  if (_active.goal == BonusGoalNames::Empty || type.empty() || type != KindOf(_active).achievedBy) {
    return;
  }
  AfterOrAtSave(kPause, [this, &board] { ShowBonusGoalCompleted(board); });
}

void BonusGoalStrategy::ShowBonusGoalCompleted(MatchBoard& board) {
  if (std::exchange(_completedBonus, true)) return;
  board.MatchBoardData().BadgeStatistic.BonusGoal = true;
  board.View().PlaySound("bonus_goal_complete");
  EventManager::OnBonusGoalShowAnim.Call();
  _active = {};
  board.CountForDailyQuest(DailyQuestType::Complete_X_BonusGoals);
}
