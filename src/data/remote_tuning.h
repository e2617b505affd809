#pragma once

#include <cstdint>

// Values that the online services may change, with their defaults. Tuned prices, sales, surveys
// and codes are written into the catalogue instead.
struct QRemoteTuningVariables {
  // The first level with adverts between levels, by how the player came to the game
  static inline int LevelInterstitialRemoteOrganic = 5;
  static inline int LevelInterstitialRemoteNonOrganic = 1;
  static inline int levelNumberToRequestGameReview = 21;

  // A sale replaces the usual offer the n-th time that a level runs out of moves or time
  static inline int SuperSaleOutOfMoves = 2;
  static inline int SuperSaleStartLevel = 29;
  static inline int SuperSaleInterval = 15;    // levels between two sales
  static inline bool TimedSalesBonus = false;  // timed sales show their bonus

  static inline int FreezerStartLevel = 19;
  static inline int FreezePowerupTime = 5;                 // minutes
  static inline int FreezePrice1 = 25, FreezePrice4 = 80;  // gems for one and for four

  // The levels from which the village offers these
  static inline int MillButtonAppearing = 1;
  static inline int VillageMinigamesLevel = 15;
  static inline int VezuvederAppearingLevel = 20;
  static inline int RovivAraziAppearingLevel = 24;
  static constexpr int SurveyGemsRewardStartLvl = 9999;

  // Hours until an arcade game is free again, and the gems for one more before that
  static inline int VezuvederResetTime = 6, VezuvederExtraGamePrice = 10;
  static inline int RovivAraziResetTime = 3, RovivAraziExtraGamePrice = 5;

  // Seasons, in ticks of the local clock
  static inline std::int64_t StartChristmasEventDate = 637746912000000000;  // 10 December 2021
  static inline std::int64_t EndChristmasEventDate = 637766784000000000;    // 2 January 2022
  static inline std::int64_t SnowEndTime = 637791840000000000;              // 31 January 2022
  static inline std::int64_t StartHalloweenEventDate = 0, EndHalloweenEventDate = 0;
};
