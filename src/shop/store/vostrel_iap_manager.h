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

  // `callback` hears whether it was bought, when the goods are granted. It may come after its
  // window has gone, and does not come while the store is not ready or is busy. What costs nothing
  // is granted without the store. The level `endlessLevel` then needs no more moves.
  void OnPurchaseItem(std::function<void(bool isBought)> callback, const ShopItemData& offer,
                      int endlessLevel = 0);
  void InitializeNewProduct(const std::string& productId);

  // The price of the offer's own product, or of the one that is sold while it is reduced.
  std::string GetLocalPriceByItemName(const ShopItemData& offer, bool isReduced = false) const;

 private:
  VostrelIAPManager();
  ~VostrelIAPManager();

  std::unique_ptr<QIAPManager> _manager;
};
