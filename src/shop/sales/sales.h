#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "data/game_data.h"
#include "engine/drawing/texture.h"

// What things cost at this moment. An offer is a copy of the catalogue's record with the sale
// worked in; the catalogue itself never changes, so that no price outlives its sale.

constexpr std::string_view kTutorialBag = "store_tutorial_bag_of_gems_collected";

ShopItemData OfferOnShelf(ShopItemType type);
ShopItemData OfferOf(const TimedSaleItem& sale);  // a timed one or the super sale
// What a store's product brings, by its short name, when nothing else is known of its purchase.
std::optional<ShopItemData> ContentsOfProduct(std::string_view name);

inline bool IsReduced(const ShopItemData& offer) {
  return offer.ReducedPrice >= 0;
}
// Then `ReducedMarketItem` is the mark of having taken it.
inline bool IsFree(const ShopItemData& offer) {
  return offer.ReducedPrice == 0;
}

// ---- The flash sale: one hour, once for each player
void StartFlashSale();              // a running one is not made longer
std::int64_t FlashSaleTicksLeft();  // 0 or less: none is running
ShopItemData FlashSaleOffer();
int FlashSaleDiscount();  // percent
// The shop's lesson gives a bag of gems away and begins the sale. It is due until both are done.
bool IsShopLessonDue();
bool IsShopGiftWaiting();  // the lesson begins with it

// ---- Timed sales
std::int64_t TimedSaleTicksLeft(const TimedSaleItem& sale);
std::string TimedSaleKey(const TimedSaleItem& sale);  // in the player's `TimedSalesShown`
std::string ProductIdOf(const TimedSaleItem& sale);
int DiscountOf(const TimedSaleItem& sale);  // percent

// ---- How an item of the shop looks
SpriteRef PictureOf(ShopItemType type);
std::string TitleOf(ShopItemType type);
