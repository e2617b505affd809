/*
 * Decides how a spin is paid for, what the reels show and what that wins. BeginSpin joins the
 * steps: it picks the payment and takes it, draws a line, looks up the prize by the matched icon
 * and credits it to the player. The random source is passed in, and the line is drawn from it
 * before the prize.
 */
#include "minigames/arcade/slots/slot_rules.h"

#include <algorithm>

#include "data/game_data.h"
#include "data/player_settings.h"
#include "data/waits.h"
#include "engine/basics/random.h"
#include "engine/machine/platform.h"
#include "minigames/arcade/arcade_game.h"

namespace {

struct Pay {
  int gems = 0, timeRefills = 0, powerUpRefills = 0, resource = 0, tokens = 0;
};
struct PayRow {
  Pay two, three;
};
// In the order of SlotIcon
constexpr PayRow kPayTable[kSlotIcons] = {
    {{.gems = 5, .powerUpRefills = 1}, {.gems = 20, .timeRefills = 1, .powerUpRefills = 1}},
    {{.gems = 5}, {.gems = 18}},
    {{.powerUpRefills = 1}, {.powerUpRefills = 3}},
    {{.timeRefills = 1}, {.timeRefills = 3}},
    {{.resource = 150}, {.resource = 500}},
    {{.tokens = 2}, {.tokens = 5}},
};
// Paid when all three icons differ.
constexpr Pay kConsolation{.resource = 25};

std::int64_t FreeSpinPeriod() {
  return Catalogue().FreeSpinTimerLength * kTicksPerSecond;
}

const Pay& PayOf(const SlotLine& line) {
  const std::optional<SlotIcon> icon = MatchedIcon(line);
  if (!icon) return kConsolation;
  const PayRow& row = kPayTable[static_cast<std::size_t>(*icon)];
  // A matched icon is there at least twice, so any count other than 3 means a pair.
  return std::ranges::count(line, *icon) == 3 ? row.three : row.two;
}

}  // namespace

SlotLine DrawSlotLine(int spinsMade, Random& random) {
  // Two gems around another icon make a pair, so the first spin wins 5 gems.
  SlotLine line{SlotIcon::Gem, SlotIcon::Resources, SlotIcon::Gem};
  if (spinsMade == 0) return line;
  for (SlotIcon& icon : line) {
    // The upper bound is exclusive, which leaves the icons from Seven to Resources.
    icon = static_cast<SlotIcon>(random.Range(0, static_cast<int>(SlotIcon::SlotToken)));
  }
  return line;
}

std::optional<SlotIcon> MatchedIcon(const SlotLine& line) {
  // Three of a kind is caught here too, as its first two icons are equal.
  if (line[0] == line[1] || line[0] == line[2]) return line[0];
  if (line[1] == line[2]) return line[1];
  return std::nullopt;
}

SlotPrize PrizeOf(const SlotLine& line, Random& random) {
  using enum DailyRewardType;
  const Pay& pay = PayOf(line);
  SlotPrize prize{{{DRT_Gem, pay.gems},
                   {DRT_Refill_Timer, pay.timeRefills},
                   {DRT_Refill_PowerUp, pay.powerUpRefills},
                   {DrawResource(random), pay.resource}},
                  pay.tokens};
  // Most columns of the pay table are 0. Without this, the reward list would hold entries with
  // nothing in them.
  std::erase_if(prize.rewards, [](const Reward& reward) { return reward.amount == 0; });
  return prize;
}

SpinPayment NextSpinPayment(UserData& player) {
  if (TicksToFreeSpin(player) <= 0) return SpinPayment::Free;
  return player.SlotTokens > 0 ? SpinPayment::Token : SpinPayment::None;
}

std::int64_t TicksToFreeSpin(UserData& player) {
  return TicksLeft(player.NextFreeSpinTimeTicks, FreeSpinPeriod());
}

SlotSpin BeginSpin(Random& random) {
  UserData& player = Player();
  const SpinPayment payment = NextSpinPayment(player);
  if (payment == SpinPayment::Token) --player.SlotTokens;
  // Counted from now and not from when the spin fell due, so free spins don't pile up while the
  // player is away.
  if (payment == SpinPayment::Free) player.NextFreeSpinTimeTicks = LocalTicks() + FreeSpinPeriod();
  // Passes the count from before this spin, so a new player's first spin gets 0.
  const SlotLine line = DrawSlotLine(player.SpinCounter++, random);
  const SlotPrize prize = PrizeOf(line, random);
  player.SlotTokens += prize.tokens;
  Award(prize.rewards);
  return {payment, line, prize};
}
