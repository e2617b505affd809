#include "hud/docks/sale_offer.h"

#include "data/user_data.h"
#include "engine/machine/platform.h"

namespace {

constexpr int TIMED_SALES_LEVEL_START = 7;

int Discount(float cost, float regular) {
  return regular > 0 ? static_cast<int>((1 - cost / regular) * 100) : 0;
}

}  // namespace

std::int64_t SaleOffer::TicksLeft(const UserData& player) const {
  return timed ? timed->EndTimestamp - UniversalTicks() : player.FlashSaleEndTime - LocalTicks();
}

std::optional<SaleOffer> ChooseSale(UserData& player, const GameData& catalogue) {
  const auto regular = [&](ShopItemType item) { return catalogue.XMLshopItemsData.Get(item).Cost; };
  if (player.FlashSaleEndTime >= LocalTicks()) {
    const float cost = catalogue.FlashSaleData.Get(ShopItemType::FlashSale).Cost;
    return SaleOffer{{}, Discount(cost, regular(ShopItemType::BoxOfGems))};
  }
  player.FlashSaleEndTime = 0;
  const std::vector<TimedSaleItem> sales = catalogue.GetActiveTimedSales(0);
  if (sales.empty() || player.CurrentLevelNumber <= TIMED_SALES_LEVEL_START) return {};
  return SaleOffer{sales[0], Discount(sales[0].CostNew, regular(sales[0].ShopItemType))};
}
