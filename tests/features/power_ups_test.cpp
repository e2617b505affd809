#include <gmock/gmock.h>

#include "app/events/event_manager.h"
#include "board/input/board_mouse_matching_state.h"
#include "board/steps/line_steps.h"
#include "data/game_data.h"
#include "engine/files/resources.h"
#include "features/cheats/level_windows.h"
#include "features/powerups/fire.h"
#include "features/powerups/power_up_strategy.h"
#include "features/powerups/power_ups_base.h"
#include "tests/board/board_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum PowerUpType;

namespace {

// New chips appear below the border. The last row and column are outside the active area.
const TextCells::Rows kFullBoard{"#########", "#1234512#", "#3451234#", "#5123451#", "#2345123#",
                                 "#4512345#", "#1253512#", "#3451234#", "#########"};
constexpr BoardPos kMiddle{4, 4};

// A player who takes power-ups from the bar and touches cells with them.
class PowerUpBoard : public TestBoard {
 public:
  explicit PowerUpBoard(const TextCells::Rows& rows, std::uint64_t seed = 1)
      : TestBoard(rows, {.seed = seed}) {
    if (Catalogue().XMLPowerUpData.empty()) {
      Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
      Catalogue().Load();
    }
    board.AddBoardStrategy(std::make_unique<PowerUpStrategy>()).OnInit(board);
    board.MouseState = std::make_shared<BoardMouseMatchingState>(board);
    for (const PowerUpType type : {Bomb, Boots, Lightning, Wind, Zoom, Tornado, Morningstar}) {
      player.PowerUpCounter[type] = 1;
    }
    _events.On(EventManager::OnPowerUpUsedEvent,
               [this](const EventData& data) { used.push_back(data.Get<PowerUpType>("type")); });
    _events.On(EventManager::OnPowerUpDropedOnFieldEvent, [this](const EventData& data) {
      givenBack.push_back(data.Get<PowerUpType>("type"));
    });
  }

  void Click(PowerUpType type) {
    EventManager::OnPowerUpClickedEvent.Call({{"type", type}});
    Frames(10);
  }
  void Select(PowerUpType type) { EventManager::OnPowerUpSelectedEvent.Call({{"type", type}}); }
  void Touch(BoardPos cell) {
    const Vec2 finger = FingerUnder(board, cell);
    Call(&BoardMouseStateBase::MouseDown, finger, 0);
    if (const auto state = board.MouseState) state->MouseMove(finger);
    Call(&BoardMouseStateBase::MouseUp, finger, 0);
  }
  void Use(PowerUpType type, BoardPos at) {
    Click(type);
    Touch(at);
  }
  bool IsWorking() const { return !board.PowerUpWorker.RunningActions().empty(); }
  float TimeAtWork() {
    int frames = 0;
    for (; IsWorking(); ++frames) Frames(1);
    return static_cast<float>(frames) / 60;
  }

  std::vector<PowerUpType> used, givenBack;

