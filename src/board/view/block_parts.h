#pragma once

#include <string>
#include <vector>

#include "engine/basics/math.h"
#include "engine/basics/ordered_map.h"
#include "engine/files/named_fields.h"

// A tree, a rock or a lid. It stands on the ground of an obstacle, a vein or a chest as a picture
// of its own, so that it can fall or open by itself.
struct BlockPart {
  std::string Sprite;
  Vec2 At;  // its foot, in cells from the middle of the cell that it stands on

  void Fields(FieldVisitor& field) { FIELDS(Sprite, At); }
};

// All of them, by the picture of the ground below.
struct BlockParts {
  static constexpr std::string_view kPath = "Data/Board/BlockParts";

  OrderedMap<std::string, std::vector<BlockPart>> Parts;

  void Fields(FieldVisitor& field) { field("Parts", Parts); }
};
