#include <gmock/gmock.h>

#include "engine/machine/platform.h"
#include "hud/docks/level_clock.h"
#include "hud/docks/rune_dock.h"
#include "hud/docks/score_dock.h"
#include "hud/overview/eye_ball_map_window_ui_controller.h"
#include "hud/overview/map_texture.h"
#include "hud/overview/super_map_fon.h"
#include "hud/village_minigame_turn.h"
#include "hud/widgets/ad_offer_schedule.h"
#include "tests/board/board_fixture.h"

using testing::_;
using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;

namespace {

constexpr std::int64_t kMinute = 60 * kTicksPerSecond, kNow = 1000 * kTicksPerDay;

TEST(LevelClock, BeginsWithTheSavedTime) {
  const struct {
    int saved;
    bool hadEnded;
    float left, share;
  } cases[] = {
      {0, false, 120, 1}, {30, false, 30, 0.25f}, {30, true, 30, 0.25f}, {0, true, 0.5f, 0.004f}};
  for (const auto& [saved, hadEnded, left, share] : cases) {
    const LevelClock clock(120, saved, hadEnded);
    EXPECT_EQ(clock.Left(), left);
    EXPECT_EQ(clock.Share(), share);
  }
}

TEST(LevelClock, ItsMeterFollowsAJumpInSteps) {
  LevelClock clock(120, 8, false);
  clock.Run(0.5f);
  EXPECT_FLOAT_EQ(clock.Share(), 0.062f);  // 62.5 thousandths are rounded to the even neighbour
  EXPECT_TRUE(clock.IsShort());
  clock.SetLeft(20);
  clock.Run(0);
  EXPECT_FLOAT_EQ(clock.Share(), 0.082f);
  EXPECT_FALSE(clock.IsShort());

  EXPECT_EQ(SecondsToSave(360.4f), 360);
  EXPECT_EQ(SecondsToSave(0.2f), 1);  // 0 would restore the whole time
  EXPECT_EQ(SecondsToSave(-0.1f), 0);
}

TEST(Stars, EachBarFillsFromTheStarBefore) {
  ScoresData scores;
  scores.StarPointsNeeded = {1000, 2500, 5000};
  AddPoints(scores, 1750);
  EXPECT_EQ(scores.Stars, 1);
  EXPECT_EQ(StarFill(scores, 0, 1750), 1);
  EXPECT_EQ(StarFill(scores, 1, 1750), 0.5f);
  EXPECT_EQ(StarFill(scores, 2, 1750), 0);
  AddPoints(scores, 3250);
  EXPECT_EQ(scores.Stars, 3);

  scores.StarPointsNeeded = {0, 0, 12};
  EXPECT_EQ(StarFill(scores, 1, 0), 0);
  EXPECT_EQ(StarFill(scores, 1, 1), 1);
}

TEST(ChipSequence, AWrongColourBreaksOnlyAColumnThatIsBegun) {
  using enum ChipSequence::Outcome;
  constexpr int kWrong = 5;
  Random random(1);
  ChipSequence sequence;
  const auto finish = [&] {
    while (sequence.OnMatch(kWrong, sequence.Expected()) == Lit) {
    }
  };
  sequence.Deal(4, random);
  finish();
  EXPECT_EQ(sequence.OnMatch(kWrong, -1), Ignored);  // between two columns
  sequence.Deal(4, random);
  EXPECT_EQ(sequence.OnMatch(kWrong, -1), Ignored);
  EXPECT_EQ(sequence.InARow, 1);
  EXPECT_EQ(sequence.OnMatch(sequence.Expected(), -1), Lit);
  EXPECT_EQ(sequence.OnMatch(kWrong, -1), Broken);
  EXPECT_EQ(sequence.LitCount, 0);
  finish();
  EXPECT_EQ(sequence.InARow, 1);
  EXPECT_EQ(sequence.Completed, 2);
}

TEST(RuneSlots, ARuneTakesTheFirstFreeOne) {
  OrderedMap<int, std::string> slots{{0, "a"}, {1, "empty"}, {2, "b"}};
  EXPECT_EQ(TakeRuneSlot(slots, "r"), 1);
  EXPECT_EQ(TakeRuneSlot(slots, "s"), 0);
  EXPECT_EQ(slots[0] + slots[1] + slots[2], "srb");
}

TEST(VillageMinigame, MovesOnOnceItsStoryIsTold) {
  UserData player;
  player.CurrentVillageMinigame = EMinigameType::Pipes;
  player.VillageMinigameCompleted = true;
  player.MinigameCurrentRewardCount = 3;
  player.ShowedDialogs = {"StoryDialogue-11"};
  UpdateVillageMinigame(player);
  EXPECT_EQ(player.CurrentVillageMinigame, EMinigameType::Pipes);
  player.TutorialsShowed = {"Tutorial_91"};
  UpdateVillageMinigame(player);
  UpdateVillageMinigame(player);
  EXPECT_EQ(player.CurrentVillageMinigame, EMinigameType::InvisiblePainting);
  EXPECT_EQ(player.VillageMinigameLevels.Get(EMinigameType::Pipes), 1);
  EXPECT_FALSE(player.VillageMinigameCompleted);
  EXPECT_EQ(player.MinigameCurrentRewardCount, 0) << "each minigame has its own reward";
}

TEST(AdOffer, ComesAfterMovesAndThenAfterTimeWithAConnection) {
  Random random(1);
  const auto firstMove = [](AdOfferSchedule& schedule) {
    for (int move = 1; move < 100; ++move) {
      schedule.OnMove(move);
      if (schedule.IsOffered()) return move;
    }
    return 0;
  };
  const auto run = [](AdOfferSchedule& schedule, int seconds, bool isOnline) {
    while (seconds-- > 0) schedule.Run(1, [isOnline] { return isOnline; });
    return schedule.IsOffered();
  };
  AdOfferSchedule early(6, false, random), resumed(7, true, random), fresh(7, false, random);
  EXPECT_EQ(firstMove(early), 0);
  EXPECT_EQ(firstMove(resumed), 0);
  EXPECT_FALSE(run(resumed, 420, true));
  EXPECT_TRUE(run(resumed, 1, true));
  EXPECT_FALSE(run(resumed, 31, false));
  EXPECT_FALSE(run(resumed, 1000, true));  // lost for this level

  EXPECT_THAT(firstMove(fresh), testing::AllOf(testing::Ge(20), testing::Le(30)));
  fresh.OnAnswered();
  EXPECT_FALSE(run(fresh, 1000, false));
  EXPECT_FALSE(run(fresh, 380, true));
  EXPECT_TRUE(run(fresh, 60, true));
}

TEST(Overview, TurnsAPointIntoACell) {
  MatchBoardData data;
  EXPECT_EQ(OverviewGeometry(data, {70, 20}).center, (BoardPos{35, 10}));
  EXPECT_EQ(OverviewGeometry(data, {70, 20}).CameraSize(), 35);

  data.AreaData[0].BoundRectTL = {2, 2};
  data.AreaData[0].BoundRectRB = {23, 26};
  data.AreaData[1].BoundRectTL = {24, 2};
  data.AreaData[1].BoundRectRB = {45, 14};
  const OverviewGeometry geometry(data, {70, 30});
  EXPECT_EQ(geometry.size, (BoardPos{43, 24}));
  EXPECT_EQ(geometry.CellAt({0, 0}), (BoardPos{23, 14}));
  EXPECT_EQ(geometry.CellAt({130, 20}), (BoardPos{33, 12}));
  EXPECT_TRUE(geometry.CellAt({-512.9f, 512}));
  EXPECT_FALSE(geometry.CellAt({0, -513}));
}

TEST(Overview, ListsOnlyTheGoalsThatTheLevelHas) {
  BadgeStatistic goals;
  goals.GroundTilesTotal = 40;
  goals.TrasureChestsTotal = goals.TrasureChestsOpened = 1;
  goals.MapExplored = 12;
  using testing::FieldsAre;
  EXPECT_THAT(OptionalGoals(goals), ElementsAre(FieldsAre("Tiles", "0/40", false),
                                                FieldsAre("TreasureChests", "1/1", true),
                                                FieldsAre("MapExplored", "12 %", false)));
}

class MapTest : public testing::Test {
 protected:
  MapTest() {
    for (Cell& cell : board.Cells()) {
      if (cell.BoardPos.x >= 3) cell.PartsOnMiniMap.Clear();
    }
  }

