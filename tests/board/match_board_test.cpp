#include "board/match_board.h"

#include <gmock/gmock.h>

#include "app/events/event_manager.h"
#include "board/steps/take_steps.h"
#include "board/strategies/statistic_strategy.h"
#include "tests/board/board_fixture.h"

using enum BoardValueType;

namespace {

TEST(MatchBoard, RunsACascadeFrameByFrame) {
  TestBoard test({"#######", "#12345#", "#34512#", "#11235#", "#53145#", "#25314#", "#######"});
  MatchBoard& board = test.board;
  ASSERT_TRUE(test.Swap({3, 3}, {3, 4}));
  int next = 0;
  const auto after = [&](int frame) {
    for (; next <= frame; ++next) test.Frames(1);
  };
  const auto hasChips = [&] {
    return board.GetCell(1, 3)->IsChip() && board.GetCell(2, 3)->IsChip() &&
           board.GetCell(3, 3)->IsChip();
  };
  after(17);
  EXPECT_EQ(board.RefreshType, RefreshType::RT_None);
  after(18);
  EXPECT_EQ(board.RefreshType, RefreshType::RT_Humman);
  EXPECT_TRUE(hasChips());
  after(19);
  ASSERT_EQ(test.messages->matches.size(), 1u);
  EXPECT_EQ(test.messages->matches[0].cells.size(), 3u);
  EXPECT_FALSE(hasChips());
  after(20);
  EXPECT_EQ(board.FallCount, 0);
  after(21);
  EXPECT_TRUE(hasChips());
  EXPECT_EQ(board.FallCount, 3 * 3);  // two chips above each hole, and a new one
  after(38);
  EXPECT_EQ(board.FallCount, 3 * 3);
  after(39);
  EXPECT_EQ(board.FallCount, 0);
  EXPECT_EQ(test.messages->Count(BVT_CascadesFinished), 0);
  after(40);
  const bool goesOn = test.messages->matches.size() > 1;
  EXPECT_EQ(test.messages->Count(BVT_CascadesFinished), goesOn ? 0 : 1);
}

TEST(MatchBoard, TakesBackASwapWithoutAMatch) {
  TestBoard test({"12345", "34512", "51234"});
  const std::string before = test.Text();
  ASSERT_TRUE(test.Swap({1, 1}, {2, 1}));
  test.Frames(36);
  EXPECT_GT(test.board.FallCount, 0);
  test.Frames(1);
  EXPECT_EQ(test.board.FallCount, 0);
  EXPECT_EQ(test.Text(), before);
  EXPECT_EQ(test.board.MatchBoardData().MovesUsed, 0);
  EXPECT_EQ(test.board.MatchBoardData().MoveCount, 50);
  EXPECT_TRUE(test.Settle());
  EXPECT_TRUE(test.messages->matches.empty());
}

TEST(MatchBoard, RefusesInvalidMoves) {
  TestBoard test({"11213", "24X31", "12323"}, {.moves = 1});
  const auto refuses = [&](BoardPos one, BoardPos other) { return !test.Swap(one, other); };
  EXPECT_TRUE(refuses({2, 0}, {3, 1}));
  EXPECT_TRUE(refuses({1, 1}, {2, 1}));
  EXPECT_TRUE(refuses({0, 0}, {-1, 0}));
  test.board.GetCell(2, 0)->Ice = 1;
  EXPECT_TRUE(refuses({2, 0}, {3, 0}));
  test.board.GetCell(2, 0)->Ice = 0;
  test.board.PauseType = BoardPauseType::BPT_Input;
  EXPECT_TRUE(refuses({2, 0}, {3, 0}));
  test.board.PauseType = BoardPauseType::BPT_None;
  EXPECT_FALSE(refuses({2, 0}, {3, 0}));
  EXPECT_TRUE(refuses({0, 2}, {1, 2}));  // that was the last move
}

// Every swap below moves the chip at (2, 1) up.
TEST(MatchBoard, MakesSpecialChipsOfThePlayersLargeMatches) {
  const struct {
    std::string_view first, second, third;
    int level;
    char made;
  } cases[] = {
      {"1124334", "2313455", "3432514", 7, '1'},
      {"1121344", "2313455", "3432514", 7, 'A'},
      {"1121144", "2313455", "3432514", 7, 'B'},
      {"1121344", "2313455", "3432514", 1, '1'},
  };
  for (const auto& [first, second, third, level, made] : cases) {
    std::string row(second);
    row[2] = '1';
    TestBoard test({first, row, third}, {.level = level});
    ASSERT_TRUE(test.Swap({2, 0}, {2, 1}));
    test.Frames(19 + 52);  // the match, and the flight to the chip that was moved
    const int chip = test.board.GetCell(2, 0)->ChipType;
    if (made == '1') {
      EXPECT_LE(chip, MatchConsts::MaxChipsCount) << first << level;
    } else {
      EXPECT_EQ(chip, made == 'A' ? MatchConsts::SCT_Amphora : MatchConsts::SCT_Bomb) << first;
    }
    EXPECT_TRUE(test.Settle());
    EXPECT_EQ(test.board.FallCount, 0);
  }
}

TEST(MatchBoard, KeepsTrackOfASwappedBombAndTheChipThatMatches) {
  TestBoard test({"11B34", "23145", "34512"});
  Cell *from = test.board.GetCell(2, 0), *to = test.board.GetCell(2, 1);
  ASSERT_TRUE(test.Swap({2, 0}, {2, 1}));
  EXPECT_THAT(test.board.JustSwapedCells, testing::ElementsAre(from, from));
  test.Frames(19);
  EXPECT_THAT(test.board.JustSwapedCells, testing::ElementsAre(from, to));
  test.Frames(1);
  EXPECT_TRUE(test.board.JustSwapedCells.empty());
  // The run and the square around the bomb, which overlap in two cells
  ASSERT_EQ(test.messages->matches.size(), 1u);
  EXPECT_EQ(test.messages->matches[0].cells.size(), 3u + 9u - 2u);
  EXPECT_TRUE(test.Settle());
}

TEST(MatchBoard, SetsSpecialChipsOffInTurn) {
  int explosions = 0;  // outlives the board, which sends messages even at its end
  TestBoard test({"1234512", "3451234", "5B2B512", "1234A34", "3451234"});
  struct Counter : IBoardStrategy {
    int* count;
    void OnSetValue(MatchBoard&, BoardValueType type, int, float, BoardPos) override {
      *count += type == BVT_GlowChipExplosion;
    }
  };
  test.board.AddBoardStrategy(std::make_unique<Counter>()).count = &explosions;
  test.board.BlowSpecialChip(*test.board.GetCell(3, 2));
  test.Frames(1);
  EXPECT_EQ(explosions, 1);
  test.Frames(11);
  EXPECT_EQ(explosions, 1);
  test.Frames(3);
  EXPECT_EQ(explosions, 2);  // the amphora beside it; the other bomb is out of reach
  EXPECT_TRUE(test.Settle());
  EXPECT_EQ(explosions, 2);
}

TEST(MatchBoard, SetsOffWhatIsLeftBeforeTheLevelIsWon) {
  TestBoard test({"1234512", "3451234", "5B23512", "1234A54", "3451234"});
  test.board.BoardState = GameBoardState::GBS_BlowingAllBeforeFinish;
  test.board.SetMustRefresh(RefreshType::RT_Normal);
  test.Frames(600);
  EXPECT_EQ(test.Text().find_first_of("AB"), std::string::npos) << test.Text();
  EXPECT_EQ(test.messages->Count(BVT_GlowChipExplosion), 2);
  EXPECT_EQ(test.messages->Count(BVT_AllLevelStuffCleared), 1);
  EXPECT_EQ(test.board.BoardState, GameBoardState::GBS_Win);
}

TEST(MatchBoard, ClearsLinesWithTwoSpecialChips) {
  // How many of the seven rows lose a chip at their far end
  const struct {
    std::string_view pair;
    int rows;
  } cases[] = {{"AA", 1}, {"AB", 1}, {"BA", 1}, {"BB", 3}};
  for (const auto& [pair, rows] : cases) {
    const std::string middle = std::string(pair) + "1234512";
    TestBoard test(
        {"123451234", "345123451", "512345123", middle, "345123451", "512345123", "123451234"});
    ASSERT_TRUE(test.Swap({0, 3}, {1, 3}));
    int hit = 0;
    test.Frames(90);
    for (int y = 0; y < 7; ++y) {
      hit += std::ranges::any_of(test.messages->matches, [&](const auto& match) {
        return match.cells.size() == 1 && match.cells[0]->BoardPos == BoardPos{8, y};
      });
    }
    EXPECT_EQ(hit, rows) << pair;
    EXPECT_TRUE(test.Settle());
  }
}

TEST(MatchBoard, BreaksIceAndCratesOnTheWay) {
  TestBoard test({"12345", "3B145", "5X234"});
  Cell &iced = *test.board.GetCell(0, 0), &chained = *test.board.GetCell(2, 0);
  iced.Ice = chained.Chain = 2;
  test.board.BlowSpecialChip(*test.board.GetCell(1, 1));
  test.Frames(3);
  EXPECT_EQ(iced.Ice, 0);
  EXPECT_EQ(iced.ChipType, 1);
  EXPECT_EQ(chained.Chain, 1);
  EXPECT_EQ(chained.ChipType, 3);
  EXPECT_EQ(test.board.GetCell(1, 2)->CellType, CellType::CT_Normal);
  EXPECT_TRUE(test.board.GetCell(1, 2)->Enabled);
  EXPECT_EQ(test.board.MatchBoardData().BadgeStatistic.ClearedCrates, 1);
}

TEST(MatchBoard, TakesATileOnceWhenItIsHitTwice) {
  TestBoard test({"1X1"});
  Cell& crate = *test.board.GetCell(1, 0);
  crate.ContainsUnderBlockerTile = true;
  crate.UnderBlockerTileType = TileType::TT_Grass;
  MatchBoardData& data = test.board.MatchBoardData();
  data.ValidTiles = 2;
  data.MandatoryItems = {ItemType::OB_rope, ItemType::OB_knife};
  for (int hit = 0; hit < 2; ++hit) {
    test.board.AddParalelAction(std::make_shared<GetTileAction>(test.board, crate));
  }
  test.Frames(2);
  EXPECT_EQ(data.ValidTiles, 1);
  EXPECT_EQ(crate.HiddenItem, ItemType::OB_rope);
  EXPECT_THAT(data.MandatoryItems, testing::ElementsAre(ItemType::OB_knife));
  EXPECT_EQ(crate.TileType, TileType::TT_Grass);
}

TEST(MatchBoard, EndsOnceWhenTheMovesAreUsedUp) {
  TestBoard test({"11213", "24131", "42343"}, {.moves = 1});
  test.board.AddBoardStrategy(std::make_unique<StatisticStrategy>());
  int windows = 0;
  EventListener listener;
  listener.On(EventManager::OnOpenFormNeededEvent, [&] { ++windows; });
  ASSERT_TRUE(test.Swap({2, 0}, {2, 1}));
  EXPECT_TRUE(test.Settle());
  test.Frames(120);
  EXPECT_EQ(test.messages->Count(BVT_OutOfMoves), 1);
  EXPECT_EQ(test.board.BoardState, GameBoardState::GBS_Failed);
  EXPECT_EQ(windows, 1);
}

TEST(MatchBoard, WaitsForAPowerUpBeforeTheMovesAreUsedUp) {
  TestBoard test({"1213", "2431"}, {.moves = 1});
  test.board.PowerUpWorker.AddParalelAction(std::make_shared<WaitAction>(3.0f));
  test.board.MatchBoardData().MoveCount = 0;
  test.board.SetMustRefresh(RefreshType::RT_Normal);
  test.Frames(170);
  EXPECT_EQ(test.messages->Count(BVT_OutOfMoves), 0);
  test.Frames(60);
  EXPECT_EQ(test.messages->Count(BVT_OutOfMoves), 1);
}

TEST(MatchBoard, CountsEachExplosiveThatOthersSetOff) {
  const struct {
    TextCells::Rows rows;
    int count;
  } cases[] = {{{"#########", "#12AB123#", "#2341234#", "#########"}, 0},
               {{"#########", "#A2AB1BB#", "#2341234#", "#########"}, 3},
               {{"#########", "#12BB1A3#", "#21B1234#", "#########"}, 2}};
  for (const auto& [rows, count] : cases) {
    TestBoard test(rows);
    DailyQuest& quest = test.player.CurrentDailyQuest;
    quest.QuestType = DailyQuestType::Destroy_X_ExplosivesViaOtherCreatedExplosives;
    quest.RequiredAmount = 100;
    ASSERT_TRUE(test.Swap({3, 1}, {4, 1}));
    ASSERT_TRUE(test.Settle());
    EXPECT_EQ(quest.CurrentAmount, count);
  }
}

// Chips of closed areas next to the board don't match.
TEST(MatchBoard, OffersNoMoveTowardClosedAreas) {
  TestBoard test({"11231", "23414"});
  const BoardRect all = test.board.ActiveRect;
  test.board.GetCell(2, 1)->ChipType = 1;
  EXPECT_FALSE(test.board.MatchCore.GetCanMatch(all).empty());
  test.board.GetCell(0, 0)->Locked = test.board.GetCell(1, 0)->Locked = true;
  EXPECT_TRUE(test.board.MatchCore.GetCanMatch(all).empty());
}

TEST(MatchBoard, ReportsLongCascades) {
  const struct {
    int matches;
    long longCascades;
  } cases[] = {{7, 0}, {8, 1}, {9, 1}};
  for (const auto& [matches, longCascades] : cases) {
    TestBoard test({"12", "34"});
    for (int i = 0; i < matches; ++i) test.board.OnMatch(RefreshType::RT_Normal, {}, {});
    test.board.SetMustRefresh(RefreshType::RT_Normal);
    test.Frames(1);
    EXPECT_EQ(test.messages->Count(BVT_CascadesFinished), 1);
    EXPECT_EQ(test.messages->Count(BVT_CascadeWith5MatchesCreated), longCascades);
    EXPECT_EQ(test.view.sounds.back(), "match_create_" + std::to_string(std::min(matches, 8)));
  }
}

TEST(MatchBoard, DealsTheFixedChipsOfTheFirstLevel) {
  std::vector<std::string> rows(18, std::string(20, '5'));
  const TextCells::Rows views(rows.begin(), rows.end());
  TestBoard test(views, {.level = 1});
  for (Cell& cell : test.board.Cells()) {
    if (cell.ChipType == 5) cell.ChipType = 0;
  }
  EXPECT_TRUE(test.board.MatchCore.GetMachedCells().empty());
  std::swap(test.board.GetCell(11, 9)->ChipType, test.board.GetCell(12, 9)->ChipType);
  EXPECT_THAT(test.board.MatchCore.GetMachedCells(),
              testing::UnorderedElementsAre(test.board.GetCell(12, 8), test.board.GetCell(12, 9),
                                            test.board.GetCell(12, 10)));
}

TEST(MatchBoard, TheFirstMoveIsOverEvenIfItMatchesFour) {
  // Nothing else responds before. Four chips leave the match at once, to make a special chip.
  for (const char* moved : {"11315", "11311"}) {
    TestBoard test({"23154", moved, "45423"}, {.level = 2});
    ASSERT_TRUE(test.Swap({2, 0}, {2, 1}));
    ASSERT_TRUE(test.Settle());
    EXPECT_TRUE(test.board.Tutorials.IsFirstMatchOver()) << moved;
  }
}

TEST(MatchBoard, CountsWhatWasExplored) {
  const struct {
    int seen, percent;
    bool isWhole;
  } cases[] = {{0, 2, false}, {955, 98, false}, {974, 99, false}, {976, 100, true}};
  std::vector<std::string> rows(25, std::string(40, '1'));
  const TextCells::Rows views(rows.begin(), rows.end());
  for (const auto& [seen, percent, isWhole] : cases) {
    TestBoard test(views);
    int achieved = 0;
    EventListener listener;
    listener.On(EventManager::OnBonusGoalAchieved, [&] { ++achieved; });
    test.board.MatchBoardData().visibleCellsOnMap = seen;
    test.board.Exploration.MapOpened();
    EXPECT_EQ(test.board.MatchBoardData().BadgeStatistic.MapExplored, percent);
    EXPECT_EQ(achieved, isWhole);
  }
}

}  // namespace

TEST(MatchBoard, GivesPointsForAllThatABlastTakes) {
  const auto pointsWith = [](void (*change)(Cell & beside)) {
    TestBoard test({"#####", "#123#", "#4B5#", "#231#", "#####"});
    change(*test.board.GetCell(1, 2));
    int points = 0;
    EventListener listener;
    listener.On(EventManager::OnAddScorePoints,
                [&](const EventData& data) { points += data.Get<int>("points"); });
    test.board.BlowSpecialChip(*test.board.GetCell(2, 2));
    test.Frames(2);
    return points;
  };
  const int plain = pointsWith([](Cell&) {});
  EXPECT_GE(plain, 8 * 5);
  EXPECT_EQ(pointsWith([](Cell& cell) { cell.TileType = TileType::TT_Grass; }) - plain, 5);
  EXPECT_EQ(pointsWith([](Cell& cell) { cell.Ice = 3; }) - plain, 6);
}
