#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "shop/rewards/reward.h"

class Random;
struct UserData;

enum class SlotIcon { Seven, Gem, PowerupRefill, TimeRefill, Resources, SlotToken };
constexpr int kSlotIcons = 6;
using SlotLine = std::array<SlotIcon, 3>;  // what the reels show, from the left

struct SlotPrize {
  Rewards rewards;
  int tokens = 0;
};

// A player's first spin is always the same. Tokens are on the reels, but are never drawn.
SlotLine DrawSlotLine(int spinsMade, Random& random);
std::optional<SlotIcon> MatchedIcon(const SlotLine& line);  // that is shown twice or three times
SlotPrize PrizeOf(const SlotLine& line, Random& random);

enum class SpinPayment { None, Free, Token };
SpinPayment NextSpinPayment(UserData& player);   // prefers a free spin to a token
std::int64_t TicksToFreeSpin(UserData& player);  // 0 or less: it is due

struct SlotSpin {
  SpinPayment payment = SpinPayment::None;
  SlotLine line{};
  SlotPrize prize;
};
// Spins for the current player, who must be able to pay. The payment is taken and the prize
// granted at once, in the same save. The reels only show the result.
SlotSpin BeginSpin(Random& random);
