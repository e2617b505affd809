#pragma once

#include "data/game_enums.h"

struct UserData;

// The player's stock of jumps across the board: whole jumps are ready, a fraction is still
// filling. It holds one jump, or two after an upgrade. The record keeps it as
// `StartFillerValue`; `Sunburst` tells the overview that a jump is ready.
class JumpCharge {
 public:
  explicit JumpCharge(UserData& player) : _player(player) {}

  float Value() const;
  bool IsFull() const { return Value() >= Room(); }

  void Gain(ResourceType resource, int count);
  void FillStage();  // what the boots do
  void Spend();
  void Settle() { Store(Value()); }  // makes the record's two fields agree

 private:
  float Room() const;
  void Store(float value);

  UserData& _player;
};
