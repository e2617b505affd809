// The store, the shop's window and the sales.
#include <filesystem>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "engine/machine/user_files.h"
#include "shop/sales/sales.h"
#include "shop/shelf/shelf_layout.h"
#include "shop/shelf/shop_origin.h"
#include "shop/store/store_service.h"
#include "shop/store/vostrel_iap_manager.h"
#include "story/tips/tips.h"
#include "tests/services/heard_events.h"
#include "tests/shop/shop_fixture.h"

using namespace testing;
using enum ShopItemType;

namespace {

// A store's records, which outlive the game.
struct Ledger {
  StoreListener* game = nullptr;
  bool paysAtOnce = false;
  std::vector<StorePurchase> asked, unfinished;

  StorePurchase Pay() {
    unfinished.push_back(asked.back());
    game->ProcessPurchase(asked.back());
    return asked.back();
  }
};

struct FakeStore : StoreService {
  explicit FakeStore(Ledger& kept) : ledger(kept) {}

  void Start(const ProductTable& table, StoreListener& listener) override {
    ledger.game = &listener;
    std::vector<QInAppProduct> products;
    for (const StoreProduct& product : table.products) {
      // No font has this currency's sign.
      const char* sign = product.name == "BoxOfGems" ? "\U000F0000" : "E";
      products.push_back({product.id, "", "", "EUR", product.price,
                          fmt::format("{} {}", product.price, sign), true});
    }
    listener.OnInitialized(products);
    for (const auto& purchase : std::vector(ledger.unfinished)) listener.ProcessPurchase(purchase);
  }
  void Fetch(const std::string&, std::function<void(std::optional<QInAppProduct>)>) override {}
  void Buy(const std::string& productId, const std::string& note) override {
    ledger.asked.push_back({std::to_string(ledger.asked.size()), productId, note});
    if (ledger.paysAtOnce) ledger.Pay();
  }
  void Finish(const StorePurchase& purchase) override {
    std::erase_if(ledger.unfinished, [&](const StorePurchase& kept) {
      return kept.transactionId == purchase.transactionId;
    });
  }

  Ledger& ledger;
};

class PurchasesTest : public ShopFixture {
 protected:
  PurchasesTest() { StartStore(); }
  ~PurchasesTest() override { Catalogue().TimedSaleItems.clear(); }

  static VostrelIAPManager& Store() { return *VostrelIAPManager::Instance(); }
  void StartStore() { Store().SetStore(std::make_unique<FakeStore>(ledger)); }
  void Buy(const ShopItemData& offer) {
    Store().OnPurchaseItem([this](bool isBought) { outcomes.push_back(isBought); }, offer);
  }
  static std::string Stored() {
    Settings().Save(SaveTo::Device);
    return Prefs().GetString(Consts::APP_NAME);
  }
  // As if the program had died and left this save on the disk.
  void RestartWith(const std::string& save) {
    Store().SetStore(nullptr);
    ASSERT_TRUE(Settings().LoadSettingsFromString(save));
    StartStore();
    Advance(0.2f);
  }
  static TimedSaleItem& AddSale(ShopItemType type, float cost) {
    const std::int64_t now = UniversalTicks();
    return Catalogue().TimedSaleItems.emplace_back(
        TimedSaleItem{.ShopItemType = type,
                      .MarketItemName = "SalePackage2_2_99",
                      .CostNew = cost,
                      .StartTimestamp = now - kTicksPerDay,
                      .EndTimestamp = now + kTicksPerDay / 2,
                      .Gold = 500});
  }
  void OfferSuperSale() {
    Play(5);
    Level().MoveCount = 0;
    Open(FORM_ID::TIMED_SALE_WINDOW, {{"item", Catalogue().GetItemForSuperSale()}});
  }

  Ledger ledger;
  std::vector<bool> outcomes;
};

}  // namespace

// ---- Each payment is granted exactly once

