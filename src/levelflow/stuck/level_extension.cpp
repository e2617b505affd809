#include "levelflow/stuck/level_extension.h"

#include <algorithm>
#include <cmath>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "board/match_board_data.h"
#include "board/strategies/statistic_strategy.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "services/vostrel_analytics_wrapper.h"

namespace {

// Indexed by the adverts watched in this attempt; the last entry repeats.
constexpr struct { float minutes, moves; } kAdRewards[] = {{3, 60}, {2, 40}, {1.5f, 30}};

bool Pay(UserData& player, MatchBoardData& level, PaidWith payment) {
  switch (payment) {
    case PaidWith::Gems:
      if (player.Gem < ExtensionPrice()) return false;
      player.RemoveGems(ExtensionPrice());
      ++player.ResurrectionsWithGems;  // counts from 1
      VostrelAnalyticsWrapper::SimpleProgression(player.ResurrectionsWithGems < 3
                                                     ? "gems_extend_level_time"
                                                     : "gems_extend_level_time_again");
      level.ButtonResurrect = true;
      break;
    case PaidWith::Advert:
      ++player.ResurrectionsWithAds;
      ++player.Attempts;
      level.ButtonWatchAd = true;
      break;
    case PaidWith::Refill:
      if (player.GetItemsCount(ItemType::refill_timer) <= 0) return false;
      player.RemoveItem(ItemType::refill_timer, 1);
      level.ButtonResurrect = true;
      break;
  }
  return true;
}

void AddMinutes(UserData& player, float minutes) {
  player.AmountOfAditionalLevelTimes += minutes;
  EventManager::OnModeSelect.Call({{"sec", minutes * 60}});
}

void AddMoves(UserData& player, MatchBoardData& level, int moves) {
  player.AmountOfAditionalLevelMoves += moves;
  level.MoveCount += moves;
  EventManager::OnChangeMovesEvent.Call();
}

}  // namespace

int ExtensionPrice() {
  return static_cast<int>(Catalogue().ResurrectCost.Gems);
}

float ExtensionAmount(const UserData& player, PaidWith payment) {
  if (payment == PaidWith::Advert) {
    const int last = std::size(kAdRewards) - 1;
    const auto& reward = kAdRewards[std::clamp(player.ResurrectionsWithAds, 0, last)];
    return player.TimedMode ? reward.minutes : reward.moves;
  }
  const auto& bought = Catalogue().ResurrectCost;
  return std::trunc(player.TimedMode ? bought.Minutes : bought.Moves);
}

bool ExtendLevel(UserData& player, MatchBoardData& level, PaidWith payment) {
  const float amount = ExtensionAmount(player, payment);
  if (!Pay(player, level, payment)) return false;
  ++player.Resurrections;
  player.TimeEnded = false;
  player.TimedMode ? AddMinutes(player, amount) : AddMoves(player, level, static_cast<int>(amount));
  EventManager::OnEventFromResurrectWindowEvent.Call({{"command", "resurrect"}});
  return true;
}

std::string_view OutOfTimeLayout(const UserData& player) {
  if (HasAllRunes(player)) return "OutOfTime_Finish";
  return player.Resurrections <= 0 ? "OutOfTime_AD" : "OutOfTime_Second";
}

std::string AmountText(const UserData& player, PaidWith payment) {
  return Localer::GetText(player.TimedMode ? "OutOfTime_5min" : "OutOfTime_addMoves",
                          ExtensionAmount(player, payment));
}

std::string StateText(const UserData& player, const MatchBoardData& level, bool isAdvertReady) {
  std::string suffix;
  if (isAdvertReady && player.ResurrectionsWithAds <= 1) {
    suffix = Localer::GetText(player.TimedMode ? "OutOfTime_Description_text_watch"
                                               : "OutOfTime_Description_text_watch_moves",
                              ExtensionAmount(player, PaidWith::Advert));
  }
  const int state = !level.MandatoryItems.empty() ? 3 : player.EyeBallMapOpened ? 2 : 1;
  const std::string text = Localer::GetText(fmt::format("OutOfTime_Description_text_{}", state));
  return suffix.empty() ? text : text + " " + suffix;
}
