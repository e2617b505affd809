#pragma once

#include <vector>

#include "engine/files/fields.h"

class Random;

// A level's side game: match the five colours of a column in order, then those of the next one.
struct ChipSequence {
  static constexpr int SLOTS_COUNT = 5;
  enum class Outcome { Ignored, Lit, Broken, Complete };

  int Completed = 0;         // completed columns
  int InARow = 0;            // completed since the last broken one
  std::vector<int> Colours;  // of the current column, from the top
  int LitCount = 0;          // how many of these are matched

  void Deal(int colours, Random& random);  // starts a column of the first `colours` chips
  int Expected() const;                    // the next chip; 0 between two columns
  Outcome OnMatch(int chipTypeA, int chipTypeB);

  void Fields(FieldVisitor& field);
};
