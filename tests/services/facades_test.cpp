// Analytics, adverts and tuned values, in the running game.
#include <filesystem>

#include "app/events/event_manager.h"
#include "data/game_data.h"
#include "data/player_services.h"
#include "data/remote_tuning.h"
#include "engine/machine/user_files.h"
#include "services/ads/ad_loader.h"
#include "services/net/json_values.h"
#include "services/net/log_sink.h"
#include "services/remote_tuner.h"
#include "services/vostrel_ads_manager.h"
#include "services/vostrel_analytics_wrapper.h"
#include "tests/engine/fake_http.h"
#include "tests/game/whole_game.h"
#include "tests/services/fake_ads.h"
#include "tests/services/heard_events.h"

using namespace testing;
using Analytics = VostrelAnalyticsWrapper;
using Tuned = QRemoteTuningVariables;

namespace {

class FacadesTest : public WholeGameTest {
 protected:
  FacadesTest() {
    ListenToLog([this](LogLevel level, std::string_view line) {
      EXPECT_NE(level, LogLevel::Error) << line;
      if (level == LogLevel::Warning) warnings.emplace_back(line);
    });
  }
  ~FacadesTest() override {
    if (!UserFolder().empty()) std::filesystem::remove_all(UserFolder());
    SetHttpClient(nullptr);
  }

  static void KeepFiles() {
    std::string folder = TempDir() + "servicesXXXXXX";
    UserFolder() = mkdtemp(folder.data());
  }
  void Tune(const std::string& json) {
    HandleRemoteUpdate(JsonValues::Parse(json).value(), defaults, Catalogue());
  }
  void Watch(int origin) {
    Ads().ShowRewardedAd([this](bool isGranted) { outcomes.push_back(isGranted); }, origin);
  }
  static VostrelAdsManager& Ads() { return *VostrelAdsManager::Instance(); }

  const GameData defaults = Catalogue();
  std::vector<std::string>& events = HeardEvents(Online().firebase);
  std::vector<std::string>& milestones = HeardEvents(Online().byteBrew);
  std::vector<bool> outcomes;
  std::vector<std::string> warnings;
};

// Answers when the test says so.
struct ManualAds : IAdNetwork {
  void Start(std::function<void()>) override {}
  void SetConsent(bool given) override { hasConsent = given; }
  bool Offers(AdKind) const override { return true; }
  void Load(AdKind, const std::string& asked, std::function<void(bool)> done) override {
    unit = asked;
    loaded = done;
  }
  bool IsReady(AdKind, const std::string&) const override { return true; }
  void Show(AdKind, const std::string&, std::function<void(AdEnd)> done) override { ended = done; }

  static ManualAds& Install() {
    Online().ads = std::make_unique<ManualAds>();
    return static_cast<ManualAds&>(*Online().ads);
  }

  bool hasConsent = false;
  std::string unit;
  std::function<void(bool)> loaded;
  std::function<void(AdEnd)> ended;
};

}  // namespace

// ---- Analytics

TEST_F(FacadesTest, AWonLevelIsReportedInOrderAndNotForACheat) {
  GameManager::Instance()->FirstSession = true;
  const LevelWin win{.level = "6", .resurrections = 2, .attempts = 1, .additionalTimes = 1.7f};
  ThePlayerServices().reportWin(win);
  EXPECT_THAT(events,
              ElementsAre("level_completed_movesmode", "zz_005_090_lvl5_completed",
                          "zz_005_090_lvl5_completed_1st", "level_end level=zz_005 success=True",
                          "level_completed", "level_completed_in_time Level=zz_005",
                          "level_resurrected zz_005=2", "level_total_attempts zz_005=1",
                          "level_total_aditional_times zz_005=1"));
  EXPECT_THAT(milestones, ElementsAre("zz_005_090_lvl5_completed", "zz_005_090_lvl5_completed_1st",
                                      "level_completed_in_time level=zz_005"));
  Analytics::LevelComplete({.level = "11"});
  EXPECT_THAT(milestones, Contains("level_completed_Level 010"));

  events.clear();
  ThePlayerServices().isCheating = [] { return true; };
  Analytics::LevelComplete(win);
  Player().AddAnalyticsEvent("once");
  EXPECT_THAT(events, IsEmpty());
  EXPECT_THAT(Player().AnalyticEvents, Contains("once"));
}

