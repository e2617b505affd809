#pragma once

#include "data/game_enums.h"

struct UserData;

// The jumps across the board that a player has in store: each whole one is ready, the rest is on
// its way. There is room for one, and for two after an upgrade. The record holds it as
// `StartFillerValue`; `Sunburst` tells the overview that a jump is ready.
class JumpCharge {
 public:
  explicit JumpCharge(UserData& player) : _player(player) {}

  float Value() const;
  bool IsFull() const { return Value() >= Room(); }

  void Gain(ResourceType resource, int count);
  void FillStage();  // what the boots do
  void Spend();
  void Settle() { Store(Value()); }  // the record's two fields agree again

 private:
  float Room() const;
  void Store(float value);

  UserData& _player;
};
