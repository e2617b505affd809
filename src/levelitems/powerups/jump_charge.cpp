#include "levelitems/powerups/jump_charge.h"

#include <algorithm>
#include <cmath>

#include "data/user_data.h"

float JumpCharge::Room() const {
  return _player.JumpMeterx2 ? 2 : 1;
}

float JumpCharge::Value() const {
  return std::clamp(_player.StartFillerValue, _player.Sunburst ? 1.0f : 0.0f, Room());
}

void JumpCharge::Store(float value) {
  constexpr float kRounding = 1e-4f;  // so that a hundred hundredths make 1
  if (std::abs(value - std::round(value)) < kRounding) value = std::round(value);
  _player.StartFillerValue = std::min(value, Room());
  _player.Sunburst = value >= 1;
}

void JumpCharge::Gain(ResourceType resource, int count) {
  constexpr int kJumpPiece = 4;
  const float perStage = resource == ResourceType::Shield ? 100 : 300;
  const int strength = _player.ChipUpgrades.Get(kJumpPiece) + 1;
  Store(Value() + static_cast<float>(count * strength) / perStage);
}

void JumpCharge::FillStage() {
  Store(std::floor(Value()) + 1);
}

void JumpCharge::Spend() {
  if (Value() >= 1) Store(Value() - 1);
}
