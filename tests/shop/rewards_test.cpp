// The daily rewards, the medallions, and what adverts and surveys pay.
#include <set>

#include "app/events/event_manager.h"
#include "shop/daily/daily_quest_page.h"
#include "shop/daily/daily_reward7_window_ui_controller.h"
#include "shop/daily/login_track.h"
#include "shop/medallions/medallion_book.h"
#include "shop/medallions/medallion_gift.h"
#include "shop/offers/rewarded_surveys_ui_controller.h"
#include "shop/offers/watch_ad_offer_popup_script.h"
#include "tests/services/fake_ads.h"
#include "tests/services/heard_events.h"
#include "tests/shop/shop_fixture.h"
#include "ui/ui_button.h"

using namespace testing;
using enum DailyRewardType;

namespace {

constexpr std::string_view kWindow = "DailyRewards7Window";

// Every test here starts with a known quest and without adverts, so amounts can be checked
// exactly: the fixture's player owns nothing, and one day adds 2 gems and 273 gold.
class RewardsTest : public ShopFixture {
 protected:
  // Runs after ShopFixture has dismissed the new user's window, so the quest with 0 of 900
  // replaces whatever the game gave the player at the start.
  RewardsTest() { SetQuest(0); }

  // Each day brings 2 gems and 273 gold.
  static void SetTable(int openDay, int days = 7) {
    Player().DailyRewardsTable.clear();
    for (int day = 1; day <= days; ++day) {
      // Days before openDay get 1 (claimed), openDay gets 0 (open) and later ones -1 (locked):
      // SetTable(2) gives 1, 0, -1, -1 and so on. With openDay past the last day, as in
      // SetTable(8), the whole week is claimed. Days count from 1 here, but ClaimDay takes an
      // index from 0.
      const int state = day < openDay ? 1 : day == openDay ? 0 : -1;
      Player().DailyRewardsTable.push_back({day, DRT_Gem, DRT_Gold, None, 2, 273, 0, state});
    }
    // The table counts as brought up to date now, so a test that wants the next day has to move
    // the calendar after this call.
    Player().lastLoginDateTicks = LocalTicks();
  }
  // Pays a time refill for 900 gold.
  static void SetQuest(int collected) {
    // The day's gold counts towards this quest: from 0 it reaches 273 and stays unfinished, from
    // 700 it reaches 973 and passes the 900.
    Player().CurrentDailyQuest = {.QuestType = DailyQuestType::Collect_X_Gold,
                                  .RequiredAmount = 900,
                                  .CurrentAmount = collected,
                                  .Reward = {1, DRT_Refill_Timer, None, None, 1},
                                  .ValidToTicks = LocalTicks() + kTicksPerDay};
  }
  static void WinMedallions(int count) {
    // A new book for each medallion is enough, because the progress lives in the player and not in
    // the book. This doesn't pay the set's gift.
    for (int i = 0; i < count; ++i) MedallionBook(Player()).UnlockMedallion();
  }
  void OpenDaily(int tab = DailyReward7WindowUIController::kLoginTab) {
    OpenDailyRewards(tab);
    Advance(0.6f);
  }
  // Dereferences what it finds, so call it only while the survey window is open.
  static RewardedSurveysUIController& Survey() {
    return *Scenes().FindComponent<RewardedSurveysUIController>();
  }

  // Without a ready advert no double offer follows a claim, and the window can close straight
  // away. A test that wants the offer calls Set before the claim.
  const FakeAds ads{FakeAds::NeverReady};
};

}  // namespace

// ---- The week

TEST_F(RewardsTest, ADayIsClaimedOnceHoweverTheCalendarIsMoved) {
  SetTable(2);
  EXPECT_FALSE(ClaimDay(0));
  EXPECT_FALSE(ClaimDay(2));
  EXPECT_TRUE(ClaimDay(1));
  // Standing still, going back two days and going forward by less than a day must neither reopen
  // day 2 nor open day 3. The refresh has to run each time, since it is what opens days.
  for (const double hours : {0.0, -48.0, 23.0}) {
    MoveCalendar(hours);
    Player().RefreshDailyRewardsTable();
    EXPECT_FALSE(ClaimDay(1) || ClaimDay(2)) << hours;
  }
  Settings().LoadLocal();  // the claim was saved
  EXPECT_FALSE(ClaimDay(1));
  EXPECT_EQ(Player().Gem, 2);
}

