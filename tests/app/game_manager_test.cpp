#include "app/game_manager.h"

#include <gmock/gmock.h>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "engine/ui/pointer.h"
#include "tests/app/game_fixture.h"

using testing::ElementsAre;
using SCENE_ID = UIConsts::SCENE_ID;

TEST_F(GameTest, StartsInTwoHalvesAndEntersTheFirstScene) {
  struct SlowAds : AdsService {
    void Start(std::function<void()> started) override { GameClock().After(1, started); }
  };
  std::vector<std::string> steps;
  AtStart(StartStep::PlayerData, [&] { steps.push_back("player"); });
  AtStart(StartStep::Content, [&] { steps.push_back("content"); });
  TheServices().ads = std::make_unique<SlowAds>();
  StartApp();
  Advance(0.9f);
  EXPECT_FALSE(GameManager::Instance()->IsInitialized());
  Advance(0.2f);
  EXPECT_TRUE(GameManager::Instance()->IsInitialized());
  EXPECT_THAT(steps, ElementsAre("content", "player"));
  EXPECT_EQ(Scenes().CurrentScene(), "StartGameScene");
  Advance(4);
  EXPECT_EQ(Scenes().CurrentScene(), "MainMenu");
}

TEST_F(GameTest, ShownTextsFollowTheLanguage) {
  StartApp();
  Advance(0.1f);
  const Label& welcome = *Scenes().Find("Welcome")->Get<Label>();
  EXPECT_EQ(welcome.Text(), "Welcome to Thornvex!");
  Localer::SetLanguage("German");
  EXPECT_EQ(welcome.Text(), "Willkommen in Thornvex!");
}

TEST_F(GameTest, CountsPlayTimeInWholeSeconds) {
  Start();
  GameManager& manager = *GameManager::Instance();
  const double before = manager.SessionTime();
  manager.Step(2.5f);
  EXPECT_EQ(manager.SessionTime(), before + 1);
  manager.Step(0.1f);
  EXPECT_EQ(manager.SessionTime(), before + 2);
}

TEST_F(GameTest, SavesWhenItLosesTheFocus) {
  struct CountingStore : PlayerStore {
    void Save(std::function<void()>) override { ++saves; }
    int saves = 0;
  };
  auto owned = std::make_unique<CountingStore>();
  CountingStore& store = *owned;
  TheServices().player = std::move(owned);
  Start();
  const std::pair<SCENE_ID, int> kSaves[] = {
      {SCENE_ID::VILLAGE, 1}, {SCENE_ID::VAZUR3, 1}, {SCENE_ID::INTRO_SCENE, 0}};
  for (const auto& [scene, saves] : kSaves) {
    store.saves = 0;
    GameManager::Flow().SetCurrentScene(scene);
    Scenes().FocusChanged(false);
    EXPECT_EQ(store.saves, saves) << NameOf(scene);
  }
}

TEST_F(GameTest, SavesWhenItsWindowIsClosed) {
  struct CountingStore : PlayerStore {
    explicit CountingStore(int& count) : saves(count) {}
    void Save(std::function<void()>) override { ++saves; }
    int& saves;
  };
  int saves = 0;
  TheServices().player = std::make_unique<CountingStore>(saves);
  Start();
  Scenes().Quit();
  EXPECT_EQ(saves, 1);
}

TEST_F(GameTest, TimeStopsWhileANewerVersionIsOffered) {
  Start();
  GameManager::Instance()->CheckGameVersion(Consts::VERSION);
  EXPECT_EQ(GameClock().Scale(), 1);
  GameManager::Flow().TransitToScene(SCENE_ID::VILLAGE);
  Advance(0.4f);
  GameManager::Instance()->CheckGameVersion("99.1");
  EXPECT_EQ(GameClock().Scale(), 0);
  Advance(0.1f);
  Object* later = Scenes().Find("ButtonLater");
  const Object* touched = FindUnderPointer(ObjectToScreen({0, 0}, *later)).object;
  EXPECT_TRUE(touched->IsBelow(later)) << "a paused fade covers it";
  later->Get<Button>()->Click();
  EXPECT_EQ(GameClock().Scale(), 1);
  Advance(0.01f);
  EXPECT_FALSE(Scenes().Find("ButtonLater"));
}

TEST(Version, ComparesNumberByNumber) {
  EXPECT_FALSE(IsOlderVersion("1.2", "1.2.0"));
  EXPECT_FALSE(IsOlderVersion("1.10", "1.9"));
  EXPECT_TRUE(IsOlderVersion("1.4.2", "1.5"));
  EXPECT_FALSE(IsOlderVersion("2.0", "1.9.9"));
  EXPECT_TRUE(IsOlderVersion("1.2", "1.2.1"));
}