  TestBoard test{{"12312312312312312312312312312312312", "2X123123123123123123123123123123123",
                  "31231231231231231231231231231231231"}};
  MatchBoard& board = test.board;
  MatchBoardData& data = board.MatchBoardData();
};

TEST_F(MapTest, PaintsOnlyWhatHasChanged) {
  EXPECT_EQ(TerrainOf(*board.GetCell(1, 1), false), Terrain::Crate);
  EXPECT_EQ(TerrainOf(*board.GetCell(9, 1), false), Terrain::Fog);
  EXPECT_EQ(TerrainOf(*board.GetCell(9, 1), true), Terrain::Distant);

  MapTexture map(35, 3, 4);
  const auto painted = [&] { return map.Refresh(board.Cells(), false, 3); };
  EXPECT_GT(painted() + painted(), 0);
  EXPECT_EQ(painted(), 0);
  board.GetCell(1, 1)->TileType = TileType::TT_Grass;
  EXPECT_EQ(painted() + painted(), 12);  // with the cells that its colour runs into
  EXPECT_EQ(painted(), 0);
  board.GetCell(2, 1)->CellType = CellType::CT_TreasureChest;
  EXPECT_GT(painted() + painted(), 0);  // the grass continues below the chest
}

// A field of cells, as the brush paints them.
class PaintedMap {
 public:
  static constexpr int kSide = 12;

