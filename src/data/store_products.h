#pragma once

#include <string>
#include <vector>

class FieldVisitor;
struct GameData;

// One of the things that can be paid for, and what each store calls it.
struct StoreProduct {
  std::string name;  // what the shop asks for
  std::string id, googlePlayId, appleId, dedezeId;
  double price = 0;  // in dollars; a store has its own

  void Fields(FieldVisitor& field);
};
struct ProductTable {
  std::vector<StoreProduct> products;

  void Fields(FieldVisitor& field);
  static ProductTable Load();
};

// What stands on the shop's shelf costs what the catalogue says, tuned or not.
double PriceOf(const StoreProduct& product, const GameData& catalogue);
