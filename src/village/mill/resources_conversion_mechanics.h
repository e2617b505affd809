#pragma once

#include <array>
#include <utility>
#include <vector>

#include "data/game_enums.h"
#include "engine/basics/ordered_map.h"

// The mill turns the current player's resources into gems, in whole thousands. With each day in
// a row that it is used, it takes more and pays better.
class ResourcesConversionMechanics {
 public:
  static constexpr int STANDARD_CONVERSION_RESOURCE_MAX_RATIO = 1000;
  static constexpr int MAX_CONVERSION_DAY = 10;  // limit and rate stop growing here

  struct ConversionResource {
    ResourceType resourceType;
    int CurrentCalculatedAmount = 0;  // chosen by the player
    int AvailableMaxAmount = 0;
  };

  // ---- The day, which lasts 24 hours from the moment at which it was begun
  static bool InitDailyConversionRatio();  // begins a new one when it is time
  static int LimitOn(int day);
  static int RateOn(int day);                 // gems for a thousand
  static int GetMaxConversionValueByRatio();  // what is left of today's limit
  static bool AreAvailableResourcesPerDay() { return GetMaxConversionValueByRatio() > 0; }

  // ---- The selection
  void InitResources();  // offers all that the player has, and selects nothing
  void Offer(const OrderedMap<ResourceType, float>& resources);  // limits the selection
  // Lowers the other two if the total would exceed the limit.
  void RecalculateValues(ResourceType changedType, int value);
  const ConversionResource& Selection(ResourceType type) const;
  int TotalSelectedResources() const;

  // ---- Converting it
  bool IsConversionAvailable() const;
  int GetResourcesForConversion() const;  // whole thousands; the player keeps the rest
  std::vector<std::pair<ResourceType, int>> Price() const;
  int GetConversionGemsAmount() const;
  bool ConvertResources();  // returns false and changes nothing if it isn't available

 private:
  std::array<ConversionResource, 3> _conversionResources{
      {{ResourceType::Gold}, {ResourceType::Wood}, {ResourceType::Stone}}};
};