  PaintedMap(int size, const std::function<Terrain(BoardPos)>& terrainAt)
      : _width(size * kSide), _pixels(static_cast<std::size_t>(_width * _width)) {
    const MapBrush brush(kSide);
    for (int i = 0; i < size * size; ++i) {
      const BoardPos at{i % size, i / size};
      MapBrush::Surroundings around;
      for (int near = 0; near < std::ssize(around); ++near) {
        const BoardPos step{near % MapBrush::kWidth, near / MapBrush::kWidth};
        around[static_cast<std::size_t>(near)] =
            terrainAt(at + step - BoardPos{MapBrush::kReach, MapBrush::kReach});
      }
      brush.Paint(around, at, &_pixels[IndexOf(at * kSide)], _width);
    }
  }

  int AlphaAt(BoardPos pixel) const { return static_cast<int>(_pixels[IndexOf(pixel)] >> 24); }
  // The largest difference in red, green, blue or alpha
  int Difference(BoardPos a, BoardPos b) const {
    int most = 0;
    for (const int shift : {0, 8, 16, 24}) {
      const auto byte = [&](BoardPos at) {
        return static_cast<int>(_pixels[IndexOf(at)] >> shift & 255);
      };
      most = std::max(most, std::abs(byte(a) - byte(b)));
    }
    return most;
  }

 private:
  std::size_t IndexOf(BoardPos pixel) const {
    return static_cast<std::size_t>(pixel.y * _width + pixel.x);
  }

