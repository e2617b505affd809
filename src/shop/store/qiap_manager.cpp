#include "shop/store/qiap_manager.h"

#include <algorithm>
#include <utility>

#include "app/localization/localer.h"
#include "app/localization/lower_case.h"
#include "app/notice.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"
#include "services/vostrel_analytics_wrapper.h"
#include "shop/offers/endless_moves.h"
#include "shop/sales/sales.h"

namespace {

constexpr std::string_view kFailureNames[] = {
    "PurchasingUnavailable", "ExistingPurchasePending", "ProductUnavailable",   "SignatureInvalid",
    "UserCancelled",         "PaymentDeclined",         "DuplicateTransaction", "Unknown"};

// Stores the order with the payment: a sale may be over before the payment is granted.
struct OrderNote : ShopItemData {
  int endlessLevel = 0;

  void Fields(FieldVisitor& field) {
    FIELDS(Id, Gem, Gold, Stone, Wood, RefillPowerup, RefillTimer, RemoveAds);
    field("EndlessLevel", endlessLevel);
  }
};

std::optional<OrderNote> ContentsOf(const StorePurchase& purchase) {
  if (const JsonDocument json(purchase.note); json.Ok()) {
    OrderNote note;
    FromJson(json.Root(), note);
    return note;
  }
  const ProductTable table = ProductTable::Load();
  const auto product = std::ranges::find(table.products, purchase.productId, &StoreProduct::id);
  if (product == table.products.end()) return std::nullopt;
  const auto contents = ContentsOfProduct(product->name);
  return contents ? std::optional(OrderNote{*contents}) : std::nullopt;
}

// Receipts are kept among the codes that a player has redeemed.
std::string ReceiptOf(const StorePurchase& purchase) {
  return "Receipt " + purchase.transactionId;
}

bool WasGranted(const StorePurchase& purchase) {
  return std::ranges::any_of(Settings().Users, [&](const auto& user) {
    return Contains(user.second->RedeemedCodes, ReceiptOf(purchase));
  });
}

}  // namespace

QIAPManager::QIAPManager(std::unique_ptr<StoreService> store, Outcome unasked)
    : _store(std::move(store)), _unasked(std::move(unasked)) {
  _store->Start(ProductTable::Load(), *this);
}

void QIAPManager::OnInitialized(std::vector<QInAppProduct> products) {
  _products = std::move(products);
  _initialized = true;
}

void QIAPManager::OnInitializeFailed(const std::string& reason) {
  LogWarning("VostrelIAPManager.OnInitializeFailed={}", reason);
}

QInAppProduct QIAPManager::GetProductByName(std::string_view name) const {
  const std::string end = "." + LowerCase(name);
  const auto found = std::ranges::find_if(_products, [&](const QInAppProduct& product) {
    return ("." + LowerCase(product.Id)).ends_with(end);
  });
  return found == _products.end() ? QInAppProduct() : *found;
}

void QIAPManager::InitializeNewProduct(const std::string& productId) {
  if (!_initialized || !GetProductByName(productId).Id.empty()) return;
  _store->Fetch(productId, [this](const std::optional<QInAppProduct>& product) {
    if (!product) return LogInfo("Product not fetched: reason=ProductUnavailable");
    LogInfo("Product fetched");
    _products.push_back(*product);
  });
}

void QIAPManager::InitiatePurchase(Outcome callback, const ShopItemData& shopData,
                                   int endlessLevel) {
  if (_waiting) return LogInfo("Please wait, purchase in progress");
  if (!_initialized) return LogWarning("IAP controller not found");
  const std::string name(shopData.ReducedPrice > 0 ? shopData.ReducedMarketItem
                                                   : NameOf(shopData.Id));
  const QInAppProduct product = GetProductByName(name);
  if (product.Id.empty()) {
    return LogWarning("The product catalog has no product with the ID \"{}\"", name);
  }
  if (!product.AvailableToPurchase) {
    return LogWarning("Product with the ID ``{}` not available to buy", name);
  }
  _waiting = {product.Id, shopData, endlessLevel, std::move(callback)};
  _store->Buy(product.Id, ToJsonText(OrderNote{shopData, endlessLevel}));
}

std::optional<QIAPManager::Order> QIAPManager::TakeOrderOf(const StorePurchase& purchase) {
  if (_waiting && _waiting->productId == purchase.productId) return std::exchange(_waiting, {});
  const auto contents = ContentsOf(purchase);
  if (!contents) return std::nullopt;
  return Order{purchase.productId, *contents, contents->endlessLevel, _unasked};
}

// What can't be granted now stays with the store, which reports it again at the next start.
void QIAPManager::ProcessPurchase(const StorePurchase& purchase) {
  if (!WasGranted(purchase)) {
    const std::optional<Order> order = TakeOrderOf(purchase);
    if (!order) return LogWarning("Unknown contents of purchase {}", purchase.productId);
    Player().RedeemedCodes.push_back(ReceiptOf(purchase));
    order->callback({order->item, true});
    if (order->endlessLevel == Player().CurrentLevelNumber) GrantEndlessMoves();
    VostrelAnalyticsWrapper::BuyGems(purchase.productId);
  }
  TheLevelInPlay().Store([] { Settings().CreateLocalBackUp(); });
  Settings().Save(SaveTo::Account, [self = Ref<QIAPManager>(this), purchase](bool isSaved) {
    if (isSaved && self) self->_store->Finish(purchase);
  });
}

void QIAPManager::OnPurchaseFailed(PurchaseFailure reason) {
  const std::string name(kFailureNames[static_cast<std::size_t>(reason)]);
  const bool isUnavailable = reason == PurchaseFailure::PurchasingUnavailable;
  LogInfo("VostrelIAPManager.OnPurchaseFailed={}{}", name,
          isUnavailable ? "\nIAP may be disabled in device settings." : "");
  if (isUnavailable) ShowNotice(Localer::GetText("LocalStore.Closed"));
  if (const auto order = std::exchange(_waiting, {})) order->callback({order->item, false});
  VostrelAnalyticsWrapper::Firebase_PurchaseFailed(name);
}

bool QIAPManager::NeedRestoreButton() {
  return TheDevice().model.starts_with("iPhone") || TheDevice().model.starts_with("AppleTV");
}

void QIAPManager::OnTransactionsRestored(bool success) {
  LogInfo("Transactions restored: {}", success);
}