TEST_F(FacadesTest, ReturnDaysAndAdvertsAreCounted) {
  Player().LoginDaysCount = 0;
  Player().LastLoginDateTicksForEvents = LocalTicks() - kTicksPerDay;
  for (int day = 0; day < 4; ++day, MoveCalendar(24)) {
    Analytics::CheckLoginEvents();
    Analytics::CheckLoginEvents();
  }
  for (int advert = 0; advert < 35; ++advert) Analytics::UpdateShowedAds();
  EXPECT_THAT(events, ElementsAre("xx_d1_start_lvl_1", "xx_d2_start_lvl_1", "player_returned_day_3",
                                  "ads_watched_10", "ads_watched_20", "ads_watched_30"));
  EXPECT_EQ(Player().LoginDaysCount, 4);
  EXPECT_EQ(Player().AdsShowed, 30);
}

TEST_F(FacadesTest, TheEventFileStaysSmall) {
  KeepFiles();
  LogSink sink("events.log");
  for (int i = 0; i < 30; ++i) sink.Send("long", {{"text", std::string(50'000, 'x')}});
  sink.Send("last", {{"count", 2}});
  const std::string text = ReadUserFile("events.log").value();
  EXPECT_LE(std::ssize(text), LogSink::kLongestFile);
  EXPECT_THAT(text, EndsWith("\n{\"event\":\"last\",\"count\":2}\n"));
}

// ---- Adverts

TEST_F(FacadesTest, TheCardPaysAfterItsCountdownAndNotWhenItIsClosed) {
  Watch(AdOrigin::FreeGems);
  const double began = GameClock().Time();
  Advance(4.5f);
  EXPECT_THAT(outcomes, IsEmpty());
  EXPECT_EQ(GameClock().Time(), began);
  Advance(1);
  Watch(AdOrigin::FreeGems);
  Advance(1);
  Tap("ButtonCloseAd");
  EXPECT_THAT(outcomes, ElementsAre(true, false));
  EXPECT_THAT(events,
              ElementsAre("rewarded_ad_complete", "rewarded_ad_free_gems", "rewarded_ad_declined"));
  EXPECT_EQ(GameClock().Scale(), 1);
}

TEST_F(FacadesTest, EveryRequestEndsOnceAndWithTheSoundOn) {
  std::vector<bool> silences;
  EventListener listener;
  listener.On(EventManager::OnSetPauseAmbientSoundsEvent,
              [&](const EventData& data) { silences.push_back(data.Get<bool>("state")); });
  ManualAds& network = ManualAds::Install();
  Watch(AdOrigin::ExtraGame);
  Watch(AdOrigin::ExtraGame);
  network.ended(AdEnd::Rewarded);
  network.ended(AdEnd::Rewarded);
  EXPECT_THAT(outcomes, ElementsAre(false, true));
  EXPECT_THAT(events, IsEmpty());

  bool wentOn = false;
  Ads().ShowInterstitial([&] { wentOn = true; });
  EXPECT_TRUE(wentOn);
  network.ended(AdEnd::NotDisplayed);

  const FakeAds none(FakeAds::NeverReady);
  Watch(AdOrigin::Minigame);
  EXPECT_THAT(outcomes, ElementsAre(false, true, false));
  EXPECT_EQ(events.back(), "rewarded_ad_030_unavailable");
  EXPECT_THAT(silences, ElementsAre(true, false, true, false, true, false));

  Ads().OnFailedToShowCallback({"no", "fill", "left"});
  Ads().ShowRewardedAd([](bool) {}, AdOrigin::Minigame, 1);
  Ads().OnUnavailableCallback({"a", "second", "try"});
  EXPECT_THAT(events, Contains(StartsWith("rewarded_ad_030_failedtoshow")));
  EXPECT_THAT(events, Not(Contains(StartsWith("rewarded_ad_030_unavailable2"))));
}

TEST_F(FacadesTest, AWatchedAdvertIsNamedByItsOffer) {
  const FakeAds ads(FakeAds::Rewarded);
  Player().CurrentLevelNumber = 7;
  const std::tuple<int, int, const char*> cases[] = {
      {AdOrigin::OutOfMoves, 0, "rewarded_ad_time_extension_01"},
      {AdOrigin::OutOfMoves, 0, "rewarded_ad_time_extension_01"},
      {AdOrigin::OutOfMoves, 7, "rewarded_ad_time_extension_08"},
      {AdOrigin::OutOfMoves, 8, "rewarded_ad_time_extension_08plus"},
      {AdOrigin::MidLevelGift, 8, "rewarded_ad_midlevel_gift08"},
      {AdOrigin::MidLevelGift, 9, "rewarded_ad_midlevel_gift08plus"}};
  for (const auto& [origin, count, name] : cases) {
    Player().ResurrectionsWithAds = Catalogue().MidLevelAdRewardsCount = count;
    Ads().ShowRewardedAd([](bool) { ++Player().ResurrectionsWithAds; }, origin);
    Advance(0.2f);
    EXPECT_EQ(events.back(), name);
  }
  EXPECT_THAT(events, Contains("xx_1st_outofmoves_lvl_07").Times(1));
  Catalogue().MidLevelAdRewardsCount = 1;
}

TEST_F(FacadesTest, FailedLoadsAreTriedAgainEverMoreSlowly) {
  ManualAds& network = ManualAds::Install();
  Online().settings.memory = 2047;
  AdLoader loader(AdKind::Rewarded);
  loader.Load();
  EXPECT_EQ(network.unit, Online().settings.rewardedUnitSet2);
  const auto waitAfterFailure = [&] {
    std::exchange(network.loaded, nullptr)(false);
    int seconds = 0;
    for (; !network.loaded && seconds < 100; ++seconds) {
      GameClock().BeginFrame(1);
      GameClock().AdvanceTimed();
    }
    return seconds;
  };
  for (const int seconds : {2, 4, 8, 16, 32, 64, 64}) EXPECT_EQ(waitAfterFailure(), seconds);
  network.loaded(true);
  loader.Load();
  EXPECT_EQ(waitAfterFailure(), 2);
}

TEST_F(FacadesTest, ConsentIsPassedOnOnlyWhenItWasGiven) {
  const ManualAds& network = ManualAds::Install();
  Prefs().Remove("GDPRAccepted");
  Scenes().Make("Prefabs/Services/Consent/GDPRCanvas");
  Ads().CheckGDPR();
  Advance(0.5f);
  EXPECT_FALSE(network.hasConsent);
  Tap("GDPRPellomarStyle/ButtonAccept");
  EXPECT_TRUE(network.hasConsent);
  EXPECT_EQ(Prefs().GetInt("GDPRAccepted"), 1);
}

// ---- Tuning

TEST_F(FacadesTest, TunedValuesApplyUntilTheyAreRemoved) {
  Tune(R"({"PowerUp.Wind": {"RefillCost": 3}, "Shop_v2.BagOfGems": "{\"Cost\":1.99}",
           "Shop_v2.ApprenticeTreasurePack": {"RefillPowerUp": 9}, "Resurrect": {"Cost": 10},
           "Upgrade.stove": {"w": 2}, "GemsInTreasureChest": {"MaxAmount": 3},
           "VezuvederResetTime": 9, "SnowEndTime": 637791840000000001, "TimedSalesBonus": true,
           "ChristmasQuestAvailable": true, "SuperSales": "",
           "RedeemCodes1": [{"C": "sun", "A": 5}], "RedeemCodes3": "{\"C\":\"sun\",\"A\":9}"})");
  const GameData& data = Catalogue();
  const PowerUpData wind = data.XMLPowerUpData.Get(PowerUpType::Wind);
  EXPECT_THAT((std::pair{wind.GemsCosts, wind.Capacity}), Pair(3, 100));
  EXPECT_THAT(data.XMLshopItemsData.Get(ShopItemType::BagOfGems),
              AllOf(Field(&ShopItemData::Gem, 15), Field(&ShopItemData::Cost, 1.99f)));
  EXPECT_THAT(data.XMLshopItemsData.Get(ShopItemType::ApprenticeTreasurePack),
              AllOf(Field(&ShopItemData::Wood, 1000), Field(&ShopItemData::RefillPowerup, 9)));
  EXPECT_THAT((std::pair{data.ResurrectCost.Gems, data.ResurrectCost.Moves}), Pair(10, 120));
  EXPECT_THAT(data.UpgradesData.GetUpgrade(UpgradeName::Stove).Price, ElementsAre(10, 2, 10));
  EXPECT_EQ(data.GemsInChest, (Vec2{2, 3}));
  EXPECT_EQ(Tuned::VezuvederResetTime, 9);
  EXPECT_EQ(Tuned::RovivAraziResetTime, 3);
  EXPECT_EQ(Tuned::SnowEndTime, 637791840000000001);
  EXPECT_TRUE(Tuned::TimedSalesBonus);
  EXPECT_FALSE(GameManager::Instance()->ChristmasQuestIsAvailable);  // it is not the season
  EXPECT_THAT(data.SuperSaleItems, SizeIs(3));
  EXPECT_THAT(data.RedeemData, ElementsAre(Field(&RedeemItem::Amount, 5)));
  EXPECT_THAT(warnings, IsEmpty());

  Tune(fmt::format(R"({{"EndChristmasEventDate": {}}})", LocalTicks() + kTicksPerDay));
  EXPECT_TRUE(GameManager::Instance()->ChristmasQuestIsAvailable);
  EXPECT_EQ(data.XMLshopItemsData.Get(ShopItemType::BagOfGems).Cost, 0.99f);
  EXPECT_EQ(Tuned::VezuvederResetTime, 6);
  Tune("{}");
}

TEST_F(FacadesTest, UnusableValuesAreReportedAndChangeNothing) {
  const std::string values = R"({
      "FreezePrice1": -5, "FreezePrice4": "many", "SuperSaleInterval": 1e300, "FreezPrice1": 5,
      "EndChristmasEventDate": 4102444800, "PowerUp.Bomb": {"RefillCost": 1, "Capacity": 0},
      "PowerUp.Nothing": {"Capacity": 1}, "Upgrade.Nothing": {"g": 1}, "Shop_v2.BagOfGem": {},
      "Shop_v2.BagOfGems": {"Cost": -1, "Gem": 99}, "Shop_v2.BoxOfGems": "{\"Gem\":",
      "Shop_v2.CrateOfGems": {"Cost": 1, "gem": 9}, "Shop_v2.TrunkOfGems": {"Cost": "1", "Gem": 9},
      "Shop_v2.VaultOfGems": {"Cost": 1, "Gem": 3e9}, "Resurrect": [1], "SuperSales": "{{", "GemsInTreasureChest": {"MinAmount": 9, "MaxAmount": 1},
      "x": [[[[[[[1]]]]]]]})";
  Online().settings.promoCodes = R"({"C": "sun", "Gems": 5})";
  Tune(values);
  EXPECT_THAT(warnings, Contains(HasSubstr(" promoCodes ")));
  const StringMap texts = JsonValues::Parse(values).value();
  for (const auto& [key, text] : texts) {
    EXPECT_THAT(warnings, Contains(HasSubstr(" " + key + " ")).Times(1));
  }
  const GameData& data = Catalogue();
  EXPECT_EQ(Tuned::FreezePrice1, 25);
  EXPECT_EQ(Tuned::FreezePrice4, 80);
  EXPECT_EQ(Tuned::SuperSaleInterval, 15);
  EXPECT_GT(Tuned::EndChristmasEventDate, 4102444800);
  EXPECT_EQ(data.XMLPowerUpData.Get(PowerUpType::Bomb).GemsCosts, 8);
  for (const auto& [type, item] : defaults.XMLshopItemsData) {
    EXPECT_EQ(data.XMLshopItemsData.Get(type).Cost, item.Cost) << NameOf(type);
    EXPECT_EQ(data.XMLshopItemsData.Get(type).Gem, item.Gem) << NameOf(type);
  }
  EXPECT_EQ(data.ResurrectCost.Gems, 15);
  EXPECT_EQ(data.GemsInChest, (Vec2{2, 10}));
  EXPECT_THAT(data.SuperSaleItems, SizeIs(3));

  Online().settings.promoCodes = "";
  warnings.clear();
  Tune(fmt::format(R"({{"StartChristmasEventDate": {}, "SnowEndTime": {}}})",
                   LocalTicks() - kTicksPerDay, LocalTicks() + kTicksPerDay));
  EXPECT_THAT(warnings, ElementsAre(HasSubstr("ends before it begins")));
  EXPECT_LT(Tuned::SnowEndTime, LocalTicks()) << "no snow without Christmas";
}

TEST_F(FacadesTest, OnlyProductsOfTheStoreGoOnSaleAtTheirPrice) {
  const std::string times = R"(, "StartTimestamp": 0, "EndTimestamp": 700000000000000000)";
  const std::string price = R"(, "CostNew": 2.99)";
  const struct {
    const char *item, *product;
    std::string rest;
    bool isTimed, isSuper;
  } cases[] = {
      {"BoxOfGems", "salePackage2_2_99", price + times, true, true},
      {"BoxOfGems", "BagOfGems", R"(, "CostNew": 1.49)" + times, true, true},
      {"BoxOfGems", "", R"(, "CostNew": 0)" + times, true, false},  // a gift
      {"BoxOfGems", "SalePackage2_2_99", price, false, true},
      {"BoxOfGems", "SalePackage2_2_99", times, false, false},
      {"BoxOfGems", "BoxOfGems", price + times, false, false},
      {"BoxOfGems", "x", price + times, false, false},
      {"SlotToken", "SalePackage2_2_99", price + times, false, false},
  };
  for (const auto& [item, product, rest, isTimed, isSuper] : cases) {
    const std::string sale =
        fmt::format(R"("ShopItemType": "{}", "MarketItemName": "{}"{})", item, product, rest);
    SCOPED_TRACE(sale);
    warnings.clear();
    Tune(fmt::format(R"({{"TimedSales": [{{{0}}}], "Shop_v2.BagOfGems": {{"Cost": 1.49}},
                         "SuperSales": [{{"Id": "TimedSalesLevel010NoSpender", {0}}}]}})",
                     sale));
    EXPECT_THAT(Catalogue().TimedSaleItems, SizeIs(isTimed));
    EXPECT_EQ(Catalogue().SuperSaleItems.size() == 1, isSuper);
    EXPECT_THAT(warnings, SizeIs(!isTimed + !isSuper));
  }
  Tune("{}");
}

