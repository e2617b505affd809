#include "goals.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <string>

#include "app/consts.h"
#include "app/events/event_manager.h"
#include "data/chip_sequence.h"
#include "data/game_data.h"
#include "features/bonus_goal_strategy.h"
#include "features/cheats/unseen_level.h"
#include "levelitems/powerups/jump_charge.h"

namespace {

using Target = MoveChooser::Target;

// The coded player doesn't plan: a player who thinks ahead reaches a goal more often.
constexpr int kPlays = 20, kFewest = 3;

// A player with the usual number of buildings for this level, and half-charged power-ups.
UserData OrdinaryBuilder(int level) {
  constexpr int kLevelsOfVillage = 100;
  UserData player;
  player.CurrentLevelNumber = level;
  const int buildings = std::min(level, kLevelsOfVillage) * Consts::MAX_UPGRADES / kLevelsOfVillage;
  const auto& all = Catalogue().UpgradesData.UpgradeItems;
  std::for_each_n(all.begin(), buildings,
                  [&](const UpgradeItem& building) { player.ReceiveBonusForUpgrade(building); });
  for (auto& [type, state] : player.PowerUpsState) {
    if (state < 0) continue;
    state = 1;
    player.PowerUpMeter[type] = 0.5f;
  }
  return player;
}

// Plays for the bonus goal, and does the work of the panels around the board.
class GoalPlay {
 public:
  GoalPlay(int number, std::uint64_t seed)
      : _player(OrdinaryBuilder(number)),
        _level(_player, seed),
        _goal(ParseBonusGoal(Board().BonusGoal)),
        _random(seed),
        _target(WhatLeadsToGoal()) {
    _sequence.Deal(MatchConsts::MaxChipsCount, _random);
    _events.On(EventManager::OnBonusGoalShowAnim, [this](const EventData& data) {
      if (!data.Has("hiddenAreaAnim")) _target = {};
    });
    _events.On(EventManager::OnMatchSwapEvent, [this](const EventData& data) {
      CountForSequence(data.Get<int>("typeA"), data.Get<int>("typeB"));
    });
    _events.On(EventManager::OnResourceCollectedEvent, [this](const EventData& data) {
      JumpCharge(_player).Gain(data.Get<ResourceType>("type"), data.Get("count", 0));
      Jump();
      if (_goal.goal == BonusGoalNames::UseEveryPowerup) UsePowerUps();
    });
  }

  bool ReachesItWithAllRunes() {
    _level.Play(MoveChooser::Aim::WholeMap, CodedPlayer::Skill::Best, &_target);
    const BadgeStatistic& goals = Board().MatchBoardData().BadgeStatistic;
    return goals.BonusGoal && goals.ItemsInStonesCollected == goals.ItemsInStonesTotal;
  }
  MatchBoard& Board() { return _level.Board(); }

 private:
  // Empty for jumps and cascades, which need no special moves.
  Target WhatLeadsToGoal() {
    using enum BonusGoalNames;
    const auto ground = [](TileType type) {
      return Target{.place = [type](const Cell& cell) { return cell.TileType == type; }};
    };
    const auto chips = [](float worth, auto isWanted) {
      return Target{.chip = [=](const Cell& cell) { return isWanted(cell) ? worth : 0; }};
    };
    switch (_goal.goal) {
      case ClearSand:
        return ground(TileType::TT_Sand);
      case ClearGrass:
        return ground(TileType::TT_Grass);
      case ClearDirt:
        return ground(TileType::TT_Ground);
      case ExploreMap:
      case FindHiddenArea:  // nobody knows where it is
        return {.place = [](const Cell& cell) { return !cell.IsOnMiniMap(); }};
      case FindAllHiddenItems:
        return {.place = [](const Cell& cell) { return cell.GlowEffect && cell.CanContainItem(); }};
      case Resource_X:
        return chips(5, [this](const Cell& cell) { return IsLacking(ResourceOf(cell)); });
      case UseEveryPowerup:
        return chips(5, [](const Cell& cell) { return ResourceOf(cell) == ResourceType::Powerup; });
      case Sequences_X:
      case SequencesInRow:
        return chips(30, [this](const Cell& cell) {  // any other match may break it
          return cell.ChipType == _sequence.Expected();
        });
      default:
        return {};
    }
  }

  static ResourceType ResourceOf(const Cell& cell) { return ResourceType{cell.ChipType - 1}; }

  bool IsLacking(ResourceType resource) const {
    const auto& gained = _player.SavedActiveLevelData.BoardData.GainedResources;
    return resource >= ResourceType::Gold && resource <= ResourceType::Stone &&
           gained.Get(resource) < static_cast<float>(_goal.value);
  }

  void CountForSequence(int chipA, int chipB) {
    if (_sequence.OnMatch(chipA, chipB) != ChipSequence::Outcome::Complete) return;
    const auto tell = [](const char* goal) {
      EventManager::OnBonusGoalAchieved.Call({{"type", goal}});
    };
    if (_sequence.Completed == _goal.value) tell("sequences");
    if (_sequence.InARow == 3) tell("sequencesinrow");
    _sequence.Deal(MatchConsts::MaxChipsCount, _random);
  }

  void Jump() {
    if (JumpCharge(_player).Value() < 1) return;
    JumpCharge(_player).Spend();
    Board().SetBoardValue(BoardValueType::BVT_MovingToNewBoard);
  }

  void UsePowerUps() {
    for (auto& [type, charge] : _player.PowerUpMeter) {
      if (charge < 1) continue;
      charge = 0;
      Board().MatchBoardData().UsedPowerupsHistory.push_back(type);
      Board().SetBoardValue(BoardValueType::BVT_PowerUpUsed, static_cast<int>(type));
    }
  }

  UserData _player;
  UnseenLevel _level;
  BonusGoal _goal;
  Random _random;
  ChipSequence _sequence;
  Target _target;
  EventListener _events;
};

}  // namespace

bool CheckBonusGoals(const std::vector<int>& levels) {
  fmt::print("level  reached  bonus goal\n");
  bool isOk = true;
  for (const int level : levels) {
    std::string goal;
    int reached = 0;
    for (int seed = 1; seed <= kPlays; ++seed) {
      GoalPlay play(level, static_cast<std::uint64_t>(seed));
      goal = play.Board().BonusGoal;
      if (goal.empty()) break;
      reached += play.ReachesItWithAllRunes();
    }
    if (goal.empty()) continue;
    const bool isFair = reached >= kFewest;
    fmt::print("{:5}  {:5} %  {}{}\n", level, reached * 100 / kPlays, goal,
               isFair ? "" : "  FAILS");
    std::fflush(stdout);
    isOk &= isFair;
  }
  return isOk;
}