TEST_F(PurchasesTest, EachNameReachesItsOwnProductAndAnEmptyOneNone) {
  ledger.paysAtOnce = true;
  const ProductTable table = ProductTable::Load();
  ASSERT_THAT(table.products, SizeIs(25));
  ShopItemData offer = OfferOnShelf(BagOfGems);
  offer.ReducedPrice = 1;
  for (const char* name : {"", "x", "OfGems"}) {
    offer.ReducedMarketItem = name;
    Buy(offer);
    EXPECT_THAT(ledger.asked, IsEmpty()) << name;
  }
  for (const StoreProduct& product : table.products) {
    offer.ReducedMarketItem = product.name;
    Buy(offer);
    EXPECT_EQ(ledger.asked.back().productId, product.id);
  }
  EXPECT_EQ(Player().Gem, 25 * 15);
}

TEST_F(PurchasesTest, ALateAnswerGrantsOnceHoweverOftenItComes) {
  const auto& events = HeardEvents(Online().firebase);
  Buy(OfferOnShelf(ApprenticeTreasurePack));
  Buy(OfferOnShelf(BagOfGems));  // refused: the store is busy
  Advance(3);
  EXPECT_THAT(ledger.asked, SizeIs(1));
  EXPECT_EQ(Player().Gem, 0);

  const StorePurchase paid = ledger.Pay();
  EXPECT_THAT(ledger.unfinished, SizeIs(1));  // until the save is written
  Buy(OfferOnShelf(ApprenticeTreasurePack));
  ledger.game->ProcessPurchase(paid);  // an earlier payment, not the answer to the new request
  Advance(0.2f);
  EXPECT_THAT(outcomes, ElementsAre(true));
  EXPECT_THAT(ledger.unfinished, IsEmpty());
  EXPECT_THAT((std::vector{Player().Gem, Owned(ItemType::Wood), Owned(ItemType::refill_powerup),
                           Owned(ItemType::refill_timer)}),
              ElementsAre(30, 1000, 8, 7));
  EXPECT_FALSE(Player().ShowAds);
  EXPECT_THAT(events, ElementsAre("player_bought_inapp", "iap_tx_apprenticetreasurepack"));

  ledger.game->OnPurchaseFailed(PurchaseFailure::DuplicateTransaction);
  EXPECT_THAT(outcomes, ElementsAre(true, false));
  EXPECT_EQ(Player().Gem, 30);
}

TEST_F(PurchasesTest, AKillAtAnyMomentNeitherLosesNorDoublesTheGoods) {
  enum Moment { AfterPayment, AfterGrant, AfterSave };
  const std::string before = Stored();
  for (const Moment moment : {AfterPayment, AfterGrant, AfterSave}) {
    RestartWith(before);
    Buy(OfferOf(AddSale(BoxOfGems, 2.99f)));
    Catalogue().TimedSaleItems.clear();  // the sale is over by the next start
    moment == AfterPayment ? ledger.unfinished.push_back(ledger.asked.back()) : void(ledger.Pay());
    RestartWith(moment == AfterSave ? Prefs().GetString(Consts::APP_NAME) : before);
    RestartWith(Prefs().GetString(Consts::APP_NAME));
    EXPECT_EQ(Player().Gem, 100) << moment;
    EXPECT_EQ(Owned(ItemType::Gold), 500) << moment;
    EXPECT_TRUE(Player().player_bought_inapp) << moment;
    EXPECT_THAT(ledger.unfinished, IsEmpty()) << moment;
    RestartWith(Settings().Stored(Consts::BACKUP_NAME));
    EXPECT_EQ(Player().Gem, 100) << moment;
  }
}

TEST_F(PurchasesTest, AGrantThatCantBeSavedStaysOpenAtTheStore) {
  Buy(OfferOnShelf(BagOfGems));
  Prefs().Open("/dev/null/preferences");
  ledger.Pay();
  Advance(0.3f);
  EXPECT_THAT(ledger.unfinished, SizeIs(1));
  errors.clear();  // the failed save is one
}

TEST_F(PurchasesTest, APaymentWithoutANoteIsGrantedByItsProductOrWaits) {
  const std::string prefix = "com.thornvex.vazur3.revude.revavodiv.";
  ledger.unfinished = {{"a", prefix + "satchelofgems", ""},
                       {"b", prefix + "salepackage9_24_99", ""}};
  RestartWith(Stored());
  EXPECT_EQ(Player().Gem, 50);
  EXPECT_THAT(ledger.unfinished, ElementsAre(Field(&StorePurchase::transactionId, "b")));
}

