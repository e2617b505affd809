#pragma once

#include <cstdint>
#include <optional>

#include "data/game_data.h"

struct UserData;

// The sale that the village's button stands for.
struct SaleOffer {
  std::optional<TimedSaleItem> timed;  // none: the flash sale
  int discount = 0;                    // percent; 0 where there is no regular price to go by

  std::int64_t TicksLeft(const UserData& player) const;
};

// A flash sale comes before a timed one. Forgets a flash sale that is over.
std::optional<SaleOffer> ChooseSale(UserData& player, const GameData& catalogue);
