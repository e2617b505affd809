#pragma once

#include "app/flow/top_card.h"
#include "shop/store/store_service.h"

// The game's own store instead of a real one: it asks before each purchase and takes no money.
// Unfinished purchases are kept in "purchases.json" in the player's folder.
class LocalStore : public StoreService, public Referable {
 public:
  explicit LocalStore(bool isOpen) : _isOpen(isOpen) {}

  void Start(const ProductTable& table, StoreListener& listener) override;
  void Fetch(const std::string& productId,
             std::function<void(std::optional<QInAppProduct>)> done) override;
  void Buy(const std::string& productId, const std::string& note) override;
  void Finish(const StorePurchase& purchase) override;

  void Fields(FieldVisitor& field) { field("unfinished", _unfinished); }

 private:
  void Pay(const std::string& productId, const std::string& note);

  bool _isOpen;
  StoreListener* _listener = nullptr;
  std::vector<StoreProduct> _products;
  std::vector<StorePurchase> _unfinished;
};

// Asks whether to pay.
class LocalStoreDialog : public TopCard {
 public:
  void Ask(const QInAppProduct& product, std::function<void(bool pays)> answer);

 private:
  void GoBack() override { Answer(false); }
  void Answer(bool pays);

  std::function<void(bool)> _answer;
};
