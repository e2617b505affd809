// What fingers do to the board, and how the camera follows.
#include <gtest/gtest.h>

#include "board/camera/board_camera_mover.h"
#include "board/camera/board_camera_scaler.h"
#include "board/input/board_mouse_matching_state.h"
#include "board/input/board_pointer.h"
#include "tests/board/board_fixture.h"

namespace {

const TextCells::Rows kField{"#######", "1232123", "2113231", "3231312", "1323121"};

class PointerTest : public testing::Test {
 protected:
  PointerTest() { board.MouseState = std::make_shared<BoardMouseMatchingState>(board); }

  Vec2 PointOn(BoardPos cell) { return board.Camera().WorldToScreen(WorldPosOf(cell)); }
  void Pointer(Vec2 at, bool isHeld, PointerOver over = PointerOver::Board, float seconds = 0.1f) {
    pointer.Update(board, at, isHeld, over, seconds);
  }
  void Tap(Vec2 at, float pause) {
    Pointer(at, true);
    Pointer(at, false, PointerOver::Board, pause);
  }
  // The cell that is swapped with (2, 2) when it is dragged
  std::string DragFromMiddle(Vec2 way) {
    const Vec2 start = PointOn({2, 2});
    Pointer(start, true);
    Pointer(start + way, true);
    std::string swapped;
    for (Cell& cell : board.Cells()) {
      if (cell.Locked && cell.BoardPos != BoardPos{2, 2}) swapped += cell.BoardPos.ToString();
    }
    return swapped;
  }

