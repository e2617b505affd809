#pragma once

#include <string>
#include <vector>

#include "data/game_enums.h"

class Random;
struct UserData;

// A bonus that is offered when a level begins.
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

  // The last three are offered from level 9 on: time or moves, whichever the level counts, and
  // the rune map unless the player has kept it from the last attempt. From then on, players
  // who have built the whole village are offered no resources.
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
