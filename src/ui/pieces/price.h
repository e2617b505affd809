#pragma once

#include <string>

#include "engine/ui/label.h"

// Shows a price, in red if the player owns less. Returns whether the player can pay it.
inline bool ShowPrice(Label& label, int price, int owned) {
  constexpr Color kTooDear{1, 0.3f, 0.25f, 1};
  label.SetText(std::to_string(price));
  label.SetTint(owned >= price ? Color{} : kTooDear);
  return owned >= price;
}