  TestBoard test{kField};
  MatchBoard& board = test.board;
  BoardPointer pointer;
};

TEST_F(PointerTest, ADragSwapsWithTheNeighbourThatItPointsTo) {
  EXPECT_EQ(DragFromMiddle({30, 0}), "");
  Pointer(PointOn({2, 2}), false);
  EXPECT_EQ(DragFromMiddle({40, 40}), "(2, 1)");  // a tie goes upward
}

TEST(SmallWindow, ADragByOneChipIsEnough) {
  TestBoard test(kField, {.pixels = 36});  // chips of 27 pixels
  test.board.MouseState = std::make_shared<BoardMouseMatchingState>(test.board);
  BoardPointer pointer;
  for (const BoardPos cell : {BoardPos{2, 2}, BoardPos{3, 2}}) {
    const Vec2 at = test.board.Camera().WorldToScreen(WorldPosOf(cell));
    pointer.Update(test.board, at, true, PointerOver::Board, 0.1f);
  }
  EXPECT_TRUE(test.board.GetCell(3, 2)->Locked);
}

// In a slow frame, a quick finger moves and lifts at once.
TEST_F(PointerTest, ASwipeBetweenTwoFramesSwapsEvenIfItEndsOnTheInterface) {
  for (const PointerOver end : {PointerOver::Board, PointerOver::Panel, PointerOver::Other}) {
    Pointer(PointOn({2, 2}), true);
    Pointer(PointOn({2, 1}), false, end);
    EXPECT_TRUE(board.GetCell(2, 1)->Locked) << static_cast<int>(end);
    ASSERT_TRUE(test.Settle());
  }
}

// It can be dropped wherever it is visible, even behind a panel, but not over its own bar.
TEST_F(PointerTest, APowerUpThatIsPulledOutOfTheBarKeepsItsPress) {
  struct Hand : BoardMouseStateBase {
    void MouseMove(Vec2 at) override { place = at; }
    void MouseLeave(Vec2) override { place = {}; }
    void MouseUp(Vec2, int pressed) override { button = pressed; }
    Vec2 place;
    int button = -1;
  };
  const struct {
    PointerOver over;
    int button;
    bool isPulled = true;
  } cases[] = {{PointerOver::Board, 0},
               {PointerOver::Panel, 0},
               {PointerOver::Other, 1},
               {PointerOver::Panel, 1, false}};
  for (const auto& [over, button, isPulled] : cases) {
    auto hand = std::make_shared<Hand>();
    board.MouseState = hand;
    Pointer({}, true, PointerOver::Other);
    if (isPulled) board.MouseState = hand = std::make_shared<Hand>();
    Pointer(PointOn({2, 2}), true);
    Pointer(PointOn({2, 1}), false, over);  // in one frame
    EXPECT_EQ(hand->place, button == 0 ? PointOn({2, 1}) : Vec2());
    EXPECT_EQ(hand->button, button);
  }
}

TEST_F(PointerTest, TwoTapsSwapNeighboursAndADoubleTapSetsOffABomb) {
  Tap(PointOn({2, 2}), 0.5f);
  Tap(PointOn({5, 3}), 0.5f);  // no neighbour: it is selected instead
  EXPECT_EQ(board.GetSelectCell(), board.GetCell(5, 3));
  Tap(PointOn({5, 4}), 0.5f);
  EXPECT_TRUE(board.GetCell(5, 3)->Locked);
  ASSERT_TRUE(test.Settle());

  board.SetChip(*board.GetCell(2, 3), MatchConsts::SCT_Bomb);
  const int moves = board.MatchBoardData().MovesUsed;
  Tap(PointOn({2, 3}), 0.1f);
  Tap(PointOn({2, 3}), 1.6f);  // too late
  EXPECT_EQ(board.MatchBoardData().MovesUsed, moves);
  board.GetCell(2, 3)->Locked = true;
  Tap(PointOn({2, 3}), 0.1f);  // ignored: it is busy
  board.GetCell(2, 3)->Locked = false;
  EXPECT_EQ(board.MatchBoardData().MovesUsed, moves);
  Tap(PointOn({2, 3}), 0.1f);
  EXPECT_EQ(board.MatchBoardData().MovesUsed, moves);
  Tap(PointOn({2, 3}), 1.3f);
  EXPECT_EQ(board.MatchBoardData().MovesUsed, moves + 1);
}

TEST_F(PointerTest, APressOnTheInterfaceDoesNotReachTheBoard) {
  Pointer(PointOn({2, 2}), true, PointerOver::Panel);
  EXPECT_EQ(test.messages->Count(BoardValueType::BVT_OnUIClicked), 1);
  Pointer(PointOn({2, 2}), false, PointerOver::Panel);
  EXPECT_EQ(board.GetSelectCell(), nullptr);

  board.SetChip(*board.GetCell(2, 2), MatchConsts::SCT_Bomb);
  Pointer(PointOn({2, 2}), true, PointerOver::Panel);
  Pointer(PointOn({2, 2}), false, PointerOver::Panel);
  Tap(PointOn({2, 2}), 0.1f);
  EXPECT_EQ(board.MatchBoardData().MovesUsed, 0);
}

TEST(BoardCameraTest, DriftsTowardTheMatch) {
  CameraDrift drift;
  drift.Push({10, 5}, {11, 5});  // where it comes to rest
  EXPECT_EQ(drift.impulse, Vec2());
  drift.Push({10, 5}, {14, 5});
  EXPECT_NEAR(drift.impulse.x, 0.0268f, 0.0001f);
  drift.Decay();
  EXPECT_NEAR(drift.impulse.x, 0.0268f * 0.95708f, 0.0001f);
}

TEST(BoardCameraTest, ShowsMoreOnTheWidestAndTheSquarestScreens) {
  EXPECT_NEAR(BoardCameraScaler::SizeFor(1920, 1080), 4.41f, 0.001f);
  EXPECT_NEAR(BoardCameraScaler::SizeFor(2000, 1000), 4.312f, 0.001f);
  EXPECT_NEAR(BoardCameraScaler::SizeFor(1024, 768), 6.468f, 0.001f);
}

}  // namespace

TEST_F(PointerTest, AFingerThatWasLiftedDuringAPauseDragsNothing) {
  Pointer(PointOn({2, 2}), true);
  board.PauseType = BoardPauseType::BPT_Input;
  Pointer(PointOn({2, 2}), false);
  board.PauseType = BoardPauseType::BPT_None;
  Pointer(PointOn({2, 1}), false);
  EXPECT_FALSE(board.GetCell(2, 1)->Locked);
}
