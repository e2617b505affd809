#include "levelitems/match_helper_tools.h"

#include <algorithm>

#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas.h"
#include "features/item_kinds.h"

ItemType MatchHelperTools::GetRandomResourcePot(Random& random) {
  return ::GetRandomResourcePot(random);
}

ItemType MatchHelperTools::GetRandomInstaCharger(Random& random) {
  constexpr int kLast = static_cast<int>(PowerUpType::Morningstar);
  return GetInstaForPowerUp(PowerUpType{random.Range(1, kLast + 1)});
}

ResourceType MatchHelperTools::GetRandomResourceType(Random& random) {
  return ResourceType{random.Range(0, 3)};
}

int MatchHelperTools::GetResourceCountForPot(Random& random) {
  constexpr int kMost = 300;
  return std::min(3 * Player().CurrentLevelNumber + 50, kMost) + random.Range(0, 10);
}

bool MatchHelperTools::GetChance(int percent, Random& random) {
  return random.Range(0, 100) < percent;
}

ItemType MatchHelperTools::GetInstaForPowerUp(PowerUpType powerup) {
  return ::GetInstaForPowerUp(powerup);
}

PowerUpType MatchHelperTools::GetPowerUpForInsta(ItemType insta) {
  return ::GetPowerUpForInsta(insta);
}

bool MatchHelperTools::IsAnyPowerupUnlocked() {
  return ::IsAnyPowerupUnlocked(Player());
}

std::vector<PowerUpType> MatchHelperTools::GetUnfilledPowerups() {
  std::vector<PowerUpType> unfilled;
  for (const ItemType insta : GetNeededInstaCharges()) {
    unfilled.push_back(GetPowerUpForInsta(insta));
  }
  return unfilled;
}

std::vector<ItemType> MatchHelperTools::GetNeededInstaCharges() {
  return ::GetNeededInstaCharges(Player());
}

bool MatchHelperTools::IsPointInRect(BoardPos point, Vec2 min, Vec2 max) {
  const Vec2 at = point.ToVec2();
  return min.x <= at.x && at.x <= max.x && min.y <= at.y && at.y <= max.y;
}

Tween MatchHelperTools::FadeInCanvasGroup(CanvasGroup& group, float seconds) {
  return FadeGroupTo(&group.GetObject(), 1, seconds);
}

Tween MatchHelperTools::FadeOutCanvasGroup(CanvasGroup& group, float seconds) {
  return FadeGroupTo(&group.GetObject(), 0, seconds);
}

void MatchHelperTools::TweenAlphaRecursive(Object& object, float alpha, float seconds) {
  object.Visit([=](Object& part) { FadeTo(&part, alpha, seconds); });
}
