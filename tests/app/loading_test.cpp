#include <gtest/gtest.h>

#include <set>

#include "app/events/event_manager.h"
#include "app/loading/loader_splash.h"
#include "engine/ui/canvas.h"
#include "tests/app/game_fixture.h"

using SCENE_ID = UIConsts::SCENE_ID;

TEST_F(GameTest, LoadingCardsFollowTheFirstLevels) {
  const auto cards = Resources().Data<LoadingFonData>("Data/LoadingFonData");
  const struct {
    SCENE_ID origin, destination;
    int level;
    bool finished;
    const char* card;
  } kCases[] = {
      {SCENE_ID::VILLAGE, SCENE_ID::VAZUR3, 3, false, "Loading_19"},
      {SCENE_ID::VAZUR3, SCENE_ID::VILLAGE, 3, true, "Loading_11"},
      {SCENE_ID::STARTSCENE, SCENE_ID::MAINMENU, 1, false, "Loading_53"},
      {SCENE_ID::VAZUR3, SCENE_ID::VILLAGE, 1, false, "Loading_26"},
      {SCENE_ID::VAZUR3, SCENE_ID::VILLAGE, 1, true, ""},
      {SCENE_ID::VAZUR3, SCENE_ID::VILLAGE, 5, true, "any"},
      {SCENE_ID::MAINMENU, SCENE_ID::VILLAGE, 1, false, "any"},
  };
  Random random;
  for (const auto& test : kCases) {
    const LoadingMoment moment{test.origin, test.destination, test.level, test.finished};
    const LoadingFonStruct card = ChooseLoadingCard(*cards, moment, random);
    const std::string chosen = card.LoadingContentName;
    EXPECT_TRUE(chosen == test.card || (test.card == std::string("any") && !card.showOnce))
        << NameOf(test.origin) << " level " << test.level << ": " << chosen;
  }
}

TEST_F(GameTest, TheOtherStoresCardsFollowItsOwnRule) {
  const auto cards = Resources().Data<LoadingFonData>("Data/LoadingFonDataDedeze");
  const struct {
    SCENE_ID origin, destination;
    int level;
    bool won;
    const char* card;
  } kCases[] = {
      {SCENE_ID::VILLAGE, SCENE_ID::VAZUR3, 1, false, "Loading_51"},
      {SCENE_ID::STARTSCENE, SCENE_ID::VAZUR3, 4, true, "Loading_24"},
      {SCENE_ID::STARTSCENE, SCENE_ID::VILLAGE, 2, false, "Loading_38"},
      {SCENE_ID::STARTSCENE, SCENE_ID::VILLAGE, 4, false, "any"},
      {SCENE_ID::VAZUR3, SCENE_ID::VILLAGE, 4, true, "Loading_27"},
      {SCENE_ID::VAZUR3, SCENE_ID::VILLAGE, 4, false, "any"},
      {SCENE_ID::VAZUR3, SCENE_ID::VILLAGE, 1, true, "any"},
      {SCENE_ID::VILLAGE, SCENE_ID::VAZUR3, 5, false, "any"},
  };
  for (const auto& test : kCases) {
    const LoadingMoment moment{test.origin, test.destination, test.level, false, test.won};
    std::set<std::string> chosen;
    Random random;
    for (int i = 0; i < 20; ++i) {
      chosen.insert(ChooseLoadingCardDedeze(*cards, moment, random).LoadingContentName);
    }
    const bool isAny = test.card == std::string("any");
    EXPECT_TRUE(isAny ? chosen.size() > 1 : chosen == std::set<std::string>{test.card})
        << NameOf(test.origin) << " level " << test.level << ": " << *chosen.begin();
  }
}

TEST_F(GameTest, TheOverlayLeavesTimeToReadAndWaitsForTheBoard) {
  Start();
  const Object* screen = Scenes().Find("LoadingImage(Clone)")->Child("Screen");
  EXPECT_FALSE(screen->IsActive());
  GameManager::Flow().TransitToScene(SCENE_ID::VAZUR3);
  Advance(3.4f);
  EXPECT_TRUE(screen->IsActive());
  EXPECT_EQ(Scenes().CurrentScene(), "MainMenu");
  Advance(5);
  EXPECT_EQ(Scenes().CurrentScene(), "GameBoardScene");
  EXPECT_TRUE(screen->IsActive());
  EventManager::OnHideLoaderEvent.Call();
  Advance(0.2f);
  EXPECT_EQ(screen->Child("Card")->Get<CanvasGroup>()->Alpha(), 0) << "the card fades first";
  EXPECT_GT(screen->Get<CanvasGroup>()->Alpha(), 0.7f);
  Advance(0.9f);
  EXPECT_FALSE(screen->IsActive());
  EventManager::OnShowLoaderEvent.Call();
  Advance(0.3f);
  EXPECT_EQ(screen->Child("Card")->Get<CanvasGroup>()->Alpha(), 1);
}

TEST_F(GameTest, APlainOverlayHasNoCardAndHoldsNoSceneBack) {
  Start();
  const Object* overlay = Scenes().Find("LoadingImage(Clone)");
  overlay->Get<LoaderSplash>()->WithoutBar = false;
  GameManager::Flow().TransitToScene(SCENE_ID::VAZUR3);
  Advance(1.5f);
  EXPECT_EQ(Scenes().CurrentScene(), "GameBoardScene");
  EXPECT_FALSE(overlay->Child("Screen")->Find("Picture")->IsActive());
}
