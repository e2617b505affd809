#include "hud/docks/chip_sequence.h"

#include "engine/basics/random.h"

void ChipSequence::Deal(int colours, Random& random) {
  for (int& chip : _chips) chip = random.Range(1, colours + 1);
  _activated = 0;
}

int ChipSequence::Expected() const {
  return IsOver() || _activated == SLOTS_COUNT ? 0 : _chips[static_cast<std::size_t>(_activated)];
}

ChipSequence::Outcome ChipSequence::OnMatch(int chipTypeA, int chipTypeB) {
  const int expected = Expected();
  if (expected == 0) return Outcome::Ignored;
  if (chipTypeA != expected && chipTypeB != expected) {
    if (_activated == 0) return Outcome::Ignored;
    _activated = _inARow = 0;
    return Outcome::Broken;
  }
  if (++_activated < SLOTS_COUNT) return Outcome::Lit;
  ++_completed;
  ++_inARow;
  return Outcome::Complete;
}
