#include "board/rules/matches.h"

#include <gmock/gmock.h>

#include "tests/board/board_fixture.h"

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

struct ExpectedRun {
  std::vector<BoardPos> cells;
  int points;
  bool operator==(const ExpectedRun&) const = default;
};

std::vector<ExpectedRun> RunsOf(CellGrid& cells) {
  const BoardRect all{0, 0, static_cast<float>(cells.Width() - 1),
                      static_cast<float>(cells.Height() - 1)};
  std::vector<ExpectedRun> runs;
  for (const CellList& run : GroupRuns(FindRuns(cells, all))) {
    ExpectedRun& added = runs.emplace_back(ExpectedRun{{}, PointsForMatch(run)});
    for (const Cell* cell : run) added.cells.push_back(cell->BoardPos);
  }
  return runs;
}

TEST(Matches, AreRunsAndCrossings) {
  const struct {
    TextCells::Rows board;
    std::vector<ExpectedRun> runs;
  } cases[] = {
      {{"11132111"}, {{{{0, 0}, {1, 0}, {2, 0}}, 5}, {{{5, 0}, {6, 0}, {7, 0}}, 5}}},
      {{"1232", "1323", "1114"}, {{{{0, 0}, {0, 1}, {0, 2}, {1, 2}, {2, 2}}, 15}}},
      {{"11132", "21323", "31232"}, {{{{1, 0}, {1, 1}, {1, 2}, {0, 0}, {2, 0}}, 15}}},
      {{"1112", "1323", "1112"},
       {{{{0, 2}, {1, 2}, {2, 2}}, 5}, {{{0, 0}, {0, 1}, {0, 2}, {1, 0}, {2, 0}}, 15}}},
      // Neighbouring columns don't make rows of two.
      {{"1121", "1131", "1121"},
       {{{{0, 0}, {0, 1}, {0, 2}}, 5},
        {{{1, 0}, {1, 1}, {1, 2}}, 5},
        {{{3, 0}, {3, 1}, {3, 2}}, 5}}},
      {{"112", "113", "232"}, {}},
      {{"AAA", "BBB", "888"}, {}},
  };
  for (const auto& [rows, expected] : cases) {
    CellGrid cells = TextCells::Read(rows);
    EXPECT_THAT(RunsOf(cells), ElementsAreArray(expected)) << rows[0];
  }
}

TEST(Matches, GivePointsForTheirTilesIceAndChains) {
  const struct {
    TileType tile;
    int ice, chain, points;  // over one of the chips
  } cases[] = {
      {TileType::TT_Normal_2, 0, 0, 5},   {TileType::TT_Grass, 0, 0, 20},
      {TileType::TT_LevelTile, 0, 0, 20}, {TileType::TT_Grass, 1, 0, 30},
      {TileType::TT_Sand, 2, 0, 17},      {TileType::TT_Grass, 0, 1, 25},
      {TileType::TT_Grass, 0, 2, 20},
  };
  for (const auto& [tile, ice, chain, points] : cases) {
    CellGrid cells = TextCells::Read({"111"});
    for (Cell& cell : cells) cell.TileType = tile;
    cells.Get(1, 0)->Ice = ice;
    cells.Get(1, 0)->Chain = chain;
    EXPECT_EQ(RunsOf(cells).at(0).points, points) << static_cast<int>(tile) << ice << chain;
  }
}

}  // namespace
