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

// A player's first spin is always the same. Tokens ride on the reels, but never come to rest.
SlotLine DrawSlotLine(int spinsMade, Random& random);
std::optional<SlotIcon> MatchedIcon(const SlotLine& line);  // that is shown twice or three times
SlotPrize PrizeOf(const SlotLine& line, Random& random);

enum class SpinPayment { None, Free, Token };
SpinPayment NextSpinPayment(UserData& player);   // a free spin goes before a token
std::int64_t TicksToFreeSpin(UserData& player);  // 0 or less: it is due

struct SlotSpin {
  SpinPayment payment = SpinPayment::None;
  SlotLine line{};
  SlotPrize prize;
};
// Of the current player, who has to be able to pay. The prize is granted and saved at once, so that
// no save holds both it and what was paid. The reels only show it.
SlotSpin BeginSpin(Random& random);
