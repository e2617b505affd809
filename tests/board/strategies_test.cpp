#include <fmt/format.h>
#include <gmock/gmock.h>

#include "app/events/event_manager.h"
#include "app/ui_consts.h"
#include "board/steps/take_steps.h"
#include "board/strategies/bonus_upgrades_strategy.h"
#include "board/strategies/effects_strategy.h"
#include "board/strategies/glow_cursor_strategy.h"
#include "board/strategies/save_load_strategy.h"
#include "board/strategies/signals_strategy.h"
#include "board/strategies/start_end_sequence_strategy.h"
#include "board/strategies/statistic_strategy.h"
#include "data/game_data.h"
#include "data/level_resources.h"
#include "data/remote_tuning.h"
#include "tests/board/board_fixture.h"

using enum BoardValueType;
using FORM_ID = UIConsts::FORM_ID;

namespace {

TEST(SavedLevel, ComesBackAsItWasSaved) {
  const TextCells::Rows rows{"12345", "3X251", "51243"};
  TestBoard first(rows);
  first.board.AddBoardStrategy(std::make_unique<SaveLoadStrategy>());
  first.board.GetCell(0, 0)->Ice = 2;
  first.board.GetCell(1, 1)->HiddenItem = ItemType::OB_rope;
  first.board.MatchBoardData().MoveCount = 17;
  first.board.MatchBoardData().BadgeStatistic.ClearedCrates = 3;
  first.player.IsLevelSaved = true;
  // The crate is just being taken when the level is saved.
  first.board.AddParalelAction(
      std::make_shared<GetTileAction>(first.board, *first.board.GetCell(1, 1)));
  first.board.SaveCurrentLevel();
  const std::string saved = first.Text();
  EXPECT_EQ(saved, "12345/3_251/51243");
  // What happens later is not in the save.
  first.board.SetChip(*first.board.GetCell(4, 2), 1);
  first.board.MatchBoardData().BadgeStatistic.ClearedCrates = 99;
  first.board.MatchBoardData().MoveCount = 1;

  TestBoard second({"54321", "1X451", "34512"}, {.player = first.player});
  second.board.AddBoardStrategy(std::make_unique<SaveLoadStrategy>());
  second.board.SetBoardValue(BVT_RestoreLevel);
  EXPECT_EQ(second.Text(), saved);
  EXPECT_EQ(second.board.GetCell(0, 0)->Ice, 2);
  EXPECT_EQ(second.board.GetCell(1, 1)->HiddenItem, ItemType::OB_rope);
  EXPECT_FALSE(second.board.GetCell(1, 1)->Parts.Has(CellPart::Blocker));
  EXPECT_EQ(second.board.MatchBoardData().MoveCount, 17);
  EXPECT_EQ(second.board.MatchBoardData().BadgeStatistic.ClearedCrates, 4);
}

TEST(SavedLevel, KeepsWhatThePlayerHasSetOff) {
  // Saves while chips change places, while they fly together, and while new ones fall in.
  for (const int frames : {5, 30, 70}) {
    SCOPED_TRACE(frames);
    const TextCells::Rows rows{"#####", "34154", "11213", "45345"};
    TestBoard first(rows);
    first.board.AddBoardStrategy(std::make_unique<SaveLoadStrategy>());
    ASSERT_TRUE(first.Swap({2, 1}, {2, 2}));
    first.Frames(frames);
    first.board.SaveCurrentLevel();

    TestBoard second(rows, {.player = first.player});
    second.board.AddBoardStrategy(std::make_unique<SaveLoadStrategy>());
    second.board.SetBoardValue(BVT_RestoreLevel);
    EXPECT_THAT(second.Text(), testing::HasSubstr("A"));
    EXPECT_THAT(second.Text(), testing::Not(testing::HasSubstr("_")));
    EXPECT_TRUE(first.Settle());
    EXPECT_EQ(first.Text(), second.Text());
  }
}

struct Seeker {  // of a hidden area
  UserData player;
  Random random{1};
  int found = 0;
  EventListener listener;

