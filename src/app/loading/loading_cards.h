#pragma once

#include <string>
#include <vector>

#include "app/ui_consts.h"
#include "engine/random.h"
#include "engine/resources.h"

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

struct LoadingFonData {
  std::vector<LoadingFonStruct> elements;
  void Fields(FieldVisitor& field) { field("elements", elements); }
};

// The change of the scene that a card is chosen for.
struct LoadingMoment {
  UIConsts::SCENE_ID origin, destination;
  int level = 1;  // the player's current one
  bool levelFinished = false;
};

// The first levels have their own cards, in order; later the choice is left to chance. A blank card
// where the table has none of the wanted name.
LoadingFonStruct ChooseLoadingCard(const LoadingFonData& cards, const LoadingMoment& moment,
                                   Random& random);
