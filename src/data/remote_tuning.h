#pragma once

// Values that the online services may change. These are what the game starts with.
struct QRemoteTuningVariables {
  // A sale in place of the offer that follows the n-th time a level runs out of moves or time
  static inline int SuperSaleOutOfMoves = 2;
  static inline int SuperSaleStartLevel = 29;
  static inline int SuperSaleInterval = 15;  // levels between two sales
};
