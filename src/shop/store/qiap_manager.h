#pragma once

#include <memory>

#include "data/game_data.h"
#include "engine/basics/ref.h"
#include "shop/store/store_service.h"

// The game's only contact with the store. It starts one purchase at a time, and sees to it that
// each payment is granted exactly once: its receipt is saved together with the goods, and only then
// is the store told that it may forget it.
class QIAPManager final : public StoreListener, public Referable {
 public:
  using Outcome = std::function<void(const PurchaseVariables&)>;

  // `unasked` grants what was paid for while nobody waits, such as before a restart.
  QIAPManager(std::unique_ptr<StoreService> store, Outcome unasked);

  bool Initialized() const { return _initialized; }
  // By its id or the last part of that, whatever the letters' case. Else an empty record.
  QInAppProduct GetProductByName(std::string_view name) const;
  void InitializeNewProduct(const std::string& productId);

  // `callback` grants a success, and runs at most once: never for a request that is refused here.
  void InitiatePurchase(Outcome callback, const ShopItemData& shopData, int endlessLevel = 0);

  // All products are used up when they are granted, so no store has any to restore.
  static bool NeedRestoreButton();  // some stores want the button all the same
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