TEST_F(RewardsTest, TheWindowKeepsThePlayerUntilTheDayIsClaimed) {
  SetTable(2);
  // Locks day 2 again, so that it can be claimed below only if the refresh opens it.
  Player().DailyRewardsTable[1].Collected = DailyReward::Locked;
  MoveCalendar(25);  // the window's own refresh opens the day
  OpenDaily(DailyReward7WindowUIController::kQuestTab);
  // The 25 hours outlast the quest's 24, so a known one is put back for the progress checked at
  // the end.
  SetQuest(0);
  int minimised = 0;
  TheDevice().minimise = [&minimised] { ++minimised; };
  FeedKey("Escape");
  Advance(1);
  // The hook holds a reference to a local counter, so it is replaced before the test can end.
  TheDevice().minimise = [] {};
  EXPECT_EQ(minimised, 1);
  EXPECT_TRUE(Player().TimeStop);
  // The quest tab was asked for, yet the day's slot can be tapped: an unclaimed day comes first.
  Tap("Day2/ButtonSlot");
  EXPECT_TRUE(Goes(kWindow));
  EXPECT_EQ(Player().Gem, 2);
  EXPECT_EQ(Owned(ItemType::Gold), 273);
  EXPECT_FALSE(Player().TimeStop);

  // With the day claimed, the same request now leads to the quest tab, and the close button works.
  OpenDaily(DailyReward7WindowUIController::kQuestTab);
  EXPECT_EQ(TextOf("TaskDescription"), "Collect 900 gold");
  EXPECT_EQ(TextOf("TaskProgress"), "273/900");
  Tap("DailyRewards7Window/ButtonClose");
  EXPECT_FALSE(FindShown(kWindow));
}

TEST_F(RewardsTest, ADayThatOpensDuringAClaimKeepsNobodyInTheWindow) {
  SetTable(1);
  OpenDaily();
  Tap("Day1/ButtonSlot");
  // Swapped between the tap and the end of the claim, so the window meets an open day it didn't
  // start with. The player must still get out after tapping it.
  SetTable(2);  // as when the account's save has another open day
  Advance(3);
  Tap("Day2/ButtonSlot");
  EXPECT_TRUE(Goes(kWindow));
}

TEST_F(RewardsTest, OnlyAWatchedAdvertDoublesTheDay) {
  SetTable(1);
  // A declined advert still brings up the offer but pays nothing: the gems stay at 2 and the
  // button can be tapped again.
  ads.Set(FakeAds::Declined);
  OpenDaily();
  Tap("ButtonSlot");
  WaitFor("DoubleRewardPopup");
  Tap("ButtonWatchAd");
  EXPECT_EQ(Player().Gem, 2);
  ads.Set(FakeAds::Rewarded);
  Tap("ButtonWatchAd");
  WaitFor("ClaimRewardPopup");
  EXPECT_EQ(TextOf("ClaimRewardPopup/Amount"), "2") << "only the extra reward";
  Tap("ButtonClaimReward");
  // A second tap on the same reward must add nothing: 2 + 2 gems and 273 + 273 gold are the whole
  // pay.
  Tap("ButtonClaimReward");
  EXPECT_TRUE(Goes(kWindow));
  EXPECT_EQ(Player().Gem, 4);
  EXPECT_EQ(Owned(ItemType::Gold), 546);
}

TEST_F(RewardsTest, ADayThatFinishesTheQuestLeadsOnToItsReward) {
  const auto& events = HeardEvents(Online().firebase);
  SetTable(6);
  SetQuest(700);
  OpenDaily();
  Tap("ButtonSlot");
  // The login tab stays in front while the day is being claimed; the window changes to the quest
  // tab by itself afterwards.
  EXPECT_TRUE(FindShown("ButtonQuests/Off"));
  WaitFor("ButtonQuestReward");
  EXPECT_TRUE(FindShown("ButtonLogin/Off") && !FindShown("ButtonQuests/Off"));
  // Set only now, so that the day's own claim brings no double offer and the one below belongs to
  // the quest.
  ads.Set(FakeAds::Rewarded);
  Tap("DailyQuestReward");
  WaitFor("ClaimRewardPopup");
  Tap("ButtonClaimReward");
  EXPECT_EQ(Owned(ItemType::refill_timer), 1);
  WaitFor("DoubleRewardPopup");
  Tap("ButtonWatchAd");
  WaitFor("ClaimRewardPopup");
  Tap("ButtonClaimReward");
  EXPECT_TRUE(Goes(kWindow));
  EXPECT_EQ(Owned(ItemType::refill_timer), 2);
  // The quest is spent after its claim and its doubling, which together count as one finished
  // quest in the events.
  EXPECT_THAT(ClaimDailyQuest(), IsEmpty());
  EXPECT_THAT(events, Contains("daily_quest_all").Times(1));
}