TEST_F(PurchasesTest, TheGamesOwnStoreAsksAndRemembersAPaymentOverARestart) {
  std::string folder = TempDir() + "storeXXXXXX";
  UserFolder() = mkdtemp(folder.data());
  const auto rename = [this](const char* name) {
    Settings().AddUser(name, false);
    Settings().ChangeUser(name);
    Player().Gem = 0;
    Advance(0.3f);
  };
  const std::string nameless = Stored();
  rename("Ann");
  const std::string before = Stored();
  const auto restart = [&](const std::string& save) {
    Store().SetStore(nullptr);
    Settings().LoadSettingsFromString(save);
    Advance(0.3f);
  };
  restart(before);
  float& price = Catalogue().XMLshopItemsData[BagOfGems].Cost;
  const float usual = std::exchange(price, 1.5f);  // tuned after the store has opened
  EXPECT_EQ(Store().GetLocalPriceByItemName(OfferOnShelf(BagOfGems)), "$1.50");
  Buy(OfferOnShelf(BagOfGems));
  Advance(0.3f);
  EXPECT_EQ(TextOf("LocalStoreDialog/Price"), "$1.50");
  price = usual;
  Tap("LocalStoreDialog/ButtonCancel");
  Buy(OfferOnShelf(BagOfGems));
  FindShown("LocalStoreDialog")->Send("ButtonPayOnClick");
  EXPECT_THAT(outcomes, ElementsAre(false, true));
  restart(nameless);
  EXPECT_EQ(Player().Gem, 0) << "the stand-in player has no store";
  rename("Mira");
  EXPECT_EQ(Player().Gem, 15);
  restart(before);  // the purchase was finished by then
  EXPECT_EQ(Player().Gem, 0);

  std::filesystem::remove_all(folder);
  UserFolder() = "/dev/null";  // where nothing can be written
  Buy(OfferOnShelf(BagOfGems));
  FindShown("LocalStoreDialog")->Send("ButtonPayOnClick");
  EXPECT_THAT(outcomes, ElementsAre(false, true, false));
  EXPECT_EQ(Player().Gem, 0);
  EXPECT_EQ(TextOf("Notice"), Localer::GetText("Save.Impossible"));

  Online().settings.store = false;
  restart(before);
  Advance(9);  // until that notice has gone
  Buy(OfferOnShelf(BagOfGems));
  EXPECT_THAT(outcomes, ElementsAre(false, true, false, false));
  EXPECT_EQ(TextOf("Notice"), Localer::GetText("LocalStore.Closed"));
}

TEST_F(PurchasesTest, ASecondPlayersPurchasesAreNoted) {
  ledger.paysAtOnce = true;
  Buy(OfferOnShelf(CrateOfGems));
  Settings().AddUser("Second", false);
  Settings().ChangeUser("Second");
  const auto& events = HeardEvents(Online().firebase);
  Buy(OfferOnShelf(BagOfGems));
  Buy(OfferOnShelf(BagOfGems));
  EXPECT_TRUE(Player().ShowAds);
  EXPECT_THAT(events, AllOf(Contains("profile_multi_prof_purchases_unique").Times(1),
                            Contains("profile_extra_prof_purchase").Times(2),
                            Contains("player_bought_inapp").Times(1)));
}

// ---- Prices and sales

TEST_F(PurchasesTest, TheStoresPricesAreShownIfTheFontsCanWriteThem) {
  const ShopItemData sale = OfferOf(AddSale(CrateOfGems, 3));
  EXPECT_EQ(Store().GetLocalPriceByItemName(sale), "9.99 E");
  EXPECT_EQ(Store().GetLocalPriceByItemName(sale, true), "2.99 E");
  EXPECT_EQ(Store().GetLocalPriceByItemName(OfferOnShelf(BoxOfGems)), "4.99EUR");
  Store().SetStore(nullptr);
  EXPECT_EQ(Store().GetLocalPriceByItemName(sale), "$9.99");
  EXPECT_EQ(Store().GetLocalPriceByItemName(sale, true), "$3.00");
}

