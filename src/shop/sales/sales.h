#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "data/game_data.h"
#include "engine/drawing/texture.h"

// Current prices. An offer is a copy of the catalogue's record with the sale applied; the
// catalogue itself never changes, so that no price outlives its sale.

constexpr std::string_view kTutorialBag = "store_tutorial_bag_of_gems_collected";

ShopItemData OfferOnShelf(ShopItemType type);
ShopItemData OfferOf(const TimedSaleItem& sale);  // a timed one or the super sale
// The contents of a store's product, by its short name, for purchases without a note.
std::optional<ShopItemData> ContentsOfProduct(std::string_view name);

inline bool IsReduced(const ShopItemData& offer) {
  return offer.ReducedPrice >= 0;
}
// If so, `ReducedMarketItem` is the key that marks the offer as taken.
inline bool IsFree(const ShopItemData& offer) {
  return offer.ReducedPrice == 0;
}

// ---- The flash sale: one hour, once for each player
void StartFlashSale();              // doesn't extend a running one
std::int64_t FlashSaleTicksLeft();  // 0 or less: none is running
ShopItemData FlashSaleOffer();
int FlashSaleDiscount();  // percent
// The shop's lesson gives away a bag of gems and starts the sale. It is due until both are done.
bool IsShopLessonDue();
bool IsShopGiftWaiting();  // which comes first in the lesson

// ---- Timed sales
std::vector<TimedSaleItem> CurrentTimedSales();  // a gift that was taken no longer counts
std::int64_t TimedSaleTicksLeft(const TimedSaleItem& sale);
std::string TimedSaleKey(const TimedSaleItem& sale);  // in the player's `TimedSalesShown`
std::string ProductIdOf(const TimedSaleItem& sale);
int DiscountOf(const TimedSaleItem& sale);  // percent

// ---- How an item of the shop looks
SpriteRef PictureOf(ShopItemType type);
std::string TitleOf(ShopItemType type);