  int _width;
  std::vector<std::uint32_t> _pixels;
};

TEST(MapBrush, LeavesNoSeamBetweenCells) {
  constexpr int kSize = 16;
  Random random;
  std::vector<Terrain> terrains(kSize * kSize);
  for (Terrain& terrain : terrains) {
    terrain = static_cast<Terrain>(random.Range(0, static_cast<int>(Terrain::Ruin) + 1));
  }
  const PaintedMap map(kSize, [&](BoardPos at) {
    const bool isInside = std::min(at.x, at.y) >= 0 && std::max(at.x, at.y) < kSize;
    return isInside ? terrains[static_cast<std::size_t>(at.y * kSize + at.x)] : Terrain::Void;
  });
  int atBorders = 0, inCells = 0;
  for (int y = 0; y < kSize * PaintedMap::kSide; ++y) {
    for (int x = 1; x < kSize * PaintedMap::kSide; ++x) {
      int& most = x % PaintedMap::kSide == 0 ? atBorders : inCells;
      most =
          std::max({most, map.Difference({x - 1, y}, {x, y}), map.Difference({y, x - 1}, {y, x})});
    }
  }
  EXPECT_LE(atBorders, inCells);
}

TEST(MapBrush, TellsGroundsApartAndHidesUnseenLand) {
  constexpr int kPatch = 3, kKinds = static_cast<int>(Terrain::Ruin) + 1;
  const PaintedMap map(kPatch * kKinds, [](BoardPos at) {
    return at.y < kPatch ? static_cast<Terrain>(std::clamp(at.x / kPatch, 0, kKinds - 1))
                         : Terrain::Void;
  });
  // Beside the strokes in its middle
  const auto placeOf = [](Terrain terrain) {
    return BoardPos{static_cast<int>(terrain) * kPatch + 1, 1} * PaintedMap::kSide + BoardPos{6, 1};
  };
  EXPECT_EQ(map.AlphaAt(placeOf(Terrain::Void)), 0);
  EXPECT_LT(map.AlphaAt(placeOf(Terrain::Fog)), 128);
  for (int a = static_cast<int>(Terrain::Distant); a < kKinds; ++a) {
    EXPECT_EQ(map.AlphaAt(placeOf(Terrain(a))), 255) << a;
    for (int b = a + 1; b < kKinds; ++b) {
      EXPECT_GT(map.Difference(placeOf(Terrain(a)), placeOf(Terrain(b))), 16) << a << " " << b;
    }
  }
}

TEST_F(MapTest, UnseenChestsNeedTheUpgradeAndUnseenRunesTheReveal) {
  data.TreasureChestsData.emplace_back().Cells = {board.GetCell(20, 1)};
  board.itemsInRock = {board.GetCell(30, 1)};
  EXPECT_THAT(MarksOf(board, false), IsEmpty());
  EXPECT_THAT(MarksOf(board, true), ElementsAre(Field(&MapMark::at, Vec2{30.5f, 1.5f})));
  test.player.UpgradeTreasureChestShownOnMap = true;
  // The chest gets mist below it.
  EXPECT_THAT(MarksOf(board, false),
              ElementsAre(testing::FieldsAre("art/hud/map_mist", Vec2{20.5f, 1.5f}, _),
                          testing::FieldsAre(_, Vec2{20.5f, 1.5f}, _)));
  data.TreasureChestsData[0].IsOpened = true;
  EXPECT_THAT(MarksOf(board, false), IsEmpty());
}

TEST_F(MapTest, HiddenItemsFadeWithTheirDistance) {
  board.Camera().MoveTo(WorldPosOf({0, 0}), 0, {});
  for (const int x : {5, 15, 30, 31}) board.GetCell(x, 0)->HiddenItem = ItemType::hammer;
  EXPECT_THAT(HiddenItemHighlights(board), IsEmpty());
  test.player.ItemMap = true;
  const auto alpha = [](float value) { return Field(&MapHighlight::alpha, value); };
  EXPECT_THAT(HiddenItemHighlights(board), ElementsAre(alpha(1), alpha(0.5f), alpha(0.1f)));
}

TEST_F(MapTest, AnObstaclePulsesWhenItCouldBeOpened) {
  const struct {
    const char* required;
    bool hasItem, hasResources, isUnlocked, pulses;
  } cases[] = {
      {"item", true, false, false, true},           {"item", true, false, true, false},
      {"resource", false, true, false, true},       {"resource", false, false, false, false},
      {"item+resource", true, false, false, false}, {"item+resource", true, true, false, true},
  };
  for (const auto& [required, hasItem, hasResources, isUnlocked, pulses] : cases) {
    ObstacleUnlockingData& obstacle = data.ObstaclesData[1];
    obstacle.Item = "OB_rope";
    obstacle.Required = required;
    obstacle.EnoughResources = hasResources;
    obstacle.Unlocked = isUnlocked;
    test.player.ObstacleItems.assign(hasItem ? 1 : 0, ItemType::OB_rope);
    EXPECT_EQ(!ObstacleHighlights(board).empty(), pulses) << required;
  }
  data.ObstaclesData[1].Type = "waterfall";
  data.ObstaclesData[1].Required = "resource";
  test.player.ObstacleItems.clear();
  EXPECT_TRUE(ObstacleHighlights(board).empty()) << "it takes a tool, too";
}

}  // namespace
