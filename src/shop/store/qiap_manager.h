#pragma once

#include <memory>

#include "data/game_data.h"
#include "engine/basics/ref.h"
#include "shop/store/store_service.h"

// The game's only contact with the store. It starts one purchase at a time, and makes sure that
// each payment is granted exactly once: the receipt is saved together with the goods, and only
// then is the purchase finished at the store.
class QIAPManager final : public StoreListener, public Referable {
 public:
  using Outcome = std::function<void(const PurchaseVariables&)>;

  // `unasked` grants payments that no callback waits for, such as those from before a restart.
  QIAPManager(std::unique_ptr<StoreService> store, Outcome unasked);

  bool Initialized() const { return _initialized; }
  // By its id or the id's last part, ignoring case. Returns an empty record if there is none.
  QInAppProduct GetProductByName(std::string_view name) const;
  void InitializeNewProduct(const std::string& productId);

  // `callback` grants a success. It runs at most once, and never if the request is refused.
  void InitiatePurchase(Outcome callback, const ShopItemData& shopData, int endlessLevel = 0);

  // Products are used up once granted, so there are never any to restore.
  static bool NeedRestoreButton();  // some stores require the button anyway
  void RestorePurchases() { _restoreStarted |= _initialized; }
  static void OnTransactionsRestored(bool success);

  void OnInitialized(std::vector<QInAppProduct> products) override;
  void OnInitializeFailed(const std::string& reason) override;
  void ProcessPurchase(const StorePurchase& purchase) override;
  void OnPurchaseFailed(PurchaseFailure reason) override;

 private:
  struct Order {
    std::string productId;
    ShopItemData item;
    int endlessLevel = 0;
    Outcome callback;
  };
  std::optional<Order> TakeOrderOf(const StorePurchase& purchase);

  std::unique_ptr<StoreService> _store;
  Outcome _unasked;
  bool _initialized = false, _restoreStarted = false;
  std::vector<QInAppProduct> _products;
  std::optional<Order> _waiting;
};
