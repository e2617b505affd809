#pragma once

#include <string>
#include <vector>

#include "data/game_enums.h"

class Random;
struct UserData;

// What is offered as a level begins.
struct LevelBonus {
  enum class Kind {
    PowerUp,
    DoubleWood,
    DoubleStone,
    DoubleGold,
    RuneMap,
    StoppedClock,
    ExtraMoves
  };

  // The last three come from level 9 on; a level offers time or moves, whichever it counts, and no
  // rune map that the player has kept from the last attempt. Who has the whole village needs no
  // more resources.
  static LevelBonus Draw(const UserData& player, const std::vector<PowerUpType>& unfilled,
                         Random& random);

  bool IsDoubling() const { return kind >= Kind::DoubleWood && kind <= Kind::DoubleGold; }
  std::string Caption() const;
  std::string Picture() const;  // a name for `LargeSprite`
  std::string StatisticName() const;
  void Grant() const;  // to the current player, in the level being played

  Kind kind = Kind::DoubleGold;
  PowerUpType powerUp = PowerUpType::None;
};
