#include "village/mill/resources_conversion_mechanics.h"

#include <algorithm>
#include <vector>

#include "data/player_settings.h"
#include "data/waits.h"
#include "engine/machine/platform.h"

namespace {

constexpr int kUnit = ResourcesConversionMechanics::STANDARD_CONVERSION_RESOURCE_MAX_RATIO;
constexpr int kRates[] = {1, 1, 1, 2, 2, 2, 3, 3, 3, 4};  // by day

int Take(int& amount, int wanted) {
  const int taken = std::min(amount, wanted);
  amount -= taken;
  return taken;
}

// In equal shares. The remainder comes from the first amounts that have any left.
void TakeEvenly(const std::vector<int*>& amounts, int excess) {
  if (amounts.empty() || excess <= 0) return;
  const int share = excess / static_cast<int>(amounts.size());
  for (int* amount : amounts) excess -= Take(*amount, share);
  for (int* amount : amounts) excess -= Take(*amount, excess);
}

}  // namespace

// ---- The day

bool ResourcesConversionMechanics::InitDailyConversionRatio() {
  UserData& player = Player();
  const std::int64_t span = TicksSince(player.lastLoginDateTicksForConversion);
  if (span <= kTicksPerDay) return false;
  const bool goesOn = player.AlreadyExchangedResources > 0 && span < 2 * kTicksPerDay;
  player.conversionDay = goesOn ? player.conversionDay + 1 : 1;
  player.lastLoginDateTicksForConversion = LocalTicks();
  player.AlreadyExchangedResources = 0;
  return true;
}

int ResourcesConversionMechanics::LimitOn(int day) {
  return std::min(day, MAX_CONVERSION_DAY) * kUnit;
}

int ResourcesConversionMechanics::RateOn(int day) {
  return kRates[std::clamp(day, 1, MAX_CONVERSION_DAY) - 1];
}

int ResourcesConversionMechanics::GetMaxConversionValueByRatio() {
  return LimitOn(Player().conversionDay) - Player().AlreadyExchangedResources;
}

// ---- The selection

void ResourcesConversionMechanics::InitResources() {
  for (ConversionResource& resource : _conversionResources) resource.CurrentCalculatedAmount = 0;
  Offer(Player().Resources);
}

void ResourcesConversionMechanics::Offer(const OrderedMap<ResourceType, float>& resources) {
  for (ConversionResource& resource : _conversionResources) {
    const int offered = static_cast<int>(resources.Get(resource.resourceType));
    resource.AvailableMaxAmount = std::max(0, std::min(offered, GetMaxConversionValueByRatio()));
  }
}

void ResourcesConversionMechanics::RecalculateValues(ResourceType changedType, int value) {
  std::vector<int*> others;
  for (auto& [type, amount, most] : _conversionResources) {
    if (type == changedType) {
      amount = std::clamp(value, 0, most);
    } else if (amount > 0) {
      others.push_back(&amount);
    }
  }
  TakeEvenly(others, TotalSelectedResources() - GetMaxConversionValueByRatio());
}

auto ResourcesConversionMechanics::Selection(ResourceType type) const -> const ConversionResource& {
  return _conversionResources.at(static_cast<std::size_t>(type));
}

int ResourcesConversionMechanics::TotalSelectedResources() const {
  int total = 0;
  for (const auto& resource : _conversionResources) total += resource.CurrentCalculatedAmount;
  return total;
}

// ---- Converting

bool ResourcesConversionMechanics::IsConversionAvailable() const {
  const int quota = GetResourcesForConversion();
  return quota > 0 && quota <= GetMaxConversionValueByRatio();
}

int ResourcesConversionMechanics::GetResourcesForConversion() const {
  return TotalSelectedResources() / kUnit * kUnit;
}

int ResourcesConversionMechanics::GetConversionGemsAmount() const {
  return TotalSelectedResources() / kUnit * RateOn(Player().conversionDay);
}

std::vector<std::pair<ResourceType, int>> ResourcesConversionMechanics::Price() const {
  std::vector<std::pair<ResourceType, int>> price;
  int quota = GetResourcesForConversion();
  for (const auto& [type, amount, most] : _conversionResources) {
    if (const int taken = Take(quota, amount)) price.emplace_back(type, taken);
  }
  return price;
}

bool ResourcesConversionMechanics::ConvertResources() {
  if (!IsConversionAvailable()) return false;
  UserData& player = Player();
  const auto price = Price();
  player.AlreadyExchangedResources += GetResourcesForConversion();
  player.AddGems(GetConversionGemsAmount(), true);
  for (const auto& [type, amount] : price) {
    player.RemoveResource(EnumFromName<ItemType>(NameOf(type)), amount);
    player.AddResourceEvent(type);
  }
  InitResources();
  return true;
}
