#include "levelitems/offers/level_bonus.h"

#include <array>

#include "app/consts.h"
#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/basics/random.h"
#include "levelitems/powerups/power_up_charges.h"

namespace {

using Kind = LevelBonus::Kind;

struct BonusRow {
  std::string_view caption, picture, statistic;
  std::string_view subject = {};  // a text's key, for the caption and for the event
  ResourceType resource = {};
};

// In the order of the kinds
constexpr std::array<BonusRow, 7> kRows = {{
    {"refill_powerup_video", "", ""},
    {"double_resource_video", "double_wood", "doublewood", "wood", ResourceType::Wood},
    {"double_resource_video", "double_stone", "doublestone", "stone", ResourceType::Stone},
    {"double_resource_video", "double_gold", "doublegold", "gold", ResourceType::Gold},
    {"rune_map_video", "rune_map", "runemap"},
    {"bonus_time_video", "stopped_clock", "plus2minutes"},
    {"bonus_move_video", "extra_moves", "plus2minutes"},
}};

const BonusRow& RowOf(Kind kind) {
  return kRows[static_cast<std::size_t>(kind)];
}

}  // namespace

LevelBonus LevelBonus::Draw(const UserData& player, const std::vector<PowerUpType>& unfilled,
                            Random& random) {
  constexpr int kFirstLevelOfAll = 9;
  const bool isOfferedAll = player.CurrentLevelNumber >= kFirstLevelOfAll;
  const bool canBuild = Settings().GetUpgradeProgressCount() < Consts::MAX_UPGRADES;
  std::vector<Kind> kinds;
  if (!unfilled.empty()) kinds = {Kind::PowerUp};
  if (canBuild || !isOfferedAll)
    kinds.insert(kinds.end(), {Kind::DoubleWood, Kind::DoubleStone, Kind::DoubleGold});
  if (isOfferedAll) kinds.insert(kinds.end(), {Kind::RuneMap, Kind::StoppedClock});
  LevelBonus bonus{random.Pick(kinds)};
  if (bonus.kind == Kind::RuneMap && player.EyeBallMapOpened) bonus.kind = Kind::StoppedClock;
  if (bonus.kind == Kind::StoppedClock && !player.TimedMode) bonus.kind = Kind::ExtraMoves;
  if (bonus.kind == Kind::PowerUp) bonus.powerUp = random.Pick(unfilled);
  return bonus;
}

std::string LevelBonus::Caption() const {
  const std::string_view subject = kind == Kind::PowerUp ? NameOf(powerUp) : RowOf(kind).subject;
  return Localer::GetText(RowOf(kind).caption, subject.empty() ? "" : Localer::GetText(subject));
}

std::string LevelBonus::Picture() const {
  return std::string(kind == Kind::PowerUp ? NameOf(powerUp) : RowOf(kind).picture);
}

std::string LevelBonus::StatisticName() const {
  return kind == Kind::PowerUp ? SlotNameOf(powerUp) : std::string(RowOf(kind).statistic);
}

void LevelBonus::Grant() const {
  constexpr float kDoublingTime = 300, kStoppedTime = 120;
  constexpr int kExtraMoves = 20;
  MatchBoardData* level = Player().MatchBoardData().get();
  if (kind == Kind::PowerUp) {
    GiveCharge(powerUp);
  } else if (kind == Kind::RuneMap) {
    Player().EyeBallMapOpened = true;
    EventManager::OnRuneMapUnlock.Call();
  } else if (level && kind == Kind::ExtraMoves) {
    level->MoveCount += kExtraMoves;
    EventManager::OnChangeMovesEvent.Call();
  } else if (level) {
    DoubleResouceTimer& timer = level->doubleResouceTimerData;
    timer.timeLeft = IsDoubling() ? kDoublingTime : kStoppedTime;
    timer.isPowerUpRefillTimer = IsDoubling();
    timer.timeFreezed = !IsDoubling();
    timer.resourceType = RowOf(kind).resource;
    EventManager::OnDoubleResourceEvent.Call(
        {{IsDoubling() ? RowOf(kind).subject : "timer", true}});
  }
}