TEST_F(PurchasesTest, NoPriceOrBonusOutlivesItsSale) {
  EnterVillage();
  const TimedSaleItem sale = AddSale(CrateOfGems, 2.99f);
  AddSale(CrateOfGems, 4.99f);  // the village offers the first one
  StartFlashSale();
  Open(FORM_ID::TIMED_SALE_WINDOW, {{"item", sale}});
  EXPECT_EQ(TextOf("DropOff"), "-70%");
  Tap("ButtonBuy");
  ledger.game->OnPurchaseFailed(PurchaseFailure::UserCancelled);
  EXPECT_TRUE(Goes("timed_sale_window"));
  EXPECT_EQ(OfferOnShelf(CrateOfGems).ReducedPrice, 2.99f);
  EXPECT_EQ(OfferOnShelf(BoxOfGems).ReducedMarketItem, "FlashSale");

  Open(FORM_ID::TIMED_SALE_WINDOW, {{"item", sale}});
  MoveCalendar(13);
  EXPECT_TRUE(Goes("timed_sale_window"));
  EXPECT_FALSE(IsReduced(OfferOnShelf(CrateOfGems)));
  EXPECT_EQ(OfferOnShelf(CrateOfGems).Gold, 0);
  EXPECT_FALSE(IsReduced(OfferOnShelf(BoxOfGems)));
}

TEST_F(PurchasesTest, ATunedPriceIsShownBeforeItIsCharged) {
  float& price = Catalogue().XMLshopItemsData[BoxOfGems].Cost;
  Open(FORM_ID::SHOP);
  const float usual = std::exchange(price, 1.98f);
  Tap("BoxOfGems");
  EXPECT_THAT(ledger.asked, IsEmpty());
  Tap("BoxOfGems");
  EXPECT_THAT(ledger.asked, SizeIs(1));

  EnterVillage();
  StartFlashSale();
  Open(FORM_ID::FLASH_SALE_WINDOW);
  EXPECT_EQ(TextOf("DropOff"), "-50%");
  price = usual;
}

TEST_F(PurchasesTest, AFreeSaleIsTakenOnce) {
  AddSale(BagOfGems, 0);
  Open(FORM_ID::SHOP);
  TouchNamed(engine, "BagOfGems");
  Tap("BagOfGems");
  EXPECT_THAT(ledger.asked, IsEmpty());
  Tap("BagOfGems");
  EXPECT_THAT(ledger.asked, SizeIs(1));
  EXPECT_EQ(Player().Gem, 15);
  EnterVillage();
  EXPECT_FALSE(IsOpen(FORM_ID::TIMED_SALE_WINDOW)) << "would offer it again, at its full price";
}

TEST_F(PurchasesTest, TheFlashSaleIsGrantedEvenIfItsWindowIsClosed) {
  EnterVillage();
  StartFlashSale();
  Open(FORM_ID::FLASH_SALE_WINDOW);
  Tap("ButtonBuy");
  EXPECT_TRUE(Goes("flash_sale_window"));
  EXPECT_THAT(ledger.Pay().productId, EndsWith(".flashsale"));
  EXPECT_EQ(Player().Gem, 100);
  EXPECT_GT(FlashSaleTicksLeft(), 0);
}

TEST_F(PurchasesTest, TheSuperSaleGrantsEndlessMoves) {
  OfferSuperSale();
  EXPECT_EQ(TextOf("DropOff"), "-90%");
  EXPECT_EQ(Level().OutOfMovesCount, 1);
  Tap("ButtonBuy");
  EXPECT_THAT(ledger.Pay().productId, EndsWith(".salepackage1_0_99"));
  Advance(1);
  EXPECT_THAT((std::vector{Player().Gem, Owned(ItemType::Gold), Owned(ItemType::refill_powerup),
                           Owned(ItemType::refill_timer), Level().MoveCount}),
              ElementsAre(250, 9000, 15, 10, 9999));
  EXPECT_FALSE(Flow().IsSomeWindow());
  EXPECT_FALSE(Player().TimeStop);
}

