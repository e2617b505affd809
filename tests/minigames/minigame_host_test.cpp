// The host window and the puzzles in it, played by touches.
#include "app/events/event_manager.h"
#include "autoplay/puzzle_hands.h"
#include "autoplay/puzzle_solvers.h"
#include "engine/basics/random.h"
#include "engine/machine/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "minigames/mini_game_ui_controller.h"
#include "minigames/mini_games_levels_container.h"
#include "minigames/minigame_kinds.h"
#include "minigames/puzzles/move_water/move_water_controller.h"
#include "minigames/puzzles/pipes/pipes_board.h"
#include "minigames/puzzles/puzzle_board.h"
#include "minigames/puzzles/wire/wire_rules.h"
#include "story/tips/tips.h"
#include "tests/game/whole_game.h"
#include "tests/services/fake_ads.h"

namespace minigames {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Kind = EMinigameType;

// Plays the whole game through fed touches and keys, and listens to its events to learn what a
// puzzle led to. The handlers fill `wins` and `opened` while the game advances, so a test lets
// time pass before it compares them.
class MinigameHostTest : public WholeGameTest {
 protected:
  MinigameHostTest() {
    // Keeps tips and offers away from the puzzles. The test of the clock turns the tips on again.
    Player().Tutorials = Player().ShowBonusOffers = false;
    _events.On(EventManager::OnMinigameCompleted, [this] { ++wins; });
    _events.On(EventManager::OnPlayObstacleUnlockAnimEvent, [this](const EventData& data) {
      opened.push_back(
          fmt::format("{} {}", data.Get<std::string>("obstacleName"), data.Get<int>("obstacleId")));
    });
    _events.On(EventManager::OnChestKeyUsedEvent, [this](const EventData& data) {
      // A chest is recorded only when its event carries `revude`, as "chest 90" for chest 90.
      if (data.Has("revude")) opened.push_back(fmt::format("chest {}", data.Get<int>("chestId")));
    });
  }

  // A progress of 1 lets these two kinds open without instructions. The river is left out, so its
  // first opening in a test still shows them.
  void EnterQuietLevel() {
    for (const Kind kind : {Kind::LockPicking, Kind::LightCave})
      Player().MinigamesProgress[kind] = 1;
    EnterLevel(4);
    Advance(4);
  }
  void Open(const EventData& request) {
    OpenWindow(FORM_ID::MINIGAME, request);
    Advance(1.2f);
  }
  template <class Level>
  Level Play(Kind kind, int level) {
    Open({{"type", FindMinigameKind(kind)->name}, {"level", level}});
    return *MiniGamesLevelsContainer::Load<Level>(kind, level);
  }
  static bool IsOpen() { return Flow().IsWindowOpened(FORM_ID::MINIGAME); }
  // The result is dereferenced unchecked, so a board of this type must already be in the scenes.
  template <class T = PuzzleBoard>
  static T& Board() {
    return *Scenes().FindComponent<T>();
  }

  // Both points are in units of the board's field.
  void Drag(Vec2 from, Vec2 to, float seconds = 0.25f) {
    const Vec2 start = ObjectToScreen(from, Board().Field()),
               end = ObjectToScreen(to, Board().Field());
    GameInput().FeedTouch(0, Touch::Phase::Began, start);
    Advance(kFrame);
    // The finger arrives in one jump, one frame after the press, and rests there for `seconds`
    // before it lifts. With `from` equal to `to` this is a slow tap.
    GameInput().FeedTouch(0, Touch::Phase::Held, end);
    Advance(seconds);
    GameInput().FeedTouch(0, Touch::Phase::Ended, end);
    Advance(0.3f);
  }
  void PressBack() {
    FeedKey("Escape");
    Advance(0.7f);
  }

  // Call this right after Solve(): `wins` is read first, so the completion event must come exactly
  // once between here and the end of the wait. The 3.2 seconds let the banner stand and the window
  // close by itself.
  void ExpectWin() {
    const int before = wins;
    EXPECT_TRUE(AdvanceUntil([] { return FindShown("minigame/Banner") != nullptr; }, 3));
    EXPECT_EQ(TextOf("minigame/Banner"), "Well done!");
    Advance(3.2f);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(wins, before + 1);
  }
  void Solve() { EXPECT_TRUE(SolvePuzzle(engine, GameRandom())); }

  int wins = 0;
  // One entry per opened obstacle or chest, in the order of the events, such as "cave 77".
  std::vector<std::string> opened;

