#include "shop/store/store_service.h"

#include "engine/files/named_fields.h"
#include "engine/files/resources.h"

void StoreProduct::Fields(FieldVisitor& field) {
  FIELDS(name, id);
  field("GooglePlay", googlePlayId);
  field("AppleAppStore", appleId);
  field("DedezeApps", dedezeId);
  field("price", price);
}

void ProductTable::Fields(FieldVisitor& field) {
  field("products", products);
}

ProductTable ProductTable::Load() {
  const auto table = Resources().Data<ProductTable>("Data/Shop/Products");
  return table ? *table : ProductTable();
}

void StorePurchase::Fields(FieldVisitor& field) {
  FIELDS(transactionId, productId, note);
}
