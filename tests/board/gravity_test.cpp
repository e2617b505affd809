#include "board/rules/gravity.h"

#include <gtest/gtest.h>

#include "tests/board/board_fixture.h"

namespace {

TEST(Gravity, DropsAWholeColumnAndFillsItInOneStep) {
  TestBoard test({"####", "1231", "2312", "3123", "1231", "2312", "3_23", "1_31", "2_12", "3123"});
  EXPECT_TRUE(CheckFallStraightDown(test.board));
  EXPECT_EQ(test.Text(), "####/1_31/2_12/3_23/1231/2312/3123/1231/2312/3123");
  CheckNewChip(test.board);
  EXPECT_EQ(test.board.FallCount, 5 + 3);
  EXPECT_EQ(test.Text().find('_'), std::string::npos);
  EXPECT_TRUE(test.Settle());
  EXPECT_EQ(test.board.FallCount, 0);
}

// These get their chips only once the board is at rest, see `FillSides`.
TEST(Gravity, TheRefillOfACascadeSkipsTheLastColumnAndRow) {
  TestBoard test({"###", "___", "___", "___"});
  CheckNewChip(test.board);
  std::string text = test.Text();
  for (char& letter : text) letter = letter >= '1' && letter <= '5' ? 'o' : letter;
  EXPECT_EQ(text, "###/oo_/oo_/___");
}

TEST(Gravity, SlidesAroundWhatBlocksTheWay) {
  TestBoard test({"#####", "12345", "21X12", "12_23", "23123"});
  EXPECT_FALSE(CheckFallStraightDown(test.board));
  EXPECT_TRUE(CheckFallDiagonal(test.board));
  EXPECT_EQ(test.Text(), "#####/12345/21X_2/12123/23123");
}

TEST(Gravity, LeavesNoHoleAtTheSidesOfThePartInPlay) {
  TestBoard test({"######", "####12", "312_45", "123451"});
  test.board.ActiveRect = {0, 0, 3, 3};
  EXPECT_FALSE(CheckFallDiagonal(test.board));
  CheckNewChip(test.board);
  EXPECT_EQ(test.board.FallCount, 0);
  FillSides(test.board);
  EXPECT_EQ(test.Text(), "######/####_2/312145/123451");
}

TEST(Gravity, LeavesNoHoleUnderACellThatIsFilledAboveThePartInPlay) {
  TestBoard test({"#_#", "#_#", "#1#", "#2#"});
  test.board.ActiveRect = {0, 1, 2, 3};
  CellList taken;
  test.board.MatchCore.CheckBoard(taken);
  EXPECT_TRUE(test.board.GetCell(1, 1)->IsChip());
}

}  // namespace