 private:
  // Declared last, so it is destroyed before `wins` and `opened`, which its handlers write to.
  EventListener _events;
};

TEST_F(MinigameHostTest, EveryPuzzleIsWonByTouchesAndTheMenuPaysNothing) {
  EnterScene(SCENE_ID::MINIGAMES_SCENE);
  const int gems = Player().Gem;
  EXPECT_EQ(FindShown("ContentPanel")->ChildCount(), 25u);

  Tap("Pipes_2");
  // Being shown is not enough; the wait ends when the button has a place where a touch can land.
  ASSERT_TRUE(AdvanceUntil([] { return PlaceToTouch(*FindShown("ButtonReset")).has_value(); }));
  EXPECT_FALSE(FindShown("minigame/ButtonSkip")) << "it would open nothing";
  Advance(1);
  Solve();
  ExpectWin();

  Open({{"type", FindMinigameKind(Kind::Difference)->name}, {"level", 0}});
  EXPECT_EQ(TextOf("ItemsFounded"), "0 / 5");
  Solve();
  ExpectWin();

  for (const Kind kind : {Kind::Glyphs, Kind::InvisiblePainting, Kind::LightCave, Kind::WireRevude,
                          Kind::MoveWater, Kind::BridgeBuilder, Kind::Castle, Kind::LockPicking}) {
    SCOPED_TRACE(NameOf(kind));
    Open({{"type", FindMinigameKind(kind)->name}, {"level", 2}});
    Solve();
    ExpectWin();
  }

  // Ten puzzles have been won by now. Their requests named no obstacle or chest, so nothing may
  // open, and the count of wins inside levels must not move either.
  EXPECT_EQ(Player().Gem, gems);
  EXPECT_THAT(opened, IsEmpty());
  EXPECT_EQ(Player().InGameMinigamesProgress.Get(Kind::Castle), 0);
}

TEST_F(MinigameHostTest, AHexChangesPlacesByTwoSlowTaps) {
  EnterScene(SCENE_ID::MINIGAMES_SCENE);
  Open({{"type", "watermill"}, {"level", 0}});
  const auto& mill = Board<MoveWaterController>();
  const auto [from, to] = *NextSwap(mill.Rules());
  // A copy, because the swap changes the hex that `from` points to.
  const HexPipes pipes = mill.Rules().Hexes()[from].pipes;
  // Two drags of no length: the first selects a hex, the second makes it change places with the
  // other.
  for (const std::size_t hex : {from, to}) Drag(mill.PlaceOf(hex), mill.PlaceOf(hex));
  EXPECT_EQ(mill.Rules().Hexes()[to].pipes, pipes);
}

TEST_F(MinigameHostTest, APipeTurnsWithEachOfThreeQuickClicks) {
  EnterScene(SCENE_ID::MINIGAMES_SCENE);
  Open({{"type", "pipes"}, {"level", 2}});
  const auto& board = Board<PipesBoard>();
  const auto& slots = board.Rules().Slots();
  const std::vector<BoardPos> places = slots.Places();
  // Takes the first cell whose piece can turn, so the level needs at least one.
  const BoardPos pipe =
      *std::ranges::find_if(places, [&](BoardPos cell) { return slots[cell].CanTurn(); });
  const int before = slots[pipe].turns;
  const Vec2 at = ObjectToScreen(board.PlaceOf(pipe), board.Field());
  // A click lasts 0.1 + 0.15 seconds, so all three fall within 0.75 seconds and none may be lost.
  for (int click = 0; click < 3; ++click) {
    GameInput().FeedTouch(0, Touch::Phase::Began, at);
    Advance(0.1f);
    GameInput().FeedTouch(0, Touch::Phase::Ended, at);
    Advance(0.15f);
  }
  // Turns run from 0 to 3 and wrap: a pipe that began at 2 ends at (2 + 3) % 4 = 1.
  EXPECT_EQ(slots[pipe].turns, (before + 3) % 4);
}

TEST_F(MinigameHostTest, AWinInALevelCountsOnceAndOpensItsObstacle) {
  EnterQuietLevel();
  Open({{"type", "cave"}, {"obstacleId", 77}});
  EXPECT_TRUE(Player().TimeStop);
  EXPECT_EQ(Board().LevelNumber(), 1) << "the number of caves won so far";
  Solve();
  // The puzzle is solved but its window has not closed yet, which is the moment when leaving could
  // lose the win.
  Tap("minigame/ButtonClose");
  EXPECT_TRUE(IsOpen()) << "a won game can't be left";
  Advance(2);
  EXPECT_THAT(opened, ElementsAre("cave 77"));
  EXPECT_EQ(Player().InGameMinigamesProgress.Get(Kind::LightCave), 1);
  EXPECT_FALSE(IsOpen() || Player().TimeStop);

  Open({{"type", "cave"}, {"obstacleId", 78}});
  // This time the game is left unsolved. If the window still remembered the first win, this exit
  // would count as a second one.
  PressBack();
  EXPECT_FALSE(IsOpen() || Player().TimeStop) << "the previous win is forgotten";
  EXPECT_EQ(wins, 1);
}

TEST_F(MinigameHostTest, TheClockShinesThroughTheVeilWhileItsTipPointsAtIt) {
  Player().TimedMode = true;
  EnterQuietLevel();
  const auto isLit = [] {
    return FindShown("match_3_main_menu/Timer")->Get<Canvas>()->IsDrawnAlone();
  };
  // Switched on only after the level has been entered, so that the tip shown next is the one the
  // test chose.
  Player().Tutorials = true;
  ASSERT_TRUE(ShowTip(TutorialConsts::TUTORIAL_1));  // it is still being read
  Open({{"type", "cave"}, {"obstacleId", 77}});
  engine.Advance(5);
  EXPECT_FALSE(isLit());
  // The clock's tip has to wait its turn: five seconds with the puzzle open did not bring it while
  // the first tip was up.
  CloseTip(TutorialConsts::TUTORIAL_1);
  EXPECT_TRUE(AdvanceUntil([] { return IsTipShowing(TutorialConsts::TUTORIAL_27); }, 5));
  EXPECT_TRUE(isLit());
  Tap("minigame/ButtonClose");
  EXPECT_FALSE(isLit());
}

TEST_F(MinigameHostTest, ANewPuzzleIsExplainedOnceAndPanelsCoverTheBoard) {
  EnterQuietLevel();
  Open({{"type", "river"}, {"obstacleId", 1}});
  EXPECT_THAT(TextOf("InstructionsWindow/Panel/Text"), testing::StartsWith("Drag the red floats"));
  // Back closes the topmost panel alone; the puzzle under it stays open.
  PressBack();
  EXPECT_TRUE(IsOpen() && !FindShown("InstructionsWindow"));

  Tap("ButtonSkip");
  const auto joint =
      MiniGamesLevelsContainer::Load<WireRevudeLevelData>(Kind::WireRevude, 0)->Points[1];
  // The skip panel is open now. If it let the touch through, the joint would be carried to the
  // very place the level gives as its solution.
  Drag(joint.Start, joint.Solution);
  EXPECT_FALSE(Board().IsCompleted());
  Advance(0.5f);
  Tap("SkipExit");
  Tap("minigame/ButtonClose");

  // The river was left without a win, so having seen the instructions once is enough to keep them
  // away.
  Open({{"type", "river"}, {"obstacleId", 1}});
  EXPECT_TRUE(IsOpen() && !FindShown("InstructionsWindow"));
}

TEST_F(MinigameHostTest, ASkipIsPaidOnceWithGemsOrAnAdvert) {
  EnterQuietLevel();
  Player().Gem = 10;
  Open({{"type", "treasure_chest"}, {"chestId", 90}});
  Tap("ButtonSkip");
  Object* host = FindShown("minigame");
  Tap("ButtonGemsSkip");
  // Sends the click straight to the window, as if a second one had arrived after the payment. The
  // skip costs 5, so paying twice would leave 0 gems, not 5.
  host->Send("ButtonGemsSkipOnClick");
  EXPECT_EQ(Player().Gem, 5);

  const FakeAds ads(FakeAds::Declined);
  Open({{"type", "cave"}, {"obstacleId", 91}});
  Tap("ButtonSkip");
  Tap("ButtonWatchAd");
  // A declined advert gives nothing and leaves the panel up, so the player can choose again.
  EXPECT_TRUE(FindShown("SkipWindow"));
  ads.Set(FakeAds::Rewarded);
  Tap("ButtonWatchAd");
  Advance(1);
  EXPECT_EQ(Player().Gem, 5);
  EXPECT_THAT(opened, ElementsAre("chest 90", "cave 91"));
}

TEST_F(MinigameHostTest, TooFewGemsLeadToTheShopAndBackToTheBoardAsItWas) {
  EnterQuietLevel();
  Player().Gem = 4;
  Open({{"type", "river"}, {"obstacleId", 91}});
  PressBack();  // the instructions
  // No river has been won yet, so the window shows level 0 and its data tells where the joint
  // starts.
  const Vec2 start =
      MiniGamesLevelsContainer::Load<WireRevudeLevelData>(Kind::WireRevude, 0)->Points[1].Start;
  Drag(start, start + Vec2{0, 60});
  // The first float belongs to the second point of the level, the one that is dragged here.
  const auto place = [] { return FindShown("minigame/Floats")->Child(0)->Position(); };
  const Vec2 dragged = place();
  EXPECT_GT(Distance(dragged, start), 50);
  Tap("ButtonSkip");
  const auto price = [] { return FindShown("minigame/Price")->Get<Label>()->Tint(); };
  // The price keeps the default tint only while the player can afford it; 4 gems are one short.
  EXPECT_NE(price(), Color{});
  Tap("ButtonGemsSkip");
  EXPECT_EQ(Player().Gem, 4);

  // One more gem makes exactly 5, the price, so the last skip must leave 0.
  Player().AddGems(1, true);
  Tap("shop/ButtonClose");
  EXPECT_EQ(price(), Color{});
  EXPECT_EQ(place(), dragged);
  Tap("ButtonGemsSkip");
  EXPECT_EQ(Player().Gem, 0);
  EXPECT_THAT(opened, ElementsAre("river 91"));
}

TEST_F(MinigameHostTest, TheVillageIntroducesItsPuzzleAndPaysWhatItPromised) {
  UserData& player = Player();
  player.CurrentLevelNumber = 16;
  player.RefreshDailyRewardsTable();
  player.DailyRewardWindowShowed = true;
  player.TutorialsShowed = {"Intro",      "SM.Unlock",   "Tutorial_1",
                            "Tutorial_8", "Tutorial_44", "Tutorial_51"};
  for (int tip = 83; tip <= 87; ++tip) player.SetTutorialShowed(fmt::format("Tutorial_{}", tip));
  KnowTheStory();
  player.VillageMinigameLevels[Kind::Difference] = 6;  // one past the last
  EnterScene(SCENE_ID::VILLAGE);
  // Touches the skip button at most ten times, one second apart. If the window never comes the
  // loop still ends, and the checks after it fail.
  const auto skipDialogueUntil = [this](std::string_view shown) {
    for (int i = 0; i < 10 && !FindShown(shown); ++i) {
      TouchNamed(engine, "DialogsViewer/SkipButton");
      Advance(1);
    }
    Advance(0.6f);
  };

  Tap("MinigameButton");
  EXPECT_FALSE(FindShown("MinigameStartWindow"));
  skipDialogueUntil("MinigameStartWindow");
  const std::string promised = TextOf("MinigameStartWindow/RewardCount");
  EXPECT_THAT(promised, testing::AnyOf("2", "3", "4"));
  // The offer must be kept between visits, not drawn again. With three amounts equally likely,
  // five fresh draws would all match by luck once in 243 times.
  for (int visit = 0; visit < 5; ++visit) {
    EnterScene(SCENE_ID::VILLAGE);
    Tap("MinigameButton");
    ASSERT_EQ(TextOf("MinigameStartWindow/RewardCount"), promised);
  }
  const int gems = player.Gem;
  Tap("MinigameStartWindow/ButtonPlay");
  Advance(1);
  ASSERT_TRUE(IsOpen());
  EXPECT_FALSE(FindShown("minigame/ButtonSkip"));

  Tap("minigame/ButtonClose");
  // Closing asks for confirmation here, and "no" has to lead back to a puzzle that can still be
  // solved.
  Tap("confirm_window/ButtonNo");
  EventListener thanks;
  thanks.On(EventManager::OnMinigameDialogueNeeded,
            [] { EXPECT_FALSE(FindShown("minigame")) << "it leaves first"; });
  Solve();
  ExpectWin();
  // The gems arrive with the win, before the dialogue and the reward popup, so the claim further
  // down must add nothing.
  EXPECT_EQ(std::to_string(player.Gem - gems), promised);
  EXPECT_FALSE(FindShown("MinigameRewardPopup") || FindShown("MinigameButton"));
  skipDialogueUntil("MinigameRewardPopup");
  EXPECT_EQ(TextOf("MinigameRewardPopup/RewardCount"), promised + " Gems");
  Tap("ClaimButton");
  EXPECT_EQ(std::to_string(player.Gem - gems), promised);
  EXPECT_TRUE(player.VillageMinigameCompleted);
  EXPECT_FALSE(Flow().CheckIfHasActivePopUp());
}

TEST_F(MinigameHostTest, AnUnknownGameLeavesEverythingAsItWas) {
  EnterScene(SCENE_ID::MINIGAMES_SCENE);
  Open({{"type", "forest"}, {"obstacleId", 1}});
  // Takes the one expected error out of the list as well, leaving it empty.
  EXPECT_EQ(std::exchange(errors, {}).size(), 1u);
  EXPECT_FALSE(IsOpen() || Player().TimeStop);
  Open({{"type", "difference"}, {"level", 99}});
  EXPECT_EQ(TextOf("ItemsFounded"), "0 / 5") << "the first level replaces it";
}

}  // namespace
}  // namespace minigames
