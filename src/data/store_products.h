#pragma once

#include <string>
#include <vector>

class FieldVisitor;
struct GameData;

// A product that is sold for money, and its id in each store.
struct StoreProduct {
  std::string name;  // in the shop
  std::string id, googlePlayId, appleId, dedezeId;
  double price = 0;  // in dollars; stores set their own

  void Fields(FieldVisitor& field);
};
struct ProductTable {
  std::vector<StoreProduct> products;

  void Fields(FieldVisitor& field);
  static ProductTable Load();
};

// The catalogue's price, tuned or not, if the shop shows the product; else its own.
double PriceOf(const StoreProduct& product, const GameData& catalogue);