TEST_F(RewardsTest, AQuestThatRunsOutIsReplacedInTheOpenWindowAndEachHasItsText) {
  // All seven days are claimed, so nothing draws the window away from the quest tab.
  SetTable(8);
  OpenDaily(DailyReward7WindowUIController::kQuestTab);
  EXPECT_THAT(TextOf("Timer"), StartsWith("Time left: 23:59:"));
  // One hour more than the quest is valid for; the open window has to notice within the next 0.2
  // seconds.
  MoveCalendar(25);
  Advance(0.2f);
  EXPECT_EQ(TextOf("TaskDescription"), DailyQuestPage::TaskText(Player().CurrentDailyQuest));
  EXPECT_GT(Player().CurrentDailyQuest.ValidToTicks, LocalTicks());

  DailyQuest quest;
  quest.RequiredAmount = 17;
  // Relies on the types being numbered from 0 without gaps, with Collect_X_Candies as the last. A
  // type added after it needs a new bound here.
  for (int type = 0; type <= static_cast<int>(DailyQuestType::Collect_X_Candies); ++type) {
    quest.QuestType = static_cast<DailyQuestType>(type);
    EXPECT_THAT(DailyQuestPage::TaskText(quest), AllOf(HasSubstr("17"), Not(HasSubstr("#"))));
  }
}

TEST_F(RewardsTest, ATableOfThirtyDaysOpensInTheOlderWindow) {
  SetTable(7, 30);
  Player().gameDayCount = 8;
  // The table's 30 days less these 29 give the "1 day left" below.
  Player().realDayCount = 29;
  const std::int64_t lastClaim = Player().lastLoginDateTicks;
  OpenDaily();
  EXPECT_EQ(TextOf("ResetInfoText"), "1 day left");
  EXPECT_EQ(FindShown("DailyRewardsSlot_30")->Position(), (Vec2{630, -352}));
  Tap("DailyRewardsSlot_7/ButtonSlot");
  // The table marks only day 7 as open, but with gameDayCount at 8 this day pays as well, which
  // makes 4 gems. Neither claim may touch lastLoginDateTicks.
  Tap("DailyRewardsSlot_8/ButtonSlot");
  EXPECT_FALSE(FindShown("ButtonSlot"));
  Tap("DailyRewardsWindow/ButtonClose");
  EXPECT_EQ(Player().Gem, 4);
  EXPECT_EQ(Player().lastLoginDateTicks, lastClaim);
  EXPECT_FALSE(Player().TimeStop);
}

// ---- Medallions

TEST_F(RewardsTest, FourWeeksCompleteASetWhichPaysOnceAndGivesWayToTheOther) {
  // The table is laid anew each week so that day 7, which brings the medallion, can be claimed
  // again. The fourth completes the set and adds its gift of three things; the fifth week wins
  // nothing, as the full set is replaced only by a refresh on a later day.
  for (int week = 1; week <= 5; ++week) {
    SetTable(7);
    const ClaimedDay claimed = ClaimDay(6).value();
    EXPECT_EQ(claimed.wonMedallion, week <= 4);
    EXPECT_EQ(claimed.setGift.size(), week == 4 ? 3u : 0u);
  }
  // The five claimed days account for 10 gems; the rest, 30 to 39, is the set's gift, paid once.
  EXPECT_THAT(Player().Gem - 5 * 2, AllOf(Ge(30), Le(39)));
  EXPECT_THAT(Owned(ItemType::refill_powerup), AnyOf(3, 4));
  EXPECT_THAT(Owned(ItemType::refill_timer), AnyOf(3, 4));

  const std::string completed = Player().medallionSavingData.medallionSetName;
  MoveCalendar(25);
  Player().RefreshDailyRewardsTable();  // no window is open
  EXPECT_NE(Player().medallionSavingData.medallionSetName, completed);
  EXPECT_EQ(MedallionBook(Player()).WonCount(), 0u);
  // Has to be cleared along with the change of set, or the new set could not pay its own gift.
  EXPECT_FALSE(Player().ReceivedMedallionsReward);
}

