#pragma once

#include <vector>

#include "data/board_records.h"
#include "data/game_enums.h"
#include "engine/basics/random.h"
#include "engine/time/tween.h"

class CanvasGroup;

// Shared by the panels and windows of a level: random rewards, questions about the current
// player's power-ups, and fades.
struct MatchHelperTools {
  // ---- Random draws
  static ItemType GetRandomResourcePot(Random& random = GameRandom());
  static ItemType GetRandomInstaCharger(Random& random = GameRandom());  // never the universal one
  static ResourceType GetRandomResourceType(Random& random = GameRandom());  // gold, wood or stone
  static int GetResourceCountForPot(Random& random = GameRandom());          // grows with the level
  static bool GetChance(int percent, Random& random = GameRandom());

  // ---- Power-ups and the items that charge them. `None` if there is no match.
  static ItemType GetInstaForPowerUp(PowerUpType powerup);
  static PowerUpType GetPowerUpForInsta(ItemType insta);
  static ItemType GetUniversalInstacharger() { return ItemType::Insta_universal; }
  static bool IsAnyPowerupUnlocked();
  static std::vector<PowerUpType> GetUnfilledPowerups();  // neither locked nor charged
  static std::vector<ItemType> GetNeededInstaCharges();   // for those

  static bool IsPointInRect(BoardPos point, Vec2 min, Vec2 max);  // edges included

  // ---- Fades
  static Tween FadeInCanvasGroup(CanvasGroup& group, float seconds);
  static Tween FadeOutCanvasGroup(CanvasGroup& group, float seconds);
  static void TweenAlphaRecursive(Object& object, float alpha, float seconds);
};
