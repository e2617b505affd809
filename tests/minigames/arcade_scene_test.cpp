// The slot machine and the building game in the village, played by touches.
#include <tuple>

#include "autoplay/screen_player.h"
#include "board/cheats/match_cheats.h"
#include "engine/files/resources.h"
#include "engine/machine/input.h"
#include "engine/ui/label.h"
#include "minigames/arcade/slots/slot_machine_controller.h"
#include "minigames/arcade/slots_rewarded_ad_ui_controller.h"
#include "minigames/arcade/vezuveder/vezuveder_manager.h"
#include "minigames/minigame_kinds.h"
#include "story/tips/tips.h"
#include "tests/services/fake_ads.h"
#include "tests/village/village_fixture.h"

namespace {

using testing::IsEmpty;

constexpr std::int64_t kHour = 3600 * kTicksPerSecond;

class ArcadeTest : public VillageTest {
 protected:
  ArcadeTest() {
    TheWallClock().local = [ticks = now] { return ticks; };
    Player().ShowBonusOffers = false;
    Player().SlotTokens = 0;
    for (const char* dialogue : {"StoryDialogue-1", "StoryDialogue-2"}) {
      Player().SetDialogShowed(dialogue);
    }
  }

  static void Forget(const char* tip) { std::erase(Player().TutorialsShowed, tip); }

  void WaitFor(std::string_view button) {
    ASSERT_TRUE(AdvanceUntil([&] { return PlaceToPress(FindShown(button)).has_value(); }))
        << button;
    Advance(0.5f);
  }
  // As impatient players do.
  void TapTwice(std::string_view button) {
    WaitFor(button);
    TouchNamed(engine, button);
    TouchNamed(engine, button);
    Advance(1.5f);
  }
  void PressKey(const std::string& key) {
    FeedKey(key);
    Advance(1);
  }
  void PressBack() { PressKey("Escape"); }

  static VezuvederManager& Board() { return *Scenes().FindComponent<VezuvederManager>(); }
  void SwipeToTheEnd() {
    SwipeUntil([] { return Board().Game().IsOver(); });
  }
  void SwipeUntil(const std::function<bool()>& isDone) {
    constexpr Vec2 kWays[] = {{200, 0}, {-200, 0}, {0, 200}, {0, -200}};
    const Vec2 middle = TheDevice().ScreenSize() / 2;
    Random random;
    for (int turn = 0; turn < 2000 && !isDone(); ++turn) {
      // Mostly back and forth, which soon fills the field.
      const Vec2 to = middle + kWays[random.Range(0, turn % 4 == 0 ? 4 : 2)];
      engine.Drag(middle.x, middle.y, to.x, to.y, 0.02f);
      engine.Advance(0.7f, 0.22f);
    }
    ASSERT_TRUE(isDone());
  }
  static int Stock() {
    float sum = 0;
    for (const auto& [kind, amount] : Player().Resources) sum += amount;
    return static_cast<int>(sum);
  }