TEST(MedallionBook, CopesWithOneSetAndWithAnUnknownOne) {
  UserData player;
  // The book gets its own list of one set with one medallion, so the test needs no running game.
  MedallionBook book(player, {{"only", {{"a", nullptr}}}});
  book.UnlockMedallion();
  EXPECT_TRUE(book.IsComplete());
  // There is no other set to change to, so the next medallion must come from this one again.
  book.CheckCurrentMedallionsSet();
  EXPECT_EQ(player.medallionSavingData.nextMedallionID, "a");

  // A save may name a set that the list doesn't have; unlocking must then count nothing.
  player.medallionSavingData.medallionSetName = "gone";
  book.UnlockMedallion();
  EXPECT_EQ(book.WonCount(), 0u);
}

TEST_F(RewardsTest, TheSetsGiftDoesNotHurryTheDoubleOffer) {
  SetTable(7);
  // Day 7 then brings the fourth medallion, so the set's gift and the double offer follow the same
  // claim.
  WinMedallions(3);
  ads.Set(FakeAds::Rewarded);
  OpenDaily();
  Tap("ButtonSlot");
  EXPECT_EQ(TextOf("MedallionSet"), "Medallions 4/4");
  WaitFor("FlyingRewardItem");
  WaitFor("DoubleRewardPopup");
  // The offer has to outlast this wait, with the gift's flying items behind it, and still double
  // the day's gold.
  Advance(15);
  Tap("ButtonWatchAd");
  WaitFor("ClaimRewardPopup");
  Tap("ButtonClaimReward");
  EXPECT_TRUE(Goes(kWindow));
  EXPECT_EQ(Owned(ItemType::Gold), 546);
}

TEST_F(RewardsTest, TheMedallionsOwnWindowAlsoPaysTokensAndClosesItself) {
  WinMedallions(4);
  Player().SlotTokens = 0;
  MedallionsRewardsWindowUIController* window = MedallionsRewardsWindowUIController::Open();
  window->ActivateRewardActions();
  // The gift is 2 or 3 tokens, so a second payment would show as at least 4.
  window->ActivateRewardActions();
  EXPECT_THAT(Player().SlotTokens, AnyOf(2, 3));
  EXPECT_TRUE(Goes("MedallionsWindow"));
}

// ---- The gift during a level

TEST(AdGift, HoldsTwoDifferentThingsThatThePlayerCanUse) {
  using Type = AdReward::Type;
  UserData player;
  MatchBoardData level;
  Random random;
  // Draws 300 gifts and returns the kinds met, enough for each possible kind to turn up. The set
  // is sorted, so the ElementsAre checks below list the kinds in the enum's order.
  const auto kindsDrawn = [&] {
    std::set<Type> kinds;
    for (int i = 0; i < 300; ++i) {
      const auto [a, b] = DrawAdGift(player, level, random);
      EXPECT_NE(a.type, b.type);
      // Two rewards may never name the same resource, except for Shield.
      EXPECT_TRUE(a.resource != b.resource || a.resource == ResourceType::Shield);
      kinds.insert({a.type, b.type});
    }
    return kinds;
  };
  // The player's first offer is fixed at 3 gems and 15 moves; clearing FirstMidLevelAdOffer below
  // makes the draw random.
  EXPECT_THAT(DrawAdGift(player, level, random),
              ElementsAre(FieldsAre(Type::Gem, 3, _, _), FieldsAre(Type::BonusMoves, 15, _, _)));
  player.TimedMode = true;
  player.FirstMidLevelAdOffer = false;
  EXPECT_THAT(kindsDrawn(), ElementsAre(Type::Gem, Type::DoubleResources, Type::Resources));

  player.TimedMode = false;
  // Outside timed mode, with 19 moves and this power-up's meter not yet filled, all five kinds are
  // possible.
  player.PowerUpsState[PowerUpType::Wind] = 1;
  level.MoveCount = 19;
  EXPECT_THAT(kindsDrawn(), SizeIs(5));

  // The meter at 1, the 20th move and the running doubling each rule out one kind, which leaves
  // two of five.
  player.PowerUpMeter[PowerUpType::Wind] = 1;
  level.MoveCount = 20;
  level.doubleResouceTimerData.timeLeft = 1;
  EXPECT_THAT(kindsDrawn(), ElementsAre(Type::Gem, Type::Resources));
}

