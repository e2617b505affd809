#pragma once

#include <string>
#include <vector>

#include "engine/basics/math.h"
#include "engine/basics/ordered_map.h"
#include "engine/files/named_fields.h"
#include "engine/time/tween.h"

// How a part leaves its place. A part that arrives takes the same way back.
struct PartMove {
  Vec2 By;         // world units; x points outward, away from the block's middle
  float Turn = 0;  // degrees, outward
  Vec2 Size{1, 1};
  float Light = 1;
  float Chance = 0;  // how much of the sideways movement and the turn is random
  float Seconds = 0;
  Ease Curve = Ease::Linear;
  float Rest = 0, Fade = 0;  // then it stays, and fades; a negative rest: it fades on the way

  void Fields(FieldVisitor& field) {
    FIELDS(By, Turn, Size, Light, Chance, Seconds, Curve, Rest, Fade);
  }
};

// A tree, a plank or a lid: a separate picture on the ground of an obstacle, a vein or a chest,
// so that it can arrive, leave or turn on its own.
struct BlockPart {
  std::string Sprite;
  Vec2 At;             // its foot, in cells from the middle of its cell
  std::string Move;    // names a PartMove
  float Moment = 0;    // when in the opening it arrives or leaves: from 0 to less than 1
  float TurnTime = 0;  // seconds for each of its endless turns; 0: it doesn't turn

  void Fields(FieldVisitor& field) { FIELDS(Sprite, At, Move, Moment, TurnTime); }
};

struct BlockParts {
  static constexpr std::string_view kPath = "Data/Board/BlockParts";

  OrderedMap<std::string, PartMove> Moves;
  OrderedMap<std::string, std::vector<BlockPart>> Parts;  // by the picture of the ground below

  void Fields(FieldVisitor& field) { FIELDS(Moves, Parts); }
};
