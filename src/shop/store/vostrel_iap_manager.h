#pragma once

#include <functional>
#include <memory>
#include <string>

class QIAPManager;
class StoreService;
struct ShopItemData;

// What every buy button calls: it asks the store, grants what was bought, and writes prices.
class VostrelIAPManager {
 public:
  static VostrelIAPManager* Instance();

  void Init();  // opens the game's own store for a player with a name, unless there is one already
  void SetStore(std::unique_ptr<StoreService> store);  // null: none until `Init`

  // `callback` runs once the goods are granted or the purchase has failed; its window may be
  // closed by then. It never runs if the store isn't ready or is busy. Free offers don't need
  // the store. The level `endlessLevel` then has endless moves.
  void OnPurchaseItem(std::function<void(bool isBought)> callback, const ShopItemData& offer,
                      int endlessLevel = 0);
  void InitializeNewProduct(const std::string& productId);

  // The price of the offer's own product or, if `isReduced`, of the one sold during the sale.
  std::string GetLocalPriceByItemName(const ShopItemData& offer, bool isReduced = false) const;

 private:
  VostrelIAPManager();
  ~VostrelIAPManager();

  std::unique_ptr<QIAPManager> _manager;
};
