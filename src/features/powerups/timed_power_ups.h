#pragma once

#include "features/powerups/power_ups_base.h"

// Power-ups that change something for a while and are not aimed.

// The jump meter does the actual jump; the board only shows that the boots were used.
class Boots : public PowerUpsBase {
 public:
  Boots(BoardPos at, MatchBoard& board);
  void Start() override;
  void End() override { ReportUse(); }
};

// How a chip shakes
struct CellTremble {
  float Strength = 0, Seconds = 0;
};

// A gust of wind on a chip.
struct WindData {
  float Timer = 0;  // seconds
  CellTremble Tremble;
};

// The camera follows the player's matches faster.
class Wind : public LastingPowerUp {
 public:
  Wind(BoardPos at, MatchBoard& board);
  void Start() override;
  void Update(float seconds) override;
  void End() override;

 private:
  float _nextGust = 0;
};

// More of the map is in play.
class Zoom : public LastingPowerUp {
 public:
  Zoom(BoardPos at, MatchBoard& board);
  void Start() override;
  void End() override;
};
