#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "data/store_products.h"

// A product as a store describes it.
struct QInAppProduct {
  std::string Id, LocalizedTitle, LocalizedDescription, IsoCurrencyCode;
  double LocalizedPrice = 0;
  std::string LocalizedPriceString;
  bool AvailableToPurchase = false;
};

// A payment. The store reports it again and again, even in later runs, until it is finished.
struct StorePurchase {
  std::string transactionId, productId;
  std::string note;  // as it was passed to `Buy`

  void Fields(FieldVisitor& field);
};

enum class PurchaseFailure {
  PurchasingUnavailable,
  ExistingPurchasePending,
  ProductUnavailable,
  SignatureInvalid,
  UserCancelled,
  PaymentDeclined,
  DuplicateTransaction,
  Unknown,
};

class StoreListener {
 public:
  virtual void OnInitialized(std::vector<QInAppProduct> products) = 0;
  virtual void OnInitializeFailed(const std::string& reason) = 0;
  virtual void ProcessPurchase(const StorePurchase& purchase) = 0;
  virtual void OnPurchaseFailed(PurchaseFailure reason) = 0;

 protected:
  ~StoreListener() = default;
};

// The interface to a store, which may call the listener before the game's call returns.
class StoreService {
 public:
  virtual ~StoreService() = default;

  virtual void Start(const ProductTable& table, StoreListener& listener) = 0;
  virtual void Fetch(const std::string& productId,
                     std::function<void(std::optional<QInAppProduct>)> done) = 0;
  virtual void Buy(const std::string& productId, const std::string& note) = 0;
  virtual void Finish(const StorePurchase& purchase) = 0;
};