  Seeker() {
    player.CurrentLevelNumber = 7;
    listener.On(EventManager::OnBonusGoalAchieved, [this] { ++found; });
  }
};

TEST(SavedLevel, KnowsHowMuchOfTheHiddenAreaWasSeen) {
  Seeker seeker;
  // Each visit brings two more of its columns into view, of four cells each.
  for (const int column : {12, 14, 16}) {
    EXPECT_EQ(seeker.found, column > 14);
    MatchBoard board(seeker.player, seeker.random);
    board.AddBoardStrategy(std::make_unique<SaveLoadStrategy>());
    CellGrid cells = TextCells::Read(TextCells::Rows(12, "1234123412341234123412341234"));
    for (Cell& cell : cells) {
      const auto [x, y] = cell.BoardPos;
      if (x >= 20 && y >= 4 && y < 8) cell.AreaIndex = MatchConsts::HIDDEN_AREA_INDEX;
    }
    Map map;
    map.Properties.Add("Timer", "0:10:0");
    map.Properties.Add("StartingPoint", "5,5");
    board.Init(std::move(map), std::move(cells), LevelType::Normal);
    if (seeker.player.IsCurrentLevelSaved()) board.SetBoardValue(BVT_RestoreLevel);
    board.MatchBoardData().MovesUsed = 1;
    board.MoveCameraToPos({column, 5}, 0);
    board.SaveCurrentLevel();
  }
  EXPECT_EQ(seeker.found, 1);
}

TEST(HiddenArea, IsFoundOnceAllOfItWasSeenFromBeside) {
  for (const int wide : {9, 12}) {  // the window ends in the twelfth column
    Seeker seeker;
    MatchBoard board(seeker.player, seeker.random);
    CellGrid cells = TextCells::Read(TextCells::Rows(12, "1234123412341234"));
    for (Cell& cell : cells) {
      const auto [x, y] = cell.BoardPos;
      if (x >= 4 && x < 4 + wide && y < 2) cell.AreaIndex = MatchConsts::HIDDEN_AREA_INDEX;
    }
    Map map;
    map.Properties.Add("Timer", "0:10:0");
    map.Properties.Add("StartingPoint", "3,5");
    board.Init(std::move(map), std::move(cells), LevelType::Normal);
    EXPECT_EQ(seeker.found, 0) << "before the first move";
    board.MatchBoardData().MovesUsed = 1;
    board.CameraMovedToBoard(false);
    EXPECT_EQ(seeker.found, wide == 9);
  }
}

TEST(SavedLevel, LetsTheDowsingRodAndTheShineFindWhatIsLeft) {
  struct Shine : BoardView {
    std::vector<BoardPos> tiles;
    void TileShines(const Cell& cell, float) override { tiles.push_back(cell.BoardPos); }
  } view;
  UserData player;
  player.CurrentLevelNumber = 7;
  Random random(1);
  float glow = 0;
  EventListener listener;
  listener.On(EventManager::OnDownsonRodEvent, [&](const EventData& data) {
    if (data.Has("alpha")) glow = data.Get<float>("alpha");
  });
  for (const bool isBack : {false, true}) {
    MatchBoard board(player, random, &view);
    board.AddBoardStrategy(std::make_unique<SaveLoadStrategy>());
    board.AddBoardStrategy(std::make_unique<EffectsStrategy>());
    board.AddBoardStrategy(std::make_unique<GlowCursorStrategy>());
    CellGrid cells = TextCells::Read({"1234"});
    cells.Get(0, 0)->TileType = cells.Get(3, 0)->TileType = TileType::TT_LevelTile;
    Map map;
    map.Properties.Add("Timer", "0:10:0");
    map.Properties.Add("StartingPoint", "0,0");
    board.Init(std::move(map), std::move(cells), LevelType::Normal);
    if (isBack) {
      board.SetBoardValue(BVT_RestoreLevel);
      board.MousePos = board.Camera().WorldToScreen(WorldPosOf({2, 0}));
      board.SetBoardValue(BVT_ShineLevelTiles);
      board.Update(0.1f);
    } else {
      board.GetCell(2, 0)->HiddenItem = ItemType::OB_rope;
      board.GetCell(0, 0)->TileType = TileType::TT_Normal_2;
      board.SaveCurrentLevel();
    }
  }
  EXPECT_EQ(glow, 1);
  EXPECT_THAT(view.tiles, testing::ElementsAre(BoardPos{3, 0}));
}

TEST(SavedLevel, KeepsNewCellsOfAMapThatHasGrown) {
  TestBoard first({"12", "34"});
  first.board.AddBoardStrategy(std::make_unique<SaveLoadStrategy>());
  first.board.SaveCurrentLevel();
  TestBoard second({"555", "555"}, {.player = first.player});
  second.board.AddBoardStrategy(std::make_unique<SaveLoadStrategy>());
  second.board.SetBoardValue(BVT_RestoreLevel);
  EXPECT_EQ(second.Text(), "125/345");
}

TEST(LevelResources, CountOnceHoweverOftenTheLevelIsSaved) {
  UserData player;
  float& stock = player.Resources[ResourceType::Gold] = 500;
  float& collected = player.SavedActiveLevelData.BoardData.CollectedResources[ResourceType::Gold];
  BeginLevelResources(player);
  collected = 120;
  for (int save = 0; save < 3; ++save) CreditLevelResources(player);
  EXPECT_EQ(stock, 620);
  collected += 10;
  CreditLevelResources(player);
  EXPECT_EQ(stock, 630);
  for (int resume = 0; resume < 2; ++resume) TakeBackLevelResources(player);
  EXPECT_EQ(stock, 500);
  EXPECT_EQ(collected, 130);

  CreditLevelResources(player);
  stock -= 570;  // spent in the village
  TakeBackLevelResources(player);
  EXPECT_EQ(stock, 0);
  EXPECT_EQ(collected, 60);

  // A save of an older release, which had added everything
  player.SavedActiveLevelData.BoardData.StartResources.clear();
  stock = 100;
  TakeBackLevelResources(player);
  EXPECT_EQ(stock, 40);
}

// A sale that the player is offered
std::vector<SuperSaleItem> SuperSales() {
  SuperSaleItem sale;
  sale.Id = GameData::GetSaleItemId();
  sale.MarketItemName = "SalePackage1_0_99";
  return {sale};
}

TEST(StatisticStrategy, OpensTheWindowThatFits) {
  Catalogue().SuperSaleItems = SuperSales();
  const struct {
    BoardValueType message;
    int level, timesOut;
    LevelType type;
    FORM_ID window;
    GameBoardState state;
  } cases[] = {
      {BVT_OutOfMoves, 7, 0, LevelType::Normal, FORM_ID::OUT_OF_TIME_WINDOW,
       GameBoardState::GBS_Failed},
      {BVT_OutOfMoves, 29, 1, LevelType::Normal, FORM_ID::TIMED_SALE_WINDOW,
       GameBoardState::GBS_Failed},
      {BVT_OutOfMoves, 29, 0, LevelType::Normal, FORM_ID::OUT_OF_TIME_WINDOW,
       GameBoardState::GBS_Failed},
      {BVT_NoMoreMove, 7, 0, LevelType::Normal, FORM_ID::RESHUFFLE_ANIMATION,
       GameBoardState::GBS_Normal},
      {BVT_NoMoreMove, 7, 0, LevelType::Challenge, FORM_ID::NOMOVE_WINDOW,
       GameBoardState::GBS_Failed},
  };
  for (const auto& [message, level, timesOut, type, window, state] : cases) {
    TestBoard test({"123", "345"}, {.level = level, .type = type});
    test.board.AddBoardStrategy(std::make_unique<StatisticStrategy>());
    test.board.MatchBoardData().OutOfMovesCount = timesOut;
    test.player.TotalRunesOnLevel = 1;
    std::vector<FORM_ID> opened;
    EventListener listener;
    listener.On(EventManager::OnOpenFormNeededEvent,
                [&](const EventData& data) { opened.push_back(data.Get<FORM_ID>("form")); });
    test.board.SetBoardValue(message);
    EXPECT_THAT(opened, testing::ElementsAre(window));
    EXPECT_EQ(test.board.BoardState, state);
  }
}

TEST(StatisticStrategy, ASuperSaleComesAtItsLevelsOnly) {
  using Tuning = QRemoteTuningVariables;
  const struct {
    int first, interval, level, lastSale, timesOut;
    bool isDue;
  } cases[] = {
      {29, 15, 28, 0, 1, false}, {29, 15, 29, 0, 1, true},   {29, 15, 29, 0, 0, false},
      {29, 15, 29, 0, 2, false}, {29, 15, 43, 29, 1, false}, {29, 15, 44, 29, 1, true},
      {29, 0, 29, 0, 1, true},   {29, 0, 44, 29, 1, false},  {0, 15, 44, 0, 1, false},
  };
  for (const auto& [first, interval, level, lastSale, timesOut, isDue] : cases) {
    SCOPED_TRACE(fmt::format("level {}, {} times out, from {} on", level, timesOut, first));
    Tuning::SuperSaleStartLevel = first;
    Tuning::SuperSaleInterval = interval;
    UserData player;
    player.CurrentLevelNumber = level;
    player.LastSuperSaleLevel = lastSale;
    MatchBoardData data;
    data.OutOfMovesCount = timesOut;
    Catalogue().SuperSaleItems = SuperSales();
    OfferToGoOn(player, data);
    EXPECT_EQ(player.LastSuperSaleLevel, lastSale) << "all runes are found: it is a win";
    player.TotalRunesOnLevel = 1;
    Catalogue().SuperSaleItems[0].Id = "other players";
    OfferToGoOn(player, data);
    EXPECT_EQ(player.LastSuperSaleLevel, lastSale) << "there is no sale for this player";
    Catalogue().SuperSaleItems = SuperSales();
    OfferToGoOn(player, data);
    EXPECT_EQ(player.LastSuperSaleLevel, isDue ? level : lastSale);
  }
  Tuning::SuperSaleStartLevel = 29;
  Tuning::SuperSaleInterval = 15;
}

TEST(StatisticStrategy, DealsNewChipsWhenNoMoveIsLeft) {
  TestBoard test({"12345123", "34512345", "51234512", "12345123", "34512345", "51234512"});
  test.board.AddBoardStrategy(std::make_unique<StatisticStrategy>());
  test.player.SetTutorialShowed("Tutorial_65");
  test.board.MatchCore.SetCheckNoMoreMove(true);
  ASSERT_TRUE(test.board.MatchCore.GetCanMatch(test.board.ActiveRect).empty());
  const std::string before = test.Text();
  test.Frames(60 * 5 + 2);
  EXPECT_EQ(test.messages->Count(BVT_NoMoreMove), 1);
  EXPECT_EQ(test.board.PauseType, BoardPauseType::BPT_Input);
  test.Frames(61);
  EXPECT_EQ(test.board.PauseType, BoardPauseType::BPT_None);
  EXPECT_NE(test.Text(), before);
  EXPECT_TRUE(test.Settle());
}

TEST(StatisticStrategy, DealsNewChipsWhenAllMovesAreOutOfReach) {
  const struct {
    const char* where;
    BoardPos camera;
    const char* fourthRow;
    int deals;
  } cases[] = {{"a move in the middle", {4, 4}, "12445423", 0},
               {"a move under the bar", {4, -3}, "12445423", 1},
               {"a move under a side panel", {15, 4}, "12445423", 1},
               {"an amphora in closed land", {4, 4}, "1234512A", 1}};
  for (const auto& [where, camera, fourthRow, deals] : cases) {
    TestBoard test({"12345123", "34512345", "51234512", fourthRow, "34512345", "51234512"});
    test.player.SetTutorialShowed("Tutorial_65");
    Cell& corner = *test.board.GetCell(7, 3);
    corner.Visible = !corner.IsGlowingChip();
    corner.Locked = !corner.Visible;
    test.board.MatchCore.SetCheckNoMoreMove(true);
    test.board.Camera().MoveTo(WorldPosOf(camera), 0, {});
    test.Frames(60 * 5 + 2);
    EXPECT_EQ(test.messages->Count(BVT_NoMoreMove), deals) << where;
  }
}

TEST(StatisticStrategy, CountsAWinOnceAndCreditsWhatWasCollected) {
  TestBoard test({"123"});
  test.board.AddBoardStrategy(std::make_unique<StatisticStrategy>());
  test.player.SavedActiveLevelData.BoardData.CollectedResources[ResourceType::Wood] = 30;
  test.board.FinishLevel(BVT_AllLevelStuffCleared);
  test.Frames(20);
  test.board.SetBoardValue(BVT_AllLevelStuffCleared);
  EXPECT_EQ(test.player.LevelsCompleted, 1);
  EXPECT_EQ(test.player.Resources[ResourceType::Wood], 30);
  EXPECT_EQ(test.board.BoardState, GameBoardState::GBS_Win);
  EXPECT_EQ(test.board.MatchBoardData().SessionData["iswin"], "1");
}

TEST(SignalsStrategy, TellsWhatThePlayersMoveMatched) {
  TestBoard test({"22221", "33345"});
  CellGrid& cells = test.board.Cells();
  const CellList four{cells.Get(0, 0), cells.Get(1, 0), cells.Get(2, 0), cells.Get(3, 0)};
  const CellList three{cells.Get(0, 1), cells.Get(1, 1), cells.Get(2, 1)};
  std::vector<std::pair<int, int>> told;
  EventListener listener;
  listener.On(EventManager::OnMatchSwapEvent, [&](const EventData& data) {
    told.emplace_back(data.Get<int>("typeA"), data.Get<int>("typeB"));
  });
  SignalsStrategy signals;
  const auto match = [&](RefreshType type, BoardPos last, const CellList& chips) {
    signals.OnMatch(test.board, type, last, chips);
  };
  match(RefreshType::RT_Normal, {1, 0}, four);
  match(RefreshType::RT_Humman, {1, 0}, four);
  match(RefreshType::RT_Humman, BoardPos::Zero, four);  // is reported with the next one
  match(RefreshType::RT_Humman, {1, 1}, three);
  using testing::Pair;
  EXPECT_THAT(told, testing::ElementsAre(Pair(2, -1), Pair(3, 2)));
}

TEST(StartEndSequenceStrategy, LetsPlayBeginWhenTheChipsHaveFallenIn) {
  for (const bool reloaded : {false, true}) {
    TestBoard test({"123", "345"});
    test.board.BoardState = GameBoardState::GBS_StartLevelAnimation;
    auto& start = test.board.AddBoardStrategy(std::make_unique<StartEndSequenceStrategy>(reloaded));
    start.OnInit(test.board);
    const int frames = reloaded ? 60 : 150;
    test.Frames(frames - 2);
    EXPECT_EQ(test.board.BoardState, GameBoardState::GBS_StartLevelAnimation);
    test.Frames(6);
    EXPECT_EQ(test.board.BoardState, GameBoardState::GBS_Normal);
    EXPECT_EQ(test.Text(), "123/345");
  }
}

TEST(BonusUpgradesStrategy, BringsTheLastTakenSpecialChipBack) {
  TestBoard test({"123", "345"});
  test.board.AddBoardStrategy(std::make_unique<BonusUpgradesStrategy>());
  test.board.SetBoardValue(BVT_RecreateGlowingPiece, 5, 0, {0, 0});
  test.board.SetBoardValue(BVT_RecreateGlowingPiece, 4, 0, {1, 1});
  test.board.SetBoardValue(BVT_CascadesFinished);
  test.board.SetBoardValue(BVT_CascadesFinished);
  EXPECT_EQ(test.Text(), "123/3A5");
}

}  // namespace
