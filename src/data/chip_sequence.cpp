/*
 * Tracks progress through one column of chips: LitCount is both the number matched and the index
 * of the next chip, so a full column ignores matches until Deal resets it.
 */
#include "data/chip_sequence.h"

#include "engine/basics/random.h"

void ChipSequence::Deal(int colours, Random& random) {
  Colours.resize(SLOTS_COUNT);
  for (int& chip : Colours) chip = random.Range(1, colours + 1);
  LitCount = 0;
}

int ChipSequence::Expected() const {
  const bool isOpen = Colours.size() == SLOTS_COUNT && LitCount >= 0 && LitCount < SLOTS_COUNT;
  return isOpen ? Colours[static_cast<std::size_t>(LitCount)] : 0;
}

ChipSequence::Outcome ChipSequence::OnMatch(int chipTypeA, int chipTypeB) {
  const int expected = Expected();
  if (expected == 0) return Outcome::Ignored;
  if (chipTypeA != expected && chipTypeB != expected) {
    // With nothing lit a wrong match costs nothing; later it unlights the column, which keeps its
    // colours.
    if (LitCount == 0) return Outcome::Ignored;
    LitCount = InARow = 0;
    return Outcome::Broken;
  }
  if (++LitCount < SLOTS_COUNT) return Outcome::Lit;
  ++Completed;
  ++InARow;
  return Outcome::Complete;
}

void ChipSequence::Fields(FieldVisitor& field) {
  field("Sequences", Completed);
  field("SequencesInARow", InARow);
  field("SequenceColours", Colours);
  field("SequenceLit", LitCount);
}
