/*
 * Picks the card for a scene change from a table of data. Both rules take the first sequence whose
 * scenes fit, turn the player's level into a position in its list of names, and look the card up
 * by that name. Without a fitting sequence they draw at random. They differ in how they treat an
 * unfinished or lost level and a level below the first card.
 */
#include "app/loading/loading_cards.h"

#include <algorithm>

#include "engine/files/named_fields.h"

void LoadingFonStruct::Fields(FieldVisitor& field) {
  field("name", LoadingContentName);
  field("text", TextID);
  field("sprite", sprite);
  field("flip", needFlip);
  FIELDS(maxWidth, showOnce);
}

void LoadingSequence::Fields(FieldVisitor& field) {
  FIELDS(from, to, cards, ofPlayedLevel);
}

namespace {

LoadingFonStruct DrawCard(const LoadingFonData& data, Random& random) {
  std::vector<const LoadingFonStruct*> candidates;
  for (const LoadingFonStruct& card : data.elements) {
    if (!card.showOnce) candidates.push_back(&card);
  }
  // An empty table, or one with only `showOnce` cards, gives a blank card.
  return candidates.empty() ? LoadingFonStruct() : *random.Pick(candidates);
}

LoadingFonStruct FindCard(const LoadingFonData& data, std::string_view name) {
  const auto found = std::ranges::find(data.elements, name, &LoadingFonStruct::LoadingContentName);
  return found != data.elements.end() ? *found : LoadingFonStruct{};
}

bool Fits(const LoadingSequence& sequence, const LoadingMoment& moment) {
  const auto fits = [](UIConsts::SCENE_ID wanted, UIConsts::SCENE_ID scene) {
    return wanted == UIConsts::SCENE_ID::NONE || wanted == scene;
  };
  return fits(sequence.from, moment.origin) && fits(sequence.to, moment.destination);
}

}  // namespace

LoadingFonStruct ChooseLoadingCard(const LoadingFonData& data, const LoadingMoment& moment,
                                   Random& random) {
  const auto sequence = std::ranges::find_if(
      data.sequences, [&](const LoadingSequence& candidate) { return Fits(candidate, moment); });
  if (sequence == data.sequences.end()) return DrawCard(data, random);
  const auto& cards = sequence->cards;
  if (moment.level > static_cast<int>(cards.size())) return DrawCard(data, random);
  // Level 3, finished, in a sequence of the played level gives 3 - 1 = 2 and so cards[1]. Level 1
  // gives 0, which has no card and stays blank.
  const int level = moment.level - (sequence->ofPlayedLevel && moment.levelFinished ? 1 : 0);
  return level >= 1 ? FindCard(data, cards[static_cast<std::size_t>(level - 1)])
                    : LoadingFonStruct{};
}

LoadingFonStruct ChooseLoadingCardDedeze(const LoadingFonData& data, const LoadingMoment& moment,
                                         Random& random) {
  const auto sequence = std::ranges::find_if(data.sequences, [&](const LoadingSequence& candidate) {
    // Without a victory the search goes on, so a later sequence can still fit.
    return Fits(candidate, moment) && (!candidate.ofPlayedLevel || moment.levelWon);
  });
  if (sequence == data.sequences.end()) return DrawCard(data, random);
  // The search has already checked the victory. Level 1 gives 0 here and gets a random card.
  const int level = moment.level - (sequence->ofPlayedLevel ? 1 : 0);
  if (level < 1 || level > static_cast<int>(sequence->cards.size())) return DrawCard(data, random);
  return FindCard(data, sequence->cards[static_cast<std::size_t>(level - 1)]);
}
