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
  bool showOnce = false;  // for the first levels; never chosen at random

  void Fields(FieldVisitor& field);
};

// The cards shown between two scenes during the first levels, one for each level.
struct LoadingSequence {
  UIConsts::SCENE_ID from = UIConsts::SCENE_ID::NONE, to = UIConsts::SCENE_ID::NONE;  // NONE: any
  std::vector<std::string> cards;
  bool ofPlayedLevel = false;  // after a level, its own card and not the next one's

  void Fields(FieldVisitor& field);
};

struct LoadingFonData {
  std::vector<LoadingFonStruct> elements;
  std::vector<LoadingSequence> sequences;  // the first that fits counts

  void Fields(FieldVisitor& field) { FIELDS(elements, sequences); }
};

// The scene change that a card is chosen for.
struct LoadingMoment {
  UIConsts::SCENE_ID origin, destination;
  int level = 1;  // the player's current one
  bool levelFinished = false, levelWon = false;
};

// A random card if no sequence fits, or after the sequence's last level. A blank card if the table
// has none of the wanted name.
LoadingFonStruct ChooseLoadingCard(const LoadingFonData& cards, const LoadingMoment& moment,
                                   Random& random);
// The rule of LoaderSplashDedeze: a sequence of the played level counts only after a victory,
// and levels for which a sequence has no card get a random one.
LoadingFonStruct ChooseLoadingCardDedeze(const LoadingFonData& cards, const LoadingMoment& moment,
                                         Random& random);