TEST_F(FacadesTest, SettingsAreReadAndFaultyOnesReported) {
  KeepFiles();
  WriteUserFile("services.json", R"({"cloudFolder": "~/Sync", "signInFriends": ["Ann"],
                                     "store": "no", "tunningAddress": "x", "memory": null})");
  const ServiceSettings settings = ServiceSettings::Read();
  EXPECT_THAT(settings.signInFriends, ElementsAre("Ann"));
  EXPECT_TRUE(settings.store);
  EXPECT_THAT(warnings, ElementsAre(AllOf(HasSubstr("\"store\""), HasSubstr("\"tunningAddress\""),
                                          HasSubstr("\"memory\""))));
  const std::pair<std::string, std::string> folders[] = {
      {settings.cloudFolder, getenv("HOME") + std::string("/Sync")},
      {"Sync", UserFilePath("Sync")},
      {"", UserFilePath("cloud")},
      {"/tmp/Sync", "/tmp/Sync"}};
  for (const auto& [written, meant] : folders) {
    ServiceSettings chosen;
    chosen.cloudFolder = written;
    Online().Connect(chosen);
    EXPECT_EQ(Online().settings.cloudFolder, meant);
  }

  warnings.clear();
  const std::string file = UserFilePath("services.json");
  std::filesystem::remove(file);
  ServiceSettings::Read();
  EXPECT_THAT(warnings, IsEmpty()) << "the file is optional";
  std::filesystem::create_symlink(file, file);  // there, but it can't be read
  ServiceSettings::Read();
  EXPECT_THAT(warnings, ElementsAre(HasSubstr(file)));
}

TEST_F(FacadesTest, TheLastGoodAnswerOfATuningServerIsKept) {
  KeepFiles();
  FakeHttp& http = FakeHttp::Install();
  WriteUserFile("services.json", R"({"tuningAddress": "https://tuning.example/values"})");
  const std::pair<HttpAnswer, int> starts[] = {{{0, "no network", ""}, 25},
                                               {{200, "", R"({"FreezePrice1": 7})"}, 7},
                                               {{200, "", R"({"FreezePrice1": 8)"}, 7},
                                               {{500, "", "{}"}, 7},
                                               {{200, "", "{}"}, 25}};
  for (const auto& start : starts) {
    http.reply = [&](const FakeHttp::Request&) { return start.first; };
    Online().Connect(ServiceSettings::Read());
    StartRemoteTuning();
    Advance(0.2f);
    EXPECT_EQ(Tuned::FreezePrice1, start.second) << start.first.body;
  }
}