 private:
  void Call(void (BoardMouseStateBase::*event)(Vec2, int), Vec2 at, int button) {
    if (const auto state = board.MouseState) ((*state).*event)(at, button);
  }
  EventListener _events;
};

TEST(PowerUps, TakeTheCellsThatTheyShow) {
  const struct {
    PowerUpType type;
    std::size_t cells;
    float seconds;
  } cases[] = {{Bomb, 9, 0.2f}, {Lightning, 10, 1.4f}, {Tornado, 21, 4}};
  for (const auto& [type, cells, seconds] : cases) {
    PowerUpBoard test(kFullBoard);
    const CellList promised = PowerUpsBase::CellsTakenAt(type, test.board, kMiddle);
    EXPECT_EQ(promised.size(), cells);
    test.Use(type, kMiddle);
    EXPECT_NEAR(test.TimeAtWork(), seconds, 0.05f);
    ASSERT_EQ(test.messages->matches.size(), 1u);
    EXPECT_THAT(test.messages->matches[0].cells, testing::UnorderedElementsAreArray(promised));
    EXPECT_TRUE(test.Settle());
    EXPECT_THAT(test.Text(), testing::Not(testing::HasSubstr("_")));
    EXPECT_EQ(test.player.PowerUpCounter[type], 0);
    EXPECT_EQ(test.used.front(), type);
  }
}

// Whatever is nearby, chips fall and are replaced afterwards.
TEST(PowerUps, LeaveTheBoardInOrderWhereverTheyStrike) {
  const TextCells::Rows rows{"##########", "#12A45123#", "#3X512B45#", "#51X34512#",
                             "#1B345123#", "#345XX345#", "#512345A2#", "##########"};
  for (std::uint64_t seed = 1; seed <= 40; ++seed) {
    PowerUpBoard test(rows, seed);
    test.board.GetCell(5, 3)->Ice = 2;
    test.board.GetCell(6, 3)->Chain = 2;
    test.board.GetCell(7, 4)->TileType = TileType::TT_Grass;
    for (const PowerUpType type : {Tornado, Lightning, Bomb, Morningstar, Bomb}) {
      test.Use(type, {test.random.Range(1, 9), test.random.Range(1, 7)});
      test.Frames(test.random.Range(0, 60));
    }
    test.Frames(60 * 20);
    ASSERT_TRUE(test.Settle());
    for (const Cell& cell : test.board.Cells()) {
      EXPECT_FALSE(cell.Locked) << cell.BoardPos.ToString() << ", seed " << seed;
      EXPECT_TRUE(cell.IsChip() || !cell.Enabled) << cell.BoardPos.ToString() << ", seed " << seed;
    }
  }
}

TEST(PowerUps, LightningSkipsChipsThatABlastHasTaken) {
  PowerUpBoard test(kFullBoard);
  test.Use(Lightning, kMiddle);
  BlastLine(test.board, *test.board.GetCell(kMiddle), BlowLineType::Horizontal);
  test.TimeAtWork();
  EXPECT_TRUE(test.Settle());
  EXPECT_THAT(test.Text(), testing::Not(testing::HasSubstr("_")));
}

TEST(PowerUps, FreeChipsThatIceAndChainsHold) {
  const struct {
    PowerUpType type;
    int chain, chainAfter;
    bool chipStays;
  } cases[] = {{Bomb, 2, 1, true}, {Lightning, 2, 1, true}, {Tornado, 2, 0, false}};
  for (const auto& [type, chain, chainAfter, chipStays] : cases) {
    PowerUpBoard test(kFullBoard);
    Cell& iced = *test.board.GetCell(kMiddle);
    Cell& chained = *test.board.GetCell(3, 3);  // of the same colour
    chained.ChipType = iced.ChipType;
    iced.Ice = 2;
    chained.Chain = chain;
    test.Use(type, kMiddle);
    test.TimeAtWork();
    test.Frames(2);
    EXPECT_EQ(iced.Ice, 0);
    EXPECT_EQ(chained.Chain, chainAfter);
    EXPECT_EQ(iced.IsChip(), chipStays);
  }
}

TEST(PowerUps, AreUsedAtTheSecondTouchOfACell) {
  PowerUpBoard test(kFullBoard);
  test.Select(Bomb);
  test.Touch({2, 2});
  EXPECT_TRUE(test.board.GetCell(1, 1)->Highlighted);
  test.Touch(kMiddle);
  EXPECT_FALSE(test.board.GetCell(1, 1)->Highlighted);
  EXPECT_FALSE(test.IsWorking());
  test.Touch(kMiddle);
  EXPECT_TRUE(test.IsWorking());
  EXPECT_EQ(test.board.ActivePowerUp, None);
}

TEST(PowerUps, ComeBackUnusedWhenThePlayerLetsGoElsewhere) {
  PowerUpBoard test(kFullBoard);
  test.Click(Tornado);
  test.Touch({-3, 3});
  EXPECT_THAT(test.givenBack, ElementsAre(Tornado));
  test.Click(Tornado);
  test.Click(Lightning);  // gives the tornado back, too
  EXPECT_THAT(test.givenBack, ElementsAre(Tornado, Tornado));

  test.Click(Bomb);
  test.board.PauseType = BoardPauseType::BPT_Input;
  test.Touch(kMiddle);
  EXPECT_EQ(test.board.ActivePowerUp, Bomb);
  test.board.SetBoardValue(BoardValueType::BVT_ReturnPowerUp);
  test.Click(Wind);  // can't start
  EXPECT_EQ(test.givenBack.back(), Wind);
  EXPECT_THAT(test.used, IsEmpty());
  for (const auto& [type, count] : test.player.PowerUpCounter) EXPECT_EQ(count, 1);
}

TEST(PowerUps, WorkForAWhileAndOnlyOnceAtATime) {
  PowerUpBoard test(kFullBoard);
  test.Click(Wind);
  test.Click(Wind);
  EXPECT_FLOAT_EQ(test.board.MatchBoardData().BoardMoveAdditionalSpeed, 1.4f);
  EXPECT_EQ(test.board.MatchBoardData().UsedPowerupsHistory.size(), 1u);
  test.player.TimeStop = true;
  test.Frames(20 * 60);
  test.player.TimeStop = false;
  EXPECT_NEAR(test.TimeAtWork(), 15, 0.4f);
  EXPECT_EQ(test.board.MatchBoardData().BoardMoveAdditionalSpeed, 1);
  EXPECT_THAT(test.used, ElementsAre(Wind));
}

TEST(MorningStar, SmashesWhatIsTouchedUntilItsTimeIsOver) {
  PowerUpBoard test({"12345", "3X512", "51234"});
  test.Click(Morningstar);
  test.Touch({1, 1});
  test.Touch({4, 0});
  test.Frames(6);
  EXPECT_EQ(test.messages->matches.size(), 2u);
  EXPECT_NE(test.board.GetCell(1, 1)->CellType, CellType::CT_Crate);
  test.TimeAtWork();
  EXPECT_THAT(test.used, ElementsAre(Morningstar));
  EXPECT_EQ(test.board.ActivePowerUp, None);
  EXPECT_EQ(test.board.MouseState->GetStateType(), BoardMouseStateBase::BMST_Matching);

  test.Click(Morningstar);
  test.board.PowerUpWorker.RunningActions().front()->Break();
  test.board.SetBoardValue(BoardValueType::BVT_ReturnPowerUp);
  test.Frames(2);
  EXPECT_THAT(test.givenBack, ElementsAre(Morningstar));
  EXPECT_EQ(test.used.size(), 1u);
}

TEST(PowerUps, FireSpreadsOverOneColourAndCrates) {
  PowerUpBoard test({"########", "#121212#", "#211X21#", "#323411#", "#212121#", "########"});
  const CellList promised = Fire::GetCells(test.board, {2, 2});
  EXPECT_EQ(promised.size(), 4u);
  test.board.PowerUpWorker.AddParalelAction(std::make_shared<Fire>(BoardPos{2, 2}, test.board));
  EXPECT_NEAR(test.TimeAtWork(), 3 * Fire::FIRE_SPREAD_SPEED, 0.05f);
  CellList burnt;
  for (const auto& match : test.messages->matches) {
    if (match.type != RefreshType::RT_None) continue;  // matches of fallen chips
    burnt.insert(burnt.end(), match.cells.begin(), match.cells.end());
  }
  EXPECT_EQ(burnt, promised);
  EXPECT_TRUE(test.Settle());
  EXPECT_THAT(test.Text(), testing::Not(testing::ContainsRegex("[X_]")));
}

// The last move may be made: the star can still save the player.
TEST(MorningStar, DelaysTheEndOfTheLevel) {
  PowerUpBoard test(kFullBoard);
  test.board.MatchBoardData().MoveCount = 0;
  test.Click(Morningstar);
  test.Touch(kMiddle);
  test.Frames(14 * 60);
  EXPECT_EQ(test.messages->Count(BoardValueType::BVT_OutOfMoves), 0);
  test.Frames(3 * 60);
  EXPECT_EQ(test.messages->Count(BoardValueType::BVT_OutOfMoves), 1);
}

TEST(PowerUps, CountOnceForTheDailyQuestWhenUsed) {
  for (const PowerUpType type : {Bomb, Boots, Lightning, Wind, Zoom, Tornado, Morningstar}) {
    PowerUpBoard test(kFullBoard);
    DailyQuest& quest = test.player.CurrentDailyQuest;
    quest.QuestType = DailyQuestType::Use_X_PowerUps;
    quest.RequiredAmount = 10;
    test.Use(type, kMiddle);
    EXPECT_EQ(quest.CurrentAmount, 1) << "even if the level is left now";
    test.TimeAtWork();
    EXPECT_EQ(quest.CurrentAmount, 1);
  }
}

TEST(PowerUps, StrikeBeforeTheirLevelIsSavedOrWon) {
  for (const auto& [type, isWon] :
       {std::pair(Bomb, false), {Lightning, false}, {Tornado, false}, {Tornado, true}}) {
    PowerUpBoard test(kFullBoard);
    test.Click(Wind);
    test.Use(type, kMiddle);
    isWon ? test.board.FinishLevel(BoardValueType::BVT_AllLevelStuffCleared)
          : test.board.SaveCurrentLevel();
    EXPECT_GE(test.messages->matches.size(), 1u);
    EXPECT_THAT(test.Text(), testing::Not(testing::HasSubstr("_")));
    EXPECT_THAT(test.board.activePowerUps, ElementsAre(Wind));
  }
}

TEST(PowerUps, EndWithTheirLevel) {
  for (const PowerUpType type : {Bomb, Lightning, Tornado, Morningstar, Zoom}) {
    PowerUpBoard test(kFullBoard);
    test.Use(type, kMiddle);
    test.board.UnInit();
    EXPECT_FALSE(test.IsWorking());
    EXPECT_THAT(test.board.RunningActions(), IsEmpty());
  }
}

}  // namespace
