#include "village/upgrades/upgrade_rules.h"

#include <algorithm>

#include "data/daily_quest_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "story/tips/tips.h"

namespace {

constexpr ResourceType kResources[] = {ResourceType::Gold, ResourceType::Wood, ResourceType::Stone};

int PriceIn(ResourceType resource, UpgradeName building) {
  return Catalogue().UpgradesData.GetUpgrade(building).Price[static_cast<std::size_t>(resource)];
}

int Owned(ResourceType resource) {
  return static_cast<int>(Player().Resources.Get(resource));
}

}  // namespace

int ProgressOf(UpgradeName building) {
  return Settings().GetUpgradeProgress(std::string(NameOf(building)));
}

bool IsBuilt(UpgradeName building) {
  return ProgressOf(building) == QPlayerSettings::kBuilt;
}

bool CanBuy(UpgradeName building) {
  return ProgressOf(building) == 0 && std::ranges::all_of(kResources, [&](ResourceType resource) {
           return Owned(resource) >= PriceIn(resource, building);
         });
}

bool BuyUpgrade(UpgradeName building) {
  if (!CanBuy(building)) return false;
  const UpgradeItem upgrade = Catalogue().UpgradesData.GetUpgrade(building);
  Settings().SetUpgradeProgress(std::string(NameOf(building)), QPlayerSettings::kBuilt);
  if (building == UpgradeName::Stove) MarkTipSeenForGood(TutorialConsts::TUTORIAL_8);
  Player().ReceiveBonusForUpgrade(upgrade);
  Player().RemoveResourcesForUpgrade(upgrade);
  return true;
}

bool IsStoveLessonDue() {
  return Player().CurrentLevelNumber == 2 && !IsBuilt(UpgradeName::Stove) &&
         !Player().IsTutorialShowed(TutorialConsts::TUTORIAL_8);
}

void TopUpForStove() {
  constexpr int kLeast = 10;
  for (const ResourceType resource : kResources) {
    const int missing = std::max(kLeast, PriceIn(resource, UpgradeName::Stove)) - Owned(resource);
    if (missing <= 0) continue;
    Player().Resources[resource] += static_cast<float>(missing);
    Player().AddResourceEvent(resource);
    DailyQuestManager::OnCollectResource(resource, missing);
  }
}