TEST_F(PurchasesTest, ASuperSaleThatIsNotBoughtLeadsToTheUsualOffer) {
  OfferSuperSale();
  Tap("ButtonBuy");
  ledger.game->OnPurchaseFailed(PurchaseFailure::PurchasingUnavailable);
  Advance(1);
  EXPECT_TRUE(Flow().IsWindowOpened(FORM_ID::OUT_OF_TIME_WINDOW));

  // So does the shop, for a player who was short of gems there.
  Flow().GetFormFromID(FORM_ID::OUT_OF_TIME_WINDOW)->Send("Hide");
  Open(FORM_ID::SHOP, {{"fromScreen", "outoftime"}});
  Tap("shop/ButtonClose");
  EXPECT_TRUE(Flow().IsWindowOpened(FORM_ID::OUT_OF_TIME_WINDOW));
  EXPECT_TRUE(Player().TimeStop);
}

TEST_F(PurchasesTest, ASuperSalePaidAfterItsWindowClosedStillCounts) {
  OfferSuperSale();
  Tap("ButtonBuy");
  Tap("timed_sale_window/ButtonClose");
  ledger.Pay();
  Advance(1);
  EXPECT_EQ(Level().MoveCount, 9999);
  EXPECT_FALSE(Flow().IsSomeWindow());
  EXPECT_FALSE(Player().TimeStop);
}

TEST_F(PurchasesTest, TheSuperSalesMovesAreGrantedEvenAfterARestart) {
  OfferSuperSale();
  const std::string before = Stored();
  Tap("ButtonBuy");
  ledger.unfinished.push_back(ledger.asked.back());
  RestartWith(before);
  EXPECT_EQ(Player().Gem, 250);
  Player().AlwaysMode = false;
  Player().SavedTimeForLevel = 0;  // it had run out
  EnterLevel(5);
  EXPECT_FALSE(Flow().IsWindowOpened(FORM_ID::MODE_WINDOW));
  EXPECT_EQ(Level().MoveCount, 9999);
  EXPECT_TRUE(Level().SuperSaleInfiniteMoves);
}

// ---- The shop's window

TEST(ShelfLayout, FillsColumnsOfTwoOrOfOnePack) {
  const ShelfLayout shelf({{100, false}, {100, false}, {200, true}, {100, false}});
  EXPECT_THAT(shelf.places,
              ElementsAre((Vec2{58, 112}), (Vec2{58, -114}), (Vec2{216, -2}), (Vec2{374, 112})));
  EXPECT_EQ(shelf.width, 432);
}

TEST(ShopOrigin, LeadsBackToTheWindowThatSentThePlayer) {
  using FORM_ID = UIConsts::FORM_ID;
  const std::tuple<EventData, FORM_ID, const char*> cases[] = {
      {{{"fromScreen", "slotmachine"}}, FORM_ID::SLOT_MACHINE, "fromShop"},
      {{{"fromScreen", "outoftime"}}, FORM_ID::OUT_OF_TIME_WINDOW, "fromShop"},
      {{{"fromScreen", "poweruprefill"}, {"powerup", PowerUpType::Bomb}},
       FORM_ID::POWER_UP_REFILL_WINDOW,
       "shop"},
      {{{"powerup", PowerUpType::Boots}, {"resurrect_patch", true}},
       FORM_ID::POWERUP_BUY,
       "one_boots"}};
  for (const auto& [request, form, flag] : cases) {
    const auto windows = ShopOrigin(request).WindowsToReopen();
    ASSERT_THAT(windows, SizeIs(1)) << flag;
    EXPECT_EQ(windows[0].form, form);
    EXPECT_TRUE(windows[0].request.Get<bool>(flag)) << flag;
  }
  EXPECT_THAT(ShopOrigin().WindowsToReopen(), IsEmpty());
}

