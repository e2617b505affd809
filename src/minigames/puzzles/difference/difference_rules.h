#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/basics/random.h"
#include "engine/files/fields.h"

namespace minigames {

struct DifferenceLevel {
  struct Thing {
    std::string Picture;
    Vec2 Position;  // from the middle of the scene
    float Size = 0;
    void Fields(FieldVisitor& field);
  };

  std::string Picture;
  std::vector<Thing> Scenery;  // in both copies
  std::vector<Thing> Spots;    // in one of them

  void Fields(FieldVisitor& field);
  std::string Problem() const { return Spots.empty() ? "it has no differences" : ""; }
};

// Two copies of a scene, 0 and 1. Each spot is visible in one, and can be found in either.
class DifferenceRules {
 public:
  DifferenceRules() = default;
  DifferenceRules(const DifferenceLevel& level, Random& random);

  int CopyOf(std::size_t spot) const { return _spots[spot].copy; }
  std::optional<std::size_t> Tap(Vec2 at);  // the spot that this finds
  int Found() const;
  bool IsSolved() const { return Found() == std::ssize(_spots); }
  void Restart();  // keeps every spot in its copy

 private:
  struct Spot {
    Vec2 position;
    float reach = 0;
    int copy = 0;
    bool isFound = false;
  };
  std::vector<Spot> _spots;
};

}  // namespace minigames
