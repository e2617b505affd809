#pragma once

#include <string>

#include "app/match_prefabs_cache.h"
#include "ui/pieces/rising_note.h"

// "+3" beside the gems or the lives
inline void ShowGain(Object& dock, int amount) {
  const std::string text = (amount > 0 ? "+" : "") + std::to_string(amount);
  RisingNote::Show("HeartDockPlusPopup", &dock, {-130, -78}, text);
}

// Shows the pot of a resource, by its item's name, with the amount that was in it.
inline void ShowResourcePot(Object* parent, Vec2 position, std::string_view item, int count) {
  RisingNote::Show("ResourcePotPopup", parent, position, "+" + std::to_string(count),
                   MatchPrefabsCache::GetItemSprite(item));
}
