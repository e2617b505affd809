// The rules of the puzzles, and every shipped level played by them.
#include <gmock/gmock.h>

#include "autoplay/puzzle_solvers.h"
#include "board/level/map_reader.h"
#include "minigames/minigame_kinds.h"
#include "minigames/puzzles/difference/difference_rules.h"
#include "minigames/puzzles/wire/wire_rules.h"

namespace minigames {
namespace {

using testing::ElementsAre;

// ---- Rules

TEST(PipesRules, OpeningsTurnClockwiseWithThePicture) {
  using enum PipeSlotType;
  // Each text lists the openings after 0, 1, 2 and 3 quarter turns, with the sides in the order
  // up, right, down, left. A Start opens down, then left, up and right.
  const std::pair<PipeSlotType, const char*> kCases[] = {
      {Start, "D L U R "},          {End, "U R D L "},
      {Line, "RL UD RL UD "},       {Corner, "UL UR RD DL "},
      {Triple, "URL URD RDL UDL "}, {Cross, "URDL URDL URDL URDL "}};
  for (const auto& [type, expected] : kCases) {
    std::string openings;
    for (int turns = 0; turns < 4; ++turns, openings += ' ') {
      for (int side = 0; side < 4; ++side) {
        if (PipesRules::Slot{type, turns}.OpensTo(side)) openings += "URDL"[side];
      }
    }
    EXPECT_EQ(openings, expected);
  }
  EXPECT_TRUE(PipesRules({{"SE"}, {90, 90}}).IsSolved());
  EXPECT_TRUE(PipesRules({{"ES"}, {270, -90}}).IsSolved());
  EXPECT_FALSE(PipesRules({{"SE"}, {0, 0}}).IsSolved()) << "both open off the grid";
}

TEST(PipesRules, OnlyLoosePiecesMoveAndOnlyToTheNearestFreeCell) {
  const PipesLevelData level{{"######", "#SiIE#", "######"}, {90, 90}};
  PipesRules rules(level);
  // Must come before Scramble(), as it checks that an untouched level is saved just as it was
  // read.
  EXPECT_EQ(ToJsonText(rules.SaveToData()), ToJsonText(level));
  Random random;
  rules.Scramble(random);
  // The small `i` is the loose piece. Scrambling takes it off the grid to one end of the middle
  // row, at x 0 or 5, and leaves a hole at {2, 1}.
  const BoardPos tray{rules.Slots()[{0, 1}].HasPiece() ? 0 : 5, 1}, gap{2, 1}, fixed{3, 1};
  ASSERT_FALSE(rules.Slots()[gap].HasPiece());
  EXPECT_FALSE(rules.Turn({1, 1}));
  EXPECT_EQ(rules.Drop(fixed, gap.ToVec2()), fixed);
  // Far below the grid, but still nearer to the piece's own cell than to the gap: 0.4 across
  // against 1.6 when the piece lies at x 0.
  EXPECT_EQ(rules.Drop(tray, tray.ToVec2() + Vec2{0.4f, 9}), tray);
  // The cell under the finger is taken, so the piece slides into the free one beside it.
  EXPECT_EQ(rules.Drop(tray, fixed.ToVec2()), gap);
  EXPECT_FALSE(rules.Slots()[tray].HasPiece());
}

TEST(LightCaveRules, ARayEndsOnAMirrorsBackAndLeavesAnEmptyCave) {
  const auto mirror = [](int x, int y, int direction) {
    return LightCaveObjectData{ECaveObjectType::Mirror, x, y, direction, direction};
  };
  // Four mirrors at the corners of a rectangle send the ray round and back to the first, where it
  // stops. Its index therefore appears twice and the ray leaves nowhere, which is written as Zero.
  LightCaveRules rules({{mirror(10, 7, 0), mirror(15, 7, 2), mirror(15, 3, 3), mirror(10, 3, 0)}});
  EXPECT_THAT(rules.Trace().touched, ElementsAre(0, 1, 2, 3, 0));
  EXPECT_EQ(rules.Trace().leaves, BoardPos::Zero);
  rules.Rotate(0);
  EXPECT_THAT(rules.Trace().touched, ElementsAre(0));
  rules.Rotate(0);
  rules.Rotate(0);
  // When a ray does get out, `leaves` is the direction it goes in.
  EXPECT_EQ(rules.Trace().leaves, (BoardPos{-1, 0}));
  EXPECT_FALSE(rules.IsSolved());
  EXPECT_EQ(LightCaveRules({{mirror(3, 3, 0)}}).Trace().leaves, (BoardPos{0, -1}));
}

TEST(WireRules, AnAimCountsBesideAWireAndNotBeyondItsEnds) {
  // The wire runs from {0, 0} to {100, 0}. An aim exactly 10 units away still counts and one at
  // 10.01 does not; an aim level with the very end is out, and one a unit further in is lit.
  const std::pair<Vec2, bool> kAims[] = {
      {{50, 10}, true}, {{50, -10.01f}, false}, {{0, 5}, false}, {{1, 5}, true}, {{101, 3}, false}};
  for (const auto& [aim, isLit] : kAims) EXPECT_EQ(IsOnWire(aim, {}, {100, 0}), isLit) << aim.x;
  // A wire of no length lights nothing, not even an aim at the same point.
  EXPECT_FALSE(IsOnWire({}, {}, {}));

  WireRules rules({{{50, 0}}, {{{}, {}, false}, {{0, 90}, {}, true}}, {{0, 1}}});
  rules.Move(0, {9, 9});
  // The first joint is fixed and ignores its move, while the second stops at the edge of the
  // field. The wire between them then passes through the aim at {50, 0}.
  rules.Move(1, {5000, 0});
  EXPECT_EQ(rules.Joint(0), Vec2{});
  EXPECT_EQ(rules.Joint(1), (Vec2{WireRules::kLimits.Right(), 0}));
  EXPECT_TRUE(rules.IsSolved());
}

TEST(CastleRules, EachRelationHoldsInItsOwnPlaces) {
  // Where the first item may be, from the top floor down, with the second one at 'o'.
  const char* kPlaces[] = {"... ... .xo ...", "... ... x.o ...", "... ... xxo ...",
                           "xxx xxx ..o xxx", "... ..x ..o ...", "..x ... ..o ...",
                           "..x ..x ..o ...", "xx. xx. xxo xx.", "... ..x .xo ..x"};
  for (int relation = 0; relation < 9; ++relation) {
    std::string places = "... ... ..o ...";
    for (const BoardPos at : Grid<bool>(3, 4).Places()) {
      // Floors are written from the top and each takes four signs with its space, so the floor
      // `at.y` begins at (3 - y) * 4. The second item at {2, 1} lands on sign 2 * 4 + 2 = 10,
      // where the 'o' is.
      if (Holds(static_cast<ERuleType>(relation), at, {2, 1})) places[(3 - at.y) * 4 + at.x] = 'x';
    }
    EXPECT_EQ(places, kPlaces[relation]) << relation;
  }
}

TEST(CastleRules, ACardOfThreeNeedsBothHalvesAndEmptyRoomsStayEmpty) {
  CastleLevelData level{
      {{0, 1, 2, ERuleType::CR_Left1, ERuleType::CR_Above1}}, {-1, 3, -1, 0, 1, 2}, {}};
  // Fills the remaining rooms with -1, which marks an empty one.
  level.Start.resize(15, -1);
  CastleRules rules(level);
  // Item 0 already stands left of 1, but 2 is beside 1, not below it, so only half of the card is
  // met.
  EXPECT_FALSE(rules.IsSolved());
  EXPECT_FALSE(rules.Swap({2, 1}, {0, 0}));
  // Trades places with item 3, which puts 2 right under 1. The swap before it failed because its
  // other room was empty.
  EXPECT_TRUE(rules.Swap({2, 1}, {1, 0}));
  EXPECT_TRUE(rules.IsSolved());
}

TEST(NonogramRules, ADragPaintsOneStateAlongItsRowAndColumn) {
  using enum NonogramRules::LineState;
  NonogramRules rules({{"0.0", "00.", "..."}, {Color{}}});
  const NonogramRules::Line& top = rules.Lines()[0];
  EXPECT_THAT(rules.Clues(top), ElementsAre(1, 1));
  // The top row has two clues and each column has one, so the clues need 2 cells beside the rows
  // and 1 above the columns.
  EXPECT_EQ(rules.ClueDepth(), (BoardPos{2, 1}));
  rules.Press({0, 0});
  EXPECT_TRUE(rules.DragOver({1, 0}));
  // The two marks touch and make one run of 2, where the clues ask for 1 and 1.
  EXPECT_EQ(rules.StateOf(top), NotEnough) << "as many marks, in the wrong runs";
  EXPECT_TRUE(rules.DragOver({2, 0}));
  EXPECT_EQ(rules.StateOf(top), TooMany);
  EXPECT_FALSE(rules.DragOver({1, 0}));
  EXPECT_FALSE(rules.DragOver({1, 1}));
  // This cell is painted already, so the press clears it, and the whole drag that follows clears
  // too. The cell below is blank, so passing over it changes nothing.
  rules.Press({1, 0});
  EXPECT_FALSE(rules.DragOver({1, 1})) << "this drag clears";
  EXPECT_EQ(rules.StateOf(top), Correct);
  rules.EndDrag();
  EXPECT_FALSE(rules.DragOver({0, 0}));
}

TEST(BridgeBuilderRules, OnlyFourLikeCornersBuild) {
  using enum BridgeBuilderRules::Selection;
  Random random;
  BridgeBuilderRules rules({std::string(17, '.')}, random);
  // A copy of the tiles as they were, because a successful selection may change those in `tried`.
  const Grid<int> tiles = rules.Tiles();
  for (const BoardPos b : tiles.Places()) {
    const BoardPos a{8, 2};
    const bool areAlike =
        tiles[a] == tiles[b] && tiles[a] == tiles[{a.x, b.y}] && tiles[a] == tiles[{b.x, a.y}];
    // Corners in the same row or column span no rectangle, so they are refused before their tiles
    // matter.
    const auto expected = a.x == b.x || a.y == b.y ? TooThin : areAlike ? Match : Wrong;
    BridgeBuilderRules tried = rules;
    ASSERT_EQ(tried.Select(a, b, random), expected);
    const auto planks =
        std::ranges::count_if(tiles.Places(), [&](BoardPos at) { return tried.HasPlank(at); });
    // A match covers the whole rectangle with both corners included: {8, 2} and {6, 1} give 3 * 2
    // = 6 planks. Any other answer must lay none.
    EXPECT_EQ(planks,
              expected == Match ? (std::abs(a.x - b.x) + 1) * (std::abs(a.y - b.y) + 1) : 0);
  }
}

TEST(LockpickingRules, EveryNewLockHasAMoveAndAWrongTapMovesTheSelection) {
  Random random;
  for (int lock = 0; lock < 1000; ++lock) {
    ASSERT_TRUE(LockpickingRules({{1, 0, 0, 0, 0, 0, 0}}, random).IsMovesExists());
  }
  LockpickingRules rules({{1, 0, 0, 0, 0, 0, 0}}, random);
  const auto [a, b] = *NextMatch(rules);
  // The remainders keep this cell on the board and at least two columns and three rows away from
  // `a`, so the two can never be neighbours.
  const BoardPos far{(a.x + 3) % 5, (a.y + 3) % 7};
  // Tapping the same piece twice keeps it selected, and a tap that makes no match moves the
  // selection. That leaves `b` selected, so the next tap on `a` completes the pair and gives `b`
  // back.
  for (const BoardPos tap : {a, a, far, b}) {
    EXPECT_FALSE(rules.Tap(tap));
    EXPECT_EQ(rules.Selected(), tap);
  }
  EXPECT_EQ(rules.Tap(a), b);
  EXPECT_FALSE(rules.Selected());
}

TEST(LockpickingRules, RowsEmptiedTogetherAllTripAndTheSelectionFallsWithItsPiece) {
  Random random;
  LockpickingRules rules;
  // Draws new targets until the two pieces in this column match, at most 100 times, and takes
  // them. False means that the lock has to be dealt again.
  const auto takePair = [&](int x) {
    for (int i = 0; i < 100 && !rules.IsMatch({x, 3}, {x, 4}); ++i) rules.DrawTarget(random);
    rules.Tap({x, 3});
    return rules.Tap({x, 4}).has_value();
  };
  do {  // not every lock can draw every target
    // Tumblers stand in rows 3, 4 and 6. Taking a pair from each of the five columns empties rows
    // 3 and 4 at once, before anything settles, and row 6 keeps the lock shut.
    rules = LockpickingRules({{0, 0, 0, 1, 1, 0, 1}}, random);
  } while (!std::ranges::all_of(std::array{0, 1, 2, 3, 4}, takePair));

  const Grid<int> before = rules.Pieces();
  // Selects a piece above the two empty rows; it must fall from row 1 to row 3 and take the
  // selection along.
  rules.Tap({1, 1});
  EXPECT_THAT(rules.Settle(random), ElementsAre(3, 4));
  EXPECT_EQ(rules.Selected(), (BoardPos{1, 3}));
  EXPECT_FALSE(rules.HasTumbler(3) || rules.HasTumbler(4) || rules.IsOpen());
  for (const BoardPos at : before.Places()) {
    EXPECT_NE(rules.Pieces()[at], LockpickingRules::kNoPiece);
    if (at.y < 2) continue;
    // Rows below the gap stay, and rows 2 to 4 hold what was two rows higher, so row 4 now has the
    // old row 2. Rows 0 and 1 are new and can't be foretold.
    EXPECT_EQ(rules.Pieces()[at], (before[{at.x, at.y > 4 ? at.y : at.y - 2}]));
  }
}

TEST(DifferenceRules, ASpotCountsOnceAndARestartKeepsItsSide) {
  Random random;
  DifferenceRules rules({"", {}, {{"", {0, 0}, 20}, {"", {200, 0}, 20}}}, random);
  const int side = rules.CopyOf(1);
  EXPECT_FALSE(rules.Tap({100, 0}));
  // The tap is 30 units from the middle of a thing that reaches only 10, and it still counts.
  EXPECT_EQ(rules.Tap({230, 0}), 1u) << "a small thing is as large as a finger";
  EXPECT_FALSE(rules.Tap({200, 0}));
  EXPECT_EQ(rules.Found(), 1);
  rules.Restart();
  EXPECT_EQ(rules.Found(), 0);
  // `side` tells in which of the two copies the thing is placed. A restart must not move it,
  // though what was found is forgotten.
  EXPECT_EQ(rules.CopyOf(1), side);
}

TEST(PuzzleLevelFiles, WhatWouldCrashABoardIsRefused) {
  const LightCaveObjectData crystal{ECaveObjectType::Crystal, 22, 0};
  // Problem() must give a text for each of these. Among them are rows of different lengths, one
  // angle for two pipes, and a lock without a single tumbler.
  const std::string kProblems[] = {
      PipesLevelData{}.Problem(),
      PipesLevelData{{"SE", "I"}, {0, 0}}.Problem(),
      PipesLevelData{{"SE"}, {0}}.Problem(),
      PipesLevelData{{"SiE"}, {0, 0}}.Problem(),
      LightCaveLevelData{{crystal}}.Problem(),
      WireRevudeLevelData{{Vec2{}}, {{}}, {{0, 1}}}.Problem(),
      CastleLevelData{{{0, 1, -1, ERuleType::CR_Left1}}, std::vector(15, -1), {}}.Problem(),
      InvisiblePaintingLevelData{{"1"}, {Color{}}}.Problem(),
      InvisiblePaintingLevelData{{"00"}, {Color{}}}.Problem(),
      BridgeBuilderLevelData{"..."}.Problem(),
      LockpickingLevelData{std::vector(7, 0)}.Problem(),
      MoveWaterLevel{3, 2, {{{{0, 0}, {2, 0}, {1, 0}}}}, {}}.Problem(),
      MoveWaterLevel{3, 2, {{{{0, 1}, {1, 1}, {2, 1}}}}, {}}.Problem(),
      DifferenceLevel{}.Problem()};
  EXPECT_THAT(kProblems, testing::Each(testing::Ne("")));
}

// ---- Levels

class PuzzleLevels : public testing::Test {
 protected:
  PuzzleLevels() { Resources().Open(CONTENT_FOLDER, BUILT_FOLDER); }