  const std::int64_t now = LocalTicks();
  const FakeAds ads{FakeAds::NeverReady};
};

TEST_F(ArcadeTest, ANewPlayerIsLedToTheFirstSpinWhichPaysOnce) {
  SkipLessons();
  Forget("SM.Unlock");
  Player().Gem = 0;
  Player().SlotTokens = 2;
  Visit(3);
  TapTwice("SlotMachineIntroduceWindow/ButtonOk");
  EXPECT_TRUE(Player().IsTutorialShowed("SM.Unlock"));
  EXPECT_TRUE(IsTipShowing("Tutorial_54"));
  EXPECT_FALSE(Flow().IsClickAllowed("ButtonPlayNextLevel"));
  EXPECT_EQ(TextOf("SlotMachineButton/Caption"), "Free spin");

  Tap("SlotMachineButton");
  Advance(1);
  Tap("slot_machine/ButtonClose");
  EXPECT_FALSE(IsOpen(FORM_ID::SLOT_MACHINE)) << "nobody has to pull the lever";
  EXPECT_TRUE(Flow().IsClickAllowed("ButtonPlayNextLevel"));

  TapTwice("SlotMachineButton");
  EXPECT_TRUE(IsTipShowing("Tutorial_58"));
  const Vec2 knob = *PlaceToTouch(*FindShown("knobeUp"));
  engine.Drag(knob.x, knob.y, knob.x - 300, knob.y + 300);
  Tap("slot_machine/ButtonClose");
  EXPECT_TRUE(IsOpen(FORM_ID::SLOT_MACHINE)) << "during the spin";

  WaitFor("ButtonClaim");
  EXPECT_EQ(TextOf("SlotsRewardWindow/Amount"), "5 Gems");
  TapTwice("ButtonClaim");
  EXPECT_EQ(Player().Gem, 5);
  EXPECT_EQ(Player().SlotTokens, 2);
  EXPECT_EQ(Player().SpinCounter, 1);
  EXPECT_EQ(Player().NextFreeSpinTimeTicks, now + 6 * kHour);
  EXPECT_EQ(std::ranges::count(Player().TutorialsShowed, "Tutorial_58"), 1);

  WaitFor("NoThanks");
  PressBack();
  EXPECT_FALSE(FindShown("SlotRewardedAd"));
  EXPECT_TRUE(IsOpen(FORM_ID::SLOT_MACHINE)) << "the key closes the topmost window only";
  PressBack();
  EXPECT_FALSE(IsOpen(FORM_ID::SLOT_MACHINE));
  EXPECT_EQ(TextOf("SlotMachineButton/Caption"), "6:00:00");
  EXPECT_TRUE(Flow().IsClickAllowed("ButtonPlayNextLevel"));
}

TEST_F(ArcadeTest, ATokenBuysASpinAndAnExtraOneIsOfferedOnceAfterAFreeOne) {
  SkipLessons();
  for (const char* tip : {"Tutorial_54", "Tutorial_58"}) MarkTipSeenForGood(tip);
  const std::int64_t due = now + 5 * kHour + 187 * kTicksPerSecond;
  Player().NextFreeSpinTimeTicks = due;
  Player().SlotTokens = 1;
  Visit(9);
  const auto spin = [this](const char* lever = "knobeUp") {
    TapTwice(lever);
    TapTwice("ButtonClaim");
  };
  Tap("SlotMachineButton");
  EXPECT_EQ(TextOf("slot_machine/Countdown"), "Free spin in 5:03:07");
  spin("LeverCaption");  // the word "Pull!"
  EXPECT_EQ(Player().SlotTokens, 0);
  EXPECT_EQ(Player().NextFreeSpinTimeTicks, due);
  EXPECT_FALSE(FindShown("SlotRewardedAd"));
  for (const char* lever : {"knobeUp", "LeverCaption"}) Tap(lever);
  EXPECT_FALSE(Scenes().FindComponent<SlotMachineController>()->IsPlay());
  EXPECT_TRUE(IsOpen(FORM_ID::SLOT_MACHINE));

  Player().NextFreeSpinTimeTicks = now;
  spin();
  Player().Gem = 3;
  Tap("SpendGems");
  EXPECT_TRUE(IsOpen(FORM_ID::SHOP));
  PressBack();
  ads.Set(FakeAds::Declined);
  TapTwice("SlotRewardedAd/ButtonWatchAd");
  EXPECT_EQ(Player().NextFreeSpinTimeTicks, now + 6 * kHour);
  ads.Set(FakeAds::Rewarded);
  TapTwice("SlotRewardedAd/ButtonWatchAd");
  EXPECT_EQ(Player().Gem, 3);
  EXPECT_EQ(TextOf("slot_machine/Countdown"), "Extra spin");

  spin();
  EXPECT_EQ(Player().SpinCounter, 3);
  EXPECT_FALSE(Player().RewardedAdSpin);
  EXPECT_FALSE(FindShown("SlotRewardedAd"));
}

TEST_F(ArcadeTest, AnExtraSpinIsSoldUntilAFreeOneIsDue) {
  SkipLessons();
  Player().NextFreeSpinTimeTicks = now + kHour;
  Visit(9);
  SlotsRewardedAdUIController::Open(SlotsRewardedAdUIController::CallingWindow::SlotMachine);
  Advance(1);
  EXPECT_TRUE(FindShown("SlotRewardedAd"));
  Player().NextFreeSpinTimeTicks = now;
  Advance(1);
  EXPECT_FALSE(FindShown("SlotRewardedAd"));
}

TEST_F(ArcadeTest, TheLeverLessonWaitsForADayWithASpin) {
  SkipLessons();
  Player().NextFreeSpinTimeTicks = now + kHour;
  Visit(9);
  Tap("SlotMachineButton");
  Advance(1);
  Tap("slot_machine/ButtonClose");
  Advance(1);
  EXPECT_FALSE(IsOpen(FORM_ID::SLOT_MACHINE));
  EXPECT_TRUE(Flow().IsClickAllowed("ButtonPlayNextLevel"));

  Player().SlotTokens = 1;
  Tap("SlotMachineButton");
  Advance(1);
  EXPECT_TRUE(IsTipShowing("Tutorial_58"));
}

TEST_F(ArcadeTest, ASpinIsSavedWithItsPrizeAndPaysOnce) {
  SkipLessons();
  for (const char* tip : {"Tutorial_54", "Tutorial_58"}) MarkTipSeenForGood(tip);
  Player().SlotTokens = 1;
  Visit(9);
  Tap("SlotMachineButton");
  const auto saved = [] {
    const StandaloneSavedData save = Settings().StoredSave().value();
    const UserData& player = **save.Users.Find(save.CurrentUser);
    return std::tuple(player.Gem, player.SlotTokens, player.NextFreeSpinTimeTicks);
  };
  const auto pull = [this] {
    Player().SpinCounter = Player().Gem = 0;  // a first spin pays 5 gems
    Tap("knobeUp");
  };

  pull();
  EXPECT_EQ(saved(), std::tuple(5, 1, now + 6 * kHour));
  TapTwice("ButtonClaim");
  EXPECT_EQ(Player().Gem, 5);
  TapTwice("NoThanks");

  pull();
  EXPECT_EQ(saved(), std::tuple(5, 0, now + 6 * kHour));
}

TEST_F(ArcadeTest, ARunPaysItsOwnRewardsAndABoughtOneBringsNoOffer) {
  SkipLessons();
  Player().SetDialogShowed("Vezuveder.Dialogue");
  Visit(21);
  EXPECT_FALSE(FindShown("RovivAraziMinigameButton"));
  const auto playAndClaim = [this] {
    ASSERT_TRUE(IsOpen(FORM_ID::MINIGAME));
    EXPECT_EQ(Player().VezuvederResetTicks, now + 6 * kHour);
    EXPECT_THAT(Board().Collected(), IsEmpty());
    const int resources = Stock(), gems = Player().Gem;
    SwipeToTheEnd();
    ASSERT_THAT(Board().Game().HighestLevel(), testing::AllOf(testing::Ge(4), testing::Le(6)));
    TapTwice("ButtonGetReward");
    EXPECT_EQ(Stock(), resources + 350);
    EXPECT_EQ(Player().Gem, gems + 1);
    EXPECT_FALSE(IsOpen(FORM_ID::MINIGAME));
  };
  Tap("VezuvederMinigameButton");
  TapTwice("VovodivWindow/ButtonPlay");
  playAndClaim();

  Player().Gem = 25;
  TapTwice("SpendGems");
  Advance(1);
  EXPECT_EQ(Player().Gem, 15);
  playAndClaim();
  EXPECT_FALSE(FindShown("SlotRewardedAd"));
  EXPECT_FALSE(Player().VezuvederExtraGame);

  Tap("VezuvederMinigameButton");
  EXPECT_FALSE(FindShown("VovodivWindow"));
  EXPECT_EQ(TextOf("VezuvederMinigameButton/Caption"), "6:00:00");
  EXPECT_FALSE(FindShown("VezuvederMinigameButton/Sunburst"));
}

TEST_F(ArcadeTest, TheOfferWaitsBelowTheShopAndKeepsItsGame) {
  SkipLessons();
  Player().Gem = 4;
  Player().RovivAraziResetTicks = now + kHour;
  Visit(25);
  EXPECT_TRUE(FindShown("RovivAraziMinigameButton"));
  SlotsRewardedAdUIController::OfferExtraGame(EMinigameType::RovivArazi);
  WaitFor("SpendGems");
  const Label& price = *FindShown("SpendGems")->GetInChildren<Label>();
  EXPECT_LT(price.Tint().g, 1);
  Tap("SpendGems");
  ASSERT_TRUE(IsOpen(FORM_ID::SHOP));
  Player().Gem = 5;
  PressBack();
  EXPECT_EQ(price.Text(), "5");
  EXPECT_EQ(price.Tint().g, 1);
  EXPECT_EQ(Scenes().Find("/UICanvas")->GetAllInChildren<SlotsRewardedAdUIController>().size(), 1u);
  TouchNamed(engine, "SpendGems");
  EXPECT_EQ(Player().Gem, 0);
  EXPECT_TRUE(Player().RovivAraziExtraGame);
  EXPECT_FALSE(Player().VezuvederExtraGame);
}

TEST_F(ArcadeTest, TheFirstPressLeadsThroughTheDialogueToARunWhichPaysNothingWhenLeft) {
  SkipLessons();
  Forget("Tutorial_92");
  Visit(21);
  ASSERT_TRUE(IsTipShowing("Tutorial_92"));
  TapTwice("VezuvederMinigameButton");
  EXPECT_TRUE(IsTipShowing("VezuvederOpened"));
  EXPECT_FALSE(FindShown("VovodivWindow"));

  const int resources = Stock();
  ScreenPlayer robot(engine, 1);
  ASSERT_TRUE(robot.PlayUntil([] { return IsOpen(FORM_ID::MINIGAME); }));
  EXPECT_FALSE(IsAnyTipShowing());
  ASSERT_TRUE(robot.PlayUntil([] { return !IsOpen(FORM_ID::MINIGAME); }));
  Advance(2);
  EXPECT_FALSE(FindShown("SlotRewardedAd"));
  EXPECT_EQ(Stock(), resources);
  EXPECT_EQ(Player().VezuvederResetTicks, now + 6 * kHour);
}

TEST_F(ArcadeTest, RewardsPaidWhileLookingAwayAreCountedEvenIfTheRunIsLeft) {
  SkipLessons();
  Visit(21);
  const int before = Stock() + Player().Gem;
  OpenMinigame(EMinigameType::Vezuveder, 0);
  Advance(1.5f);
  SwipeUntil([] { return !Board().Collected().empty(); });
  for (const bool isInFront : {false, true}) Scenes().FocusChanged(isInFront);
  PressBack();
  Tap("confirm_window/ButtonYes");
  Advance(3);
  int shown = 0;
  for (const char* counter : {"FoodCount", "WoodCount", "StoneCount", "GemsPanel/CountText"}) {
    shown += std::stoi(TextOf(counter));
  }
  EXPECT_GT(shown, before);
  EXPECT_EQ(shown, Stock() + Player().Gem);
}

TEST_F(ArcadeTest, ASwipeWaitsForTheTilesAndOnlyACheatRestartsARun) {
  EnterScene(SCENE_ID::MINIGAMES_SCENE);
  OpenMinigame(EMinigameType::Vezuveder, 0);
  Advance(1.5f);
  const auto huts = [] {  // each turn brings one or two
    int sum = 0;
    const VezuvederGame::Field& levels = Board().Game().Levels();
    for (const BoardPos at : levels.Places()) sum += levels[at] < 0 ? 0 : 1 << levels[at];
    return sum;
  };
  const Vec2 middle = TheDevice().ScreenSize() / 2;
  for (int turn = 0; turn < 6; ++turn) {
    const int before = huts();
    for (const float way : {200.f, -200.f}) {
      engine.Drag(middle.x, middle.y, middle.x + way, middle.y, 0.02f);
    }
    Advance(1);
    ASSERT_THAT(huts() - before, testing::AllOf(testing::Ge(2), testing::Le(4)));
  }
  const int built = huts();
  PressKey("R");
  EXPECT_EQ(huts(), built);
  MatchCheats::IsCheatEnabled = true;
  PressKey("R");
  MatchCheats::IsCheatEnabled = false;
  EXPECT_LE(huts(), 4);
}

TEST_F(ArcadeTest, ARunFromTheMenuPaysAndCostsNothing) {
  EnterScene(SCENE_ID::MINIGAMES_SCENE);
  OpenMinigame(EMinigameType::Vezuveder, 0);
  Advance(1.5f);
  const int resources = Stock();
  SwipeToTheEnd();
  Advance(3);
  EXPECT_FALSE(IsOpen(FORM_ID::MINIGAME));
  EXPECT_FALSE(FindShown("SlotRewardedAd"));
  EXPECT_EQ(Stock(), resources);
  EXPECT_EQ(Player().VezuvederResetTicks, 0);
}

}  // namespace