TEST_F(RewardsTest, AnAdvertOpensTheGiftAndItsClaimReachesTheLevel) {
  Play(7);
  const int moves = Level().MoveCount;
  ads.Set(FakeAds::Rewarded);
  WatchAdOfferPopupScript::Open();
  Advance(0.6f);
  Tap("WatchAdOfferPopup/ButtonWatchAd");
  WaitFor("AdOfferRewardPopup");
  EXPECT_TRUE(Player().TimeStop);
  Tap("AdOfferRewardPopup/ButtonClaim");
  EXPECT_EQ(Player().Gem, 3);
  EXPECT_EQ(Level().MoveCount, moves + 15);
  EXPECT_FALSE(Player().TimeStop);

  const AdGift gift = {{{AdReward::Type::DoubleResources, 5, ResourceType::Wood},
                        {AdReward::Type::Resources, 60, ResourceType::Stone}}};
  // Claimed before the listener exists, so the event heard below can come only from opening the
  // window.
  for (const AdReward& reward : gift) ClaimAdReward(reward, Player(), Level());
  bool isWoodDoubled = false;
  EventListener listener;
  listener.On(EventManager::OnDoubleResourceEvent,
              [&](const EventData& data) { isWoodDoubled = data.Get<bool>("wood"); });
  AdOfferRewardScript::Open(gift);
  EXPECT_TRUE(isWoodDoubled);
  // The reward's 5 is in minutes and the level's timer in seconds.
  EXPECT_EQ(Level().doubleResouceTimerData.timeLeft, 300);
  EXPECT_EQ(Player().SavedActiveLevelData.BoardData.CollectedResources[ResourceType::Stone], 60);
}

// ---- Surveys

TEST_F(RewardsTest, TheVillagesSurveyPaysAHundredAtLeastAndGivesUpAfterThreeRefusals) {
  EnterVillage();
  // The fixture turns bonus offers off, and the three refusals below are about turning them off
  // again.
  Player().ShowBonusOffers = true;
  Open(FORM_ID::REWARDED_SURVEY_WINDOW);
  Survey().OnSurveyAnswered(0);
  Survey().OnSurveyAnswered(30);
  Survey().OnSurveyAnswered(30);
  // The minimum of 100 is granted once: 100 + 30. Granted for each answer, it would make 300.
  EXPECT_EQ(Player().Gem, 130);
  Advance(0.6f);
  Tap("rewarded_survey_window/ButtonClaim");

  for (int refusals = 0; refusals < 3; ++refusals) {
    EXPECT_TRUE(Player().ShowBonusOffers);
    Open(FORM_ID::REWARDED_SURVEY_WINDOW);
    // The switch that hides the offers appears only on the third visit, and that visit's refusal
    // ends them.
    EXPECT_EQ(FindShown("ToogleShow") != nullptr, refusals == 2);
    Tap("ButtonScreenerNo");
  }
  EXPECT_FALSE(Player().ShowBonusOffers);
}

TEST_F(RewardsTest, ALevelGoesOnAfterItsSurveys) {
  Play(5);
  const auto& events = HeardEvents(Online().firebase);
  Open(FORM_ID::REWARDED_SURVEY_WINDOW);
  Scenes().Find("ButtonScreenerYes")->Get<UIButton>()->Enable();  // as if surveys were available
  Tap("ButtonScreenerYes");
  EXPECT_TRUE(IsOpen(FORM_ID::REWARDED_SURVEY_WINDOW)) << "until the survey is answered";
  Tap("ButtonScreenerNo");
  EXPECT_EQ(Player().NextSurvwayPopup, 0) << "players who agreed once are asked again soon";
  // Agreeing above set this; cleared, the next refusal counts as one from a player who never
  // agreed, and puts the counter at -3 instead of 0.
  Player().ScreenerAgreement = false;

  Open(FORM_ID::REWARDED_SURVEY_WINDOW);
  Tap("ButtonScreenerNo");
  EXPECT_EQ(Player().NextSurvwayPopup, -3);

  // With no moves left, closing the survey has to lead on to the out-of-time window instead of
  // back to play.
  Level().MoveCount = 0;
  Open(FORM_ID::REWARDED_SURVEY_WINDOW);
  Tap("ButtonScreenerNo");
  EXPECT_TRUE(Flow().IsWindowOpened(FORM_ID::OUT_OF_TIME_WINDOW));
  Flow().GetFormFromID(FORM_ID::OUT_OF_TIME_WINDOW)->Send("Hide");

  Open(FORM_ID::REWARDED_SURVEY_WINDOW);
  // In a level the answer pays its own 20 gems, without the village's minimum, and also refills
  // the moves that were at 0.
  Survey().OnSurveyAnswered(20);
  EXPECT_EQ(Level().MoveCount, 9999);
  EXPECT_EQ(Player().Gem, 20);
  EXPECT_THAT(events,
              IsSupersetOf({"survey_010_screener", "survey_020_screener02", "survey_200_return"}));
}