  // Loads each level of a kind and hands it to `check`, with the path in the trace so that a
  // failure names its level. A level that fails to load ends the loop, while an ASSERT inside
  // `check` leaves only that one level.
  template <class Level, class Check>
  void ForEach(EMinigameType kind, Check check) {
    const int count = MiniGamesLevelsContainer::Count(kind);
    // Without a least number, a folder that was not found would pass with no level tried.
    EXPECT_GE(count, kind < EMinigameType::Pipes ? 9 : 6);
    for (int number = 0; number < count; ++number) {
      SCOPED_TRACE(MiniGamesLevelsContainer::Path(kind, number));
      const auto level = MiniGamesLevelsContainer::Load<Level>(kind, number);
      ASSERT_TRUE(level);
      check(*level);
    }
  }

  Random random;
};

TEST_F(PuzzleLevels, NonogramsYieldLineByLine) {
  for (const EMinigameType kind : {EMinigameType::Glyphs, EMinigameType::InvisiblePainting}) {
    ForEach<InvisiblePaintingLevelData>(kind, [](const auto& level) {
      NonogramRules rules(level);
      EXPECT_FALSE(rules.IsSolved());
      // Works out each cell from the clues alone. A negative value is a cell the clues don't
      // decide, which would force the player to guess.
      const Grid<int> known = ReasonOut(rules);
      for (const BoardPos cell : known.Places()) {
        ASSERT_GE(known[cell], 0) << cell.ToString() << " needs a guess";
        if (known[cell] == 1) rules.Press(cell);
      }
      EXPECT_TRUE(rules.IsSolved());
    });
  }
}

TEST_F(PuzzleLevels, LocksOpenToCarefulPlay) {
  ForEach<LockpickingLevelData>(EMinigameType::LockPicking, [this](const auto& level) {
    constexpr int kTries = 60;
    int wins = 0;
    for (int i = 0; i < kTries; ++i) {
      LockpickingRules rules(level, random);
      // The pieces must settle before a new target is drawn, since the draw has to suit the board
      // as it then is. A game ends with the lock open or with no match left.
      for (auto match = NextMatch(rules); match && !rules.IsOpen(); match = NextMatch(rules)) {
        rules.Tap(match->first);
        rules.Tap(match->second);
        rules.Settle(random);
        rules.DrawTarget(random);
      }
      wins += rules.IsOpen();
    }
    // Chance can spoil even careful play, so 24 wins in 60 tries are enough.
    EXPECT_GE(wins, kTries * 2 / 5);
  });
}

TEST_F(PuzzleLevels, CavesStartDarkAndCanBeLit) {
  ForEach<LightCaveLevelData>(EMinigameType::LightCave, [](const auto& level) {
    LightCaveRules rules(level);
    std::vector<std::size_t> taps;
    EXPECT_FALSE(rules.IsSolved());
    // The solver has to find its own way to light the cave; the turn to the solution below is
    // checked separately.
    EXPECT_TRUE(SolveCave(rules, taps));
    rules.TurnToSolution();
    EXPECT_TRUE(rules.IsSolved());
  });
}

TEST_F(PuzzleLevels, WiresReachAllTheirAims) {
  ForEach<WireRevudeLevelData>(EMinigameType::WireRevude, [](const auto& level) {
    WireRules rules(level);
    EXPECT_FALSE(rules.IsSolved());
    for (std::size_t i = 0; i < level.Points.size(); ++i) {
      // This misses by about 5.7 units, which is within the 10 that a wire allows. Fixed joints
      // ignore the move.
      rules.Move(i, level.Points[i].Solution + Vec2{4, -4});  // no finger is exact
    }
    EXPECT_TRUE(rules.IsSolved());
  });
}

// Counts the ways to lay the loose hexes so that every pipe is connected.
int CountJoinedLayouts(std::vector<MoveWaterRules::Hex> hexes, std::size_t next) {
  // Each hex up to the end has found a piece that fits, so this is one complete layout.
  if (next == hexes.size()) return 1;
  const auto meetsThoseBefore = [&] {
    for (int side = 0; side < kHexSides; ++side) {
      const auto other = std::ranges::find(hexes, HexNeighbour(hexes[next].place, side),
                                           &MoveWaterRules::Hex::place);
      const bool isOutside = other == hexes.end();
      // A loose neighbour further on has no final piece yet. The pair is checked when that
      // neighbour's own turn comes.
      if (!isOutside && !other->locked && other > hexes.begin() + next) continue;
      for (std::size_t color = 0; color < MoveWaterLevel::kColors; ++color) {
        // The side facing `side` is three further round: side 1 meets side 4, and side 4 meets 7 %
        // 6 = 1. The outside counts as having no pipe, so a pipe that leads off the board never
        // fits.
        const unsigned back = isOutside ? 0 : other->pipes[color] >> (side + 3) % kHexSides & 1;
        if ((hexes[next].pipes[color] >> side & 1) != back) return false;
      }
    }
    return true;
  };
  if (hexes[next].locked) return CountJoinedLayouts(hexes, next + 1);
  int layouts = 0;
  std::vector<HexPipes> tried;
  for (std::size_t from = next; from < hexes.size(); ++from) {
    // Two pieces with the same pipes look alike, so swapping them is not counted as another
    // layout.
    if (hexes[from].locked || std::ranges::count(tried, hexes[from].pipes) > 0) continue;
    tried.push_back(hexes[from].pipes);
    // Just the pipes move; the places stay. The swap needs no undoing, because the pieces after
    // `from` are still untouched and each gets its turn here, while the deeper call works on its
    // own copy.
    std::swap(hexes[next].pipes, hexes[from].pipes);
    if (meetsThoseBefore()) layouts += CountJoinedLayouts(hexes, next + 1);
  }
  return layouts;
}

TEST_F(PuzzleLevels, WatermillsHaveOneWayToJoinTheirPipes) {
  ForEach<MoveWaterLevel>(EMinigameType::MoveWater, [this](const auto& level) {
    MoveWaterRules rules(level, random);
    EXPECT_FALSE(rules.IsSolved());
    // With more than one layout a player could join all the pipes in a way other than the one the
    // swaps lead to.
    EXPECT_EQ(CountJoinedLayouts(rules.Hexes(), 0), 1);
    while (const auto swap = NextSwap(rules)) ASSERT_TRUE(rules.Swap(swap->first, swap->second));
    EXPECT_TRUE(rules.IsSolved());
  });
}

TEST_F(PuzzleLevels, AFewRectanglesMendABridge) {
  ForEach<BridgeBuilderLevelData>(EMinigameType::BridgeBuilder, [this](const auto& level) {
    constexpr int kTries = 60, kFew = 12;
    int mended = 0;
    for (int i = 0; i < kTries; ++i) {
      BridgeBuilderRules rules(level, random);
      ASSERT_FALSE(rules.IsRepaired());
      for (int move = 0; move < kFew && !rules.IsRepaired(); ++move) {
        const auto corners = NextRectangle(rules, random);
        ASSERT_TRUE(corners);
        rules.Select(corners->first, corners->second, random);
      }
      mended += rules.IsRepaired();
    }
    // The tiles are random, so 45 bridges of 60 must be mended within 12 rectangles each.
    EXPECT_GE(mended, kTries * 3 / 4);
  });
}

TEST_F(PuzzleLevels, CastlesCanMeetAllTheirClues) {
  ForEach<CastleLevelData>(EMinigameType::Castle, [](const auto& level) {
    CastleRules rules(level);
    EXPECT_FALSE(rules.IsSolved());
    // Swaps only move items about, so the solution can be reached only if it holds the same items
    // as the start.
    ASSERT_TRUE(std::ranges::is_permutation(level.Start, level.Solution));
    while (const auto swap = NextSwap(rules, level)) {
      ASSERT_TRUE(rules.Swap(swap->first, swap->second));
    }
    EXPECT_TRUE(rules.IsSolved());
  });
}

TEST_F(PuzzleLevels, PipesCanAllBeJoined) {
  ForEach<PipesLevelData>(EMinigameType::Pipes, [this](const auto& level) {
    PipesRules rules(level), solved(level);
    // `solved` keeps its pieces in their cells and is only turned, before `rules` is scrambled. It
    // then serves as the picture that each move works towards.
    ASSERT_TRUE(TurnPipes(solved));
    rules.Scramble(random);
    EXPECT_FALSE(rules.IsSolved());
    while (const auto move = NextPipeMove(rules, solved)) {
      const auto [from, to] = *move;
      // Equal cells mean a turn on the spot. Otherwise the piece is dropped, and it has to land in
      // the very cell that was asked for.
      ASSERT_TRUE(from == to ? rules.Turn(to) : rules.Drop(from, to.ToVec2()) == to);
    }
    EXPECT_TRUE(rules.IsSolved());
  });
}

TEST_F(PuzzleLevels, DifferencesCanAllBeSeen) {
  ForEach<DifferenceLevel>(EMinigameType::Difference, [this](const auto& level) {
    DifferenceRules rules(level, random);
    for (const DifferenceLevel::Thing& spot : level.Spots) {
      // How far the thing stretches to the side and down from the middle. At {155, -280} with size
      // 20 that is 165 and 290, which is under the counter; at {150, -280} it is 160 and 290,
      // which just passes.
      const Vec2 reach{std::abs(spot.Position.x) + spot.Size / 2, spot.Size / 2 - spot.Position.y};
      EXPECT_FALSE(reach.x > 160 && reach.y > 285) << spot.Picture << " may lie under the counter";
      EXPECT_TRUE(rules.Tap(spot.Position)) << spot.Picture;
    }
    EXPECT_TRUE(rules.IsSolved());
  });
}

TEST_F(PuzzleLevels, EveryObstacleThatAsksForAPuzzleHasOne) {
  int asked = 0;
  for (const std::string& path : Resources().List("Data/Levels")) {
    const std::string text = Resources().Text(path).value_or("");
    // A quick look at the raw text, so that maps which never mention a puzzle are not parsed.
    if (text.find("\"minigame\"") == text.npos) continue;
    const std::optional<Map> map = ReadMap(path, text);
    ASSERT_TRUE(map) << path;
    for (const Layer& layer : map->Layers) {
      // The action belongs to the whole layer, while the kind of puzzle is written on each tile.
      if (layer.Properties.GetPropertyAsString("unlockaction") != "minigame") continue;
      for (const PlacedTile& tile : layer.Tiles) {
        if (!tile || !tile.Tile->Properties.HasProperty("obstacletype")) continue;
        const std::string type = tile.Tile->Properties.GetPropertyAsString("obstacletype");
        EXPECT_NE(GetMiniGame(type), EMinigameType::None) << path << ": " << type;
        ++asked;
      }
    }
  }
  // If the property names changed, the loops above would find nothing and pass, so at least one
  // obstacle must have been checked.
  EXPECT_GT(asked, 0);
}

}  // namespace
}  // namespace minigames
