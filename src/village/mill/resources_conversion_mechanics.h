#pragma once

#include <array>
#include <utility>
#include <vector>

#include "data/game_enums.h"
#include "engine/basics/ordered_map.h"

// The mill turns the current player's resources into gems, in whole thousands. It takes more, and
// pays better, with every day in a row on which it is used.
class ResourcesConversionMechanics {
 public:
  static constexpr int STANDARD_CONVERSION_RESOURCE_MAX_RATIO = 1000;
  static constexpr int MAX_CONVERSION_DAY = 10;  // from which nothing grows any more

  struct ConversionResource {
    ResourceType resourceType;
    int CurrentCalculatedAmount = 0;  // that the player has chosen
    int AvailableMaxAmount = 0;
  };

  // ---- The day, which lasts 24 hours from the moment at which it was begun
  static bool InitDailyConversionRatio();  // begins a new one when it is time
  static int LimitOn(int day);
  static int RateOn(int day);                 // gems for a thousand
  static int GetMaxConversionValueByRatio();  // what is left of today's limit
  static bool AreAvailableResourcesPerDay() { return GetMaxConversionValueByRatio() > 0; }

  // ---- The selection
  void InitResources();  // nothing is chosen, of all that the player has
  void Offer(const OrderedMap<ResourceType, float>& resources);  // no more can be chosen
  // Where the limit demands it, the other two give way.
  void RecalculateValues(ResourceType changedType, int value);
  const ConversionResource& Selection(ResourceType type) const;
  int TotalSelectedResources() const;

  // ---- Converting it
  bool IsConversionAvailable() const;
  int GetResourcesForConversion() const;  // the rest stays with the player
  std::vector<std::pair<ResourceType, int>> Price() const;
  int GetConversionGemsAmount() const;
  bool ConvertResources();  // false, and nothing changes, unless it is available

 private:
  std::array<ConversionResource, 3> _conversionResources{
      {{ResourceType::Gold}, {ResourceType::Wood}, {ResourceType::Stone}}};
};
