#pragma once

#include <string>
#include <vector>

#include "app/ui_consts.h"
#include "engine/basics/random.h"
#include "engine/files/named_fields.h"
#include "engine/files/resources.h"

// A picture with a text, to look at while a scene loads.
struct LoadingFonStruct {
  std::string LoadingContentName;
  std::string TextID;
  SpriteRef sprite;
  bool needFlip = false;
  float maxWidth = 510;
  bool showOnce = false;  // belongs to the first levels and is not drawn at random

  void Fields(FieldVisitor& field);
};

// The cards of the first levels, one for each, on the way from one scene to another.
struct LoadingSequence {
  UIConsts::SCENE_ID from = UIConsts::SCENE_ID::NONE, to = UIConsts::SCENE_ID::NONE;  // NONE: any
  std::vector<std::string> cards;
  bool ofPlayedLevel = false;  // the one before the current, once it is finished

  void Fields(FieldVisitor& field);
};

struct LoadingFonData {
  std::vector<LoadingFonStruct> elements;
  std::vector<LoadingSequence> sequences;  // the first that fits counts

  void Fields(FieldVisitor& field) { FIELDS(elements, sequences); }
};

// The change of the scene that a card is chosen for.
struct LoadingMoment {
  UIConsts::SCENE_ID origin, destination;
  int level = 1;  // the player's current one
  bool levelFinished = false, levelWon = false;
};

// Chance chooses where no sequence fits, and after its last level. A blank card where the table has
// none of the wanted name.
LoadingFonStruct ChooseLoadingCard(const LoadingFonData& cards, const LoadingMoment& moment,
                                   Random& random);
// The other store's rule: a sequence of the played level counts only after a victory, and chance
// chooses for every level that a sequence has no card for.
LoadingFonStruct ChooseLoadingCardDedeze(const LoadingFonData& cards, const LoadingMoment& moment,
                                         Random& random);
