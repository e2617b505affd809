#include "app/loading/loading_cards.h"

#include <algorithm>

using SCENE_ID = UIConsts::SCENE_ID;

void LoadingFonStruct::Fields(FieldVisitor& field) {
  field("name", LoadingContentName);
  field("text", TextID);
  field("sprite", sprite);
  field("flip", needFlip);
  field("maxWidth", maxWidth);
  field("showOnce", showOnce);
}

namespace {

constexpr int kFirstLevels = 4;
using Sequence = const char* [kFirstLevels];
constexpr Sequence kFromVillage = {"Loading_51", "Loading_15", "Loading_19", "Loading_3"};
constexpr Sequence kFromStart = {"Loading_53", "Loading_11", "Loading_1", "Loading_14"};
constexpr Sequence kFromElsewhere = {"Loading_26", "Loading_11", "Loading_1", "Loading_14"};

bool HasFirstLevelsCard(const LoadingMoment& moment) {
  if (moment.level > kFirstLevels) return false;
  return moment.destination == SCENE_ID::VAZUR3 || moment.origin == SCENE_ID::VAZUR3 ||
         (moment.origin == SCENE_ID::STARTSCENE && moment.destination != SCENE_ID::DEBUG_LEVELLIST);
}

std::string FirstLevelsCard(const LoadingMoment& moment) {
  const bool fromVillage = moment.origin == SCENE_ID::VILLAGE;
  const bool fromStart = moment.origin == SCENE_ID::STARTSCENE;
  const Sequence& cards = fromVillage ? kFromVillage : fromStart ? kFromStart : kFromElsewhere;
  // From a finished level on, the current one is the next.
  const bool isNext = !fromVillage && !fromStart && moment.levelFinished;
  const int level = moment.level - (isNext ? 1 : 0);
  return level >= 1 && level <= kFirstLevels ? cards[level - 1] : "";
}

const LoadingFonStruct* DrawCard(const LoadingFonData& cards, Random& random) {
  std::vector<const LoadingFonStruct*> candidates;
  for (const LoadingFonStruct& card : cards.elements) {
    if (!card.showOnce) candidates.push_back(&card);
  }
  if (candidates.empty()) return nullptr;
  const int pick = random.Range(0, static_cast<int>(candidates.size()));
  return candidates[static_cast<std::size_t>(pick)];
}

}  // namespace

LoadingFonStruct ChooseLoadingCard(const LoadingFonData& cards, const LoadingMoment& moment,
                                   Random& random) {
  const LoadingFonStruct* card = nullptr;
  if (HasFirstLevelsCard(moment)) {
    const auto found = std::ranges::find(cards.elements, FirstLevelsCard(moment),
                                         &LoadingFonStruct::LoadingContentName);
    if (found != cards.elements.end()) card = &*found;
  } else {
    card = DrawCard(cards, random);
  }
  return card ? *card : LoadingFonStruct{};
}
