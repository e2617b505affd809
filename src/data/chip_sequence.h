#pragma once

#include <vector>

#include "engine/files/fields.h"

class Random;

// The side game of a level: match five colours in the order of a column, a few times over.
struct ChipSequence {
  static constexpr int SLOTS_COUNT = 5;
  enum class Outcome { Ignored, Lit, Broken, Complete };

  int Completed = 0;         // columns that were completed
  int InARow = 0;            // since the last broken one
  std::vector<int> Colours;  // of the present column, from the top
  int LitCount = 0;          // of them

  void Deal(int colours, Random& random);  // a new column of the first so many chips
  int Expected() const;                    // 0 between two columns
  Outcome OnMatch(int chipTypeA, int chipTypeB);

  void Fields(FieldVisitor& field);
};
