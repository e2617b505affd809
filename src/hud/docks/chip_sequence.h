#pragma once

#include <array>

class Random;

// The side game of a level: match five colours in the order of a column, a few times over.
class ChipSequence {
 public:
  static constexpr int SLOTS_COUNT = 5;
  enum class Outcome { Ignored, Lit, Broken, Complete };

  explicit ChipSequence(int columns = 5, int completed = 0, int inARow = 0)
      : _columns(columns), _completed(completed), _inARow(inARow) {}

  void Deal(int colours, Random& random);  // a new column of the first so many chips
  Outcome OnMatch(int chipTypeA, int chipTypeB);

  const std::array<int, SLOTS_COUNT>& Chips() const { return _chips; }
  int Expected() const;  // 0 between two columns
  int Activated() const { return _activated; }
  int Columns() const { return _columns; }
  int Completed() const { return _completed; }
  int InARow() const { return _inARow; }  // completed since the last broken one
  bool IsOver() const { return _completed >= _columns; }

 private:
  std::array<int, SLOTS_COUNT> _chips{};
  int _columns;
  int _activated = SLOTS_COUNT;
  int _completed, _inARow;
};
