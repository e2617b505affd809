// Cards that cover everything, whatever happens behind them.
#include "services/account/out_of_sync_window_controller.h"
#include "services/ads/house_ads.h"
#include "shop/store/local_store.h"
#include "tests/shop/shop_fixture.h"

namespace {

// A card to test: its object's name, the button that dismisses it, and how to open it. A plain
// function pointer means that the openers can't capture anything.
struct Card {
  std::string_view name, answer;
  void (*open)();
};
const Card kAdvert{"HouseAdCard", "ButtonCloseAd",
                   [] { HouseAds(true, true).Show(AdKind::Interstitial, "", [](AdEnd) {}); }};
const Card kNewVersion{"UpdateAppWindow", "ButtonLater",
                       [] { GameManager::Instance()->CheckGameVersion("99"); }};
const Card kCards[] = {kAdvert,
                       kNewVersion,
                       {"LocalStoreDialog", "ButtonPay",
                        [] {
                          Object* card = Scenes().Make("Prefabs/UI/shop/LocalStoreDialog");
                          card->Get<LocalStoreDialog>()->Ask({}, [](bool) {});
                        }},
                       {"OutOfSyncWIndow", "LocalServerWindow/ButtonClose", [] {
                          OutOfSyncWindowController::Make().OpenForm(SaveFigures{"Mira"}, {"Ann"},
                                                                     [](ProgressChoice) {});
                        }}};

// Like a banner or a tip that ends at any touch.
struct Reader : Component {
  // Counts each step in which a press gets through to the game.
  void Step(float) override { touches += GameInput().Pressed(); }
  int touches = 0;
};

using TopCardsTest = ShopFixture;

}  // namespace

TEST_F(TopCardsTest, TheGamePausesBehindThemAndTheyRespond) {
  const auto* reader = Scenes().Add("Reader")->AddComponent<Reader>();
  for (const Card& card : kCards) {
    SCOPED_TRACE(card.name);
    // This hold on clicks names only "Mill"; the card's button must respond all the same.
    ClickHold lesson;
    lesson.Take({"Mill"});
    card.open();
    const double time = GameClock().Time();
    Advance(3);
    // Neither a touch beside the button nor the Return key may dismiss the card or reach the
    // reader behind it.
    engine.Touch(20, 20);
    FeedKey("Return");
    EXPECT_TRUE(FindShown(card.name));
    Tap(std::string(card.name) + "/" + std::string(card.answer));
    // More than 3 seconds have passed, but the game's clock may move by less than 0.7. Once the
    // card has gone, one more second must carry it past that.
    EXPECT_NEAR(GameClock().Time(), time, 0.7);
    EXPECT_TRUE(Goes(card.name));
    Advance(1);
    EXPECT_GT(GameClock().Time(), time + 0.7);
  }
  EXPECT_EQ(reader->touches, 0);
}

TEST_F(TopCardsTest, TheNewestIsOnTopAndTheOthersWait) {
  kAdvert.open();
  Advance(1);
  kNewVersion.open();
  // Long enough for the advert to end if its countdown ran behind the newer card.
  Advance(HouseAdCard::kSeconds);
  EXPECT_TRUE(FindShown(kAdvert.name));
  FeedKey("Escape");
  Advance(1);
  EXPECT_FALSE(FindShown(kNewVersion.name));
  EXPECT_TRUE(FindShown(kAdvert.name));
  // Uncovered, the advert finishes its time and leaves without a tap.
  EXPECT_TRUE(Goes(kAdvert.name));
}

TEST_F(TopCardsTest, TappingAPriceAgainAndAgainBuysNothingUnseen) {
  std::vector<bool> answers;
  Object* card = Scenes().Make("Prefabs/UI/shop/LocalStoreDialog");
  card->Get<LocalStoreDialog>()->Ask({}, [&](bool pays) { answers.push_back(pays); });
  Advance(kFrame);
  const Vec2 price = *PlaceToTouch(*card->Find("ButtonPay"));  // may cover the shop's price
  // The taps span at least 2.5 seconds and none counts, yet one after about 0.55 quiet seconds
  // does: each early tap starts the wait again.
  for (int tap = 0; tap < 10; ++tap) {
    engine.Touch(price.x, price.y, 0.05f);
    Advance(0.25f);
  }
  EXPECT_THAT(answers, testing::IsEmpty());
  Advance(0.3f);
  engine.Touch(price.x, price.y, 0.05f);
  EXPECT_THAT(answers, testing::ElementsAre(true));
}
