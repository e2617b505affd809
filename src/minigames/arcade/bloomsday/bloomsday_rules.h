#pragma once

#include <vector>

#include "engine/basics/random.h"
#include "minigames/puzzles/grid.h"

namespace minigames {

struct BloomsdayPlot {
  enum class Content { Empty, Seedling, Flower, Crate };

  Content content = Content::Empty;
  int kind = 0;  // of a seedling or flower
  bool hasDirt = false;

  bool operator==(const BloomsdayPlot&) const = default;
  bool IsFree() const { return content == Content::Empty || content == Content::Seedling; }
};

// A flower bed that fills up over time. A planted flower is removed together with all grown
// flowers of its kind in its row and column, if they are at least three. Row 0 is the lowest.
class BloomsdayRules {
 public:
  static constexpr int kSide = 6, kKinds = 5;

  struct Planting {
    std::vector<BoardPos> matched;  // the planted plot first; empty without a match
    std::vector<BoardPos> brokenCrates;
    bool clearedDirt = false;  // under a matched flower
    bool replacedSeedling = false;
  };

  BloomsdayRules() = default;
  explicit BloomsdayRules(Random& random);  // a new game, before its first `Grow`
  BloomsdayRules(Grid<BloomsdayPlot> bed, int nextKind) : _bed(std::move(bed)), _next(nextKind) {}

  const Grid<BloomsdayPlot>& Bed() const { return _bed; }
  int NextKind() const { return _next; }
  bool CanPlant(BoardPos at) const { return _bed.Contains(at) && _bed[at].IsFree(); }
  bool TestNextMovePosibility() const;

  Planting Plant(BoardPos at);  // where `CanPlant`
  // Call at the start and after each planting: seedlings grow up, and new things appear.
  void Grow(Random& random);

 private:
  std::vector<BoardPos> GroupOf(BoardPos planted) const;
  void BreakCratesNear(BoardPos at, std::vector<BoardPos>& broken);

  Grid<BloomsdayPlot> _bed{kSide, kSide};
  int _next = 0;
  int _growthsSinceCrate = 0;
  bool _missed = false;  // the latest planting made no match
};

}  // namespace minigames
