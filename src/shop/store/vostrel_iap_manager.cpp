#include "shop/store/vostrel_iap_manager.h"

#include <algorithm>
#include <utility>

#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "data/stand_in.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/basics/utf8.h"
#include "engine/ui/font_set.h"
#include "services/net/online_services.h"
#include "services/vostrel_analytics_wrapper.h"
#include "shop/rewards/reward.h"
#include "shop/sales/sales.h"
#include "shop/store/local_store.h"
#include "shop/store/qiap_manager.h"

namespace {

void GrantContents(const ShopItemData& item) {
  Grant(RewardsOf(item));
  TellCounters();
  if (!item.RemoveAds) return;
  LogInfo("Adds Removed!");
  Player().ShowAds = false;
}

void NoteFirstPurchase() {
  if (!std::exchange(Player().player_bought_inapp, true)) {
    VostrelAnalyticsWrapper::PlayersFirstIAP();
  }
}

void CheckOtherUsers() {
  const std::string event = "profile_multi_prof_purchases_unique";
  const Profiles& users = Settings().Users;
  bool wasSent = false, hasOtherBuyer = false;
  for (const auto& [name, user] : users) {
    wasSent |= Contains(user->AnalyticEvents, event);
    hasOtherBuyer |= user != Settings().User && user->player_bought_inapp;
  }
  if (hasOtherBuyer && !wasSent) Player().AddAnalyticsEvent(event);
  if (!users.empty() && users.begin()->second != Settings().User) {
    VostrelAnalyticsWrapper::SimpleProgression("profile_extra_prof_purchase");
  }
}

void OnConsumeSuccess(const PurchaseVariables& purchase) {
  GrantContents(purchase.shopItemData);
  LogInfo("Consume success");
  Player().purchase_made = true;
  NoteFirstPurchase();
  CheckOtherUsers();
}

void TakeFreeOffer(const ShopItemData& offer) {
  GrantContents(offer);
  Player().SetTimedSaleShowed(offer.ReducedMarketItem);
  if (offer.ReducedMarketItem != kTutorialBag) NoteFirstPurchase();
}

bool CanBeWritten(std::string_view text) {
  for (std::size_t at = 0; at < text.size();) {
    if (Fonts().FontOf(NextLetter(text, at)) == FontSet::kNone) return false;
  }
  return true;
}

}  // namespace

VostrelIAPManager::VostrelIAPManager() = default;
VostrelIAPManager::~VostrelIAPManager() = default;

VostrelIAPManager* VostrelIAPManager::Instance() {
  static VostrelIAPManager manager;
  return &manager;
}

// The stand-in player has no store, as its goods would vanish with it. Paid purchases wait for a
// named player.
void VostrelIAPManager::Init() {
  if (Player().Name == kStandIn) return SetStore(nullptr);
  if (!_manager) SetStore(std::make_unique<LocalStore>(Online().settings.store));
}

void VostrelIAPManager::SetStore(std::unique_ptr<StoreService> store) {
  _manager = store ? std::make_unique<QIAPManager>(std::move(store), OnConsumeSuccess) : nullptr;
}

void VostrelIAPManager::InitializeNewProduct(const std::string& productId) {
  if (_manager) _manager->InitializeNewProduct(productId);
}

void VostrelIAPManager::OnPurchaseItem(std::function<void(bool)> callback,
                                       const ShopItemData& offer, int endlessLevel) {
  if (IsFree(offer)) {
    TakeFreeOffer(offer);
    callback(true);
    return Settings().Save();
  }
  if (!_manager || !_manager->Initialized()) return LogInfo("Purchases are not supported!");
  const auto outcome = [callback](const PurchaseVariables& purchase) {
    purchase.success ? OnConsumeSuccess(purchase) : LogInfo("Consume failed");
    callback(purchase.success);
  };
  _manager->InitiatePurchase(outcome, offer, endlessLevel);
}

std::string VostrelIAPManager::GetLocalPriceByItemName(const ShopItemData& offer,
                                                       bool isReduced) const {
  if (isReduced && IsFree(offer)) return Localer::GetText("free");
  const std::string_view name = isReduced ? offer.ReducedMarketItem : NameOf(offer.Id);
  const QInAppProduct product = _manager ? _manager->GetProductByName(name) : QInAppProduct();
  if (product.LocalizedPriceString.empty()) {
    return fmt::format("${:.2f}", isReduced ? offer.ReducedPrice : offer.Cost);
  }
  if (CanBeWritten(product.LocalizedPriceString)) return product.LocalizedPriceString;
  return fmt::format("{}{}", product.LocalizedPrice, product.IsoCurrencyCode);
}