TEST_F(PurchasesTest, ATapBuysAndADragDoesNot) {
  Open(FORM_ID::SHOP);
  const Vec2 slot = PlaceToTouch(*FindShown("BoxOfGems")).value();
  engine.Drag(slot.x, slot.y, slot.x + 40, slot.y);
  Advance(1);
  EXPECT_THAT(ledger.asked, IsEmpty());
  Tap("BoxOfGems");
  ledger.Pay();
  WaitFor("ShopReward");
  EXPECT_EQ(TextOf("ShopReward/Amount"), "100");
  Tap("ButtonGetReward");
  EXPECT_TRUE(Flow().IsWindowOpened(FORM_ID::SHOP));
  EXPECT_TRUE(Player().TimeStop);
  Tap("shop/ButtonClose");
  EXPECT_FALSE(Flow().IsSomeWindow());
  EXPECT_FALSE(Player().TimeStop);
}

TEST_F(PurchasesTest, TheDailyWindowTakesOverTheStoppedLevelFromTheShop) {
  Play(5);
  Open(FORM_ID::SHOP);
  Tap("shop/DailyRewardsButton");
  EXPECT_TRUE(Player().TimeStop);
  Tap("ButtonSlot");
  WaitFor("DoubleRewardPopup");
  Tap("DoubleRewardPopup/ButtonClose");
  EXPECT_TRUE(Player().TimeStop);
  EXPECT_TRUE(Goes("DailyRewards7Window"));
  EXPECT_FALSE(Player().TimeStop || Flow().IsSomeWindow() || Flow().CheckIfHasActivePopUp());
}

TEST_F(PurchasesTest, TheLessonGivesABagAndStartsTheFlashSaleEvenAfterAKill) {
  Player().CurrentLevelNumber = 7;
  Player().SavedLevel = -1;
  Player().Tutorials = true;
  const auto open = [this] {
    Scenes().Add("Tutorials")->AddComponent(*ComponentTypes().Find("Tutorials"));
    Open(FORM_ID::SHOP);
    EXPECT_FALSE(PlaceToTouch(*FindShown("BoxOfGems"))) << "the lesson darkens it";
  };
  open();
  const auto touchBeside = [this](const char* tip) {
    EXPECT_TRUE(IsTipShowing(tip));
    Advance(2);  // it has been read
    engine.Touch(20, 1000);
    Advance(1);
  };
  touchBeside("Tutorial_48");
  touchBeside("Tutorial_49");
  Tap("BagOfGems");
  const UserData saved = Player();
  EnterScene(SCENE_ID::MAINMENU);
  Flow().GetFormFromID(FORM_ID::NEW_USER_WINDOW)->Send("Hide");
  Advance(0.5f);
  Player() = saved;
  open();
  touchBeside("Tutorial_50");
  touchBeside("Tutorial_51");
  EXPECT_EQ(Player().Gem, 15);
  EXPECT_FALSE(Player().player_bought_inapp);
  EXPECT_THAT(ledger.asked, IsEmpty());
  EXPECT_EQ(TextOf("BoxOfGems/SaleBadge"), "0.99 E");
  EXPECT_EQ(TextOf("BagOfGems/SaleBadge"), "(not shown)");
  Tap("shop/ButtonClose");
  EXPECT_FALSE(Flow().IsSomeWindow());
}

TEST_F(PurchasesTest, ALessonWhoseTipsCantShowLocksNothing) {
  Player().CurrentLevelNumber = 7;
  Player().SavedLevel = -1;
  Player().Tutorials = true;  // but the menu shows no tips
  Open(FORM_ID::SHOP);
  Tap("shop/ButtonClose");
  EXPECT_FALSE(Flow().IsSomeWindow());
}

TEST_F(PurchasesTest, TheSmallWindowsLetTheGameGoOn) {
  int calls = 0;
  Open(FORM_ID::REMOVE_ADS_WINDOW, {{"callback", [&calls] { ++calls; }}});
  EXPECT_EQ(calls, 0);
  Tap("remove_ads_window/ButtonOk");
  EXPECT_EQ(calls, 1);

  Open(FORM_ID::PURCHASE_FADER);
  EXPECT_FLOAT_EQ(ShownColor(*FindShown("UIFader")).a, 0.9f);
  EventManager::OnHidePurchaseFaderEvent.Call();
  EXPECT_TRUE(Goes("UIFader"));
  EXPECT_FALSE(Flow().IsSomeWindow());
}
