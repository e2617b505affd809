#include "data/store_products.h"

#include "data/game_data.h"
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

double PriceOf(const StoreProduct& product, const GameData& catalogue) {
  const auto type = EnumFromName<ShopItemType>(product.name);
  const ShopItemData* item = catalogue.XMLshopItemsData.Find(type);
  if (!item) item = catalogue.FlashSaleData.Find(type);
  return item ? static_cast<double>(item->Cost) : product.price;
}
