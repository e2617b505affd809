#include <algorithm>
#include <array>
#include <set>
#include <utility>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "data/remote_tuning.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "services/ads/house_ads.h"
#include "shop/sales/sales.h"
#include "story/dialogs/dialogs_viewer.h"
#include "story/tips/tips.h"
#include "story/tips/tutorials.h"
#include "tests/village/village_fixture.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/canvas_places.h"
#include "village/scene/tribute_wagon.h"
#include "village/scene/village_camera.h"
#include "village/scene/village_navigation.h"
#include "village/scene/village_upgrade_object.h"
#include "village/scene/village_upgrades.h"
#include "village/tributes/tribute_rules.h"
#include "village/upgrades/upgrade_rules.h"
#include "village/village_script.h"

using Look = VillageUpgradeObject::Look;
using WagonState = TributeWagon::WagonState;

namespace {

class VillageScene : public VillageTest {
 protected:
  static Look LookOf(UpgradeName building) {
    return Scenes().FindComponent<VillageUpgrades>()->Building(building)->GetLook();
  }
  static WagonState Wagon() { return Scenes().FindComponent<TributeWagon>()->State(); }
  static void OwnOfEach(float amount) {
    for (auto type : {ResourceType::Gold, ResourceType::Wood, ResourceType::Stone}) {
      Player().Resources[type] = amount;
      Player().AddResourceEvent(type);
    }
  }
  static std::size_t Count(std::string_view name) {
    std::size_t count = 0;
    Scenes().Find("/UICanvas")->Visit([&](Object& each) {
      count += each.Name().starts_with(name);
    });
    return count;
  }
  bool HasLeft() { return Flow().GetCurrentScene() == SCENE_ID::VAZUR3; }
};

TEST_F(VillageScene, ABuildingIsPreviewedBoughtAndRises) {
  SkipLessons();
  Build(4);
  Visit(6);
  Tap("UpgradesPanelTitle");
  Tap("IconHouse1");
  EXPECT_EQ(LookOf(UpgradeName::House1), Look::Highlighted);
  EXPECT_FALSE(FindShown("ButtonBuy"));
  Tap("IconPond");
  EXPECT_EQ(LookOf(UpgradeName::House1), Look::Ruined);
  EXPECT_EQ(LookOf(UpgradeName::Pond), Look::Built);
  EXPECT_TRUE(FindShown("Purchased"));

  Tap("IconHouse1");
  Catalogue().UpgradesData.UpdatePrice("house1", 350, 1, 1);
  OwnOfEach(1000);
  Tap("ButtonBuy");
  EventManager::OnUpgradeUnlockedEvent.Call({{"upgrade", UpgradeName::House1}});  // sent twice
  EXPECT_EQ(Player().GetItemsCount("Gold"), 650);
  EXPECT_EQ(LookOf(UpgradeName::House1), Look::Ruined) << "the sparks are still on their way";
  EXPECT_FALSE(PlaceToPress(FindShown("ButtonPlayNextLevel/ButtonPlayNextLevel")))
      << "only the building is visible";
  EXPECT_LT(Camera::Main()->Size(), VillageCameraSize(TheDevice().ScreenSize()));
  Advance(3.8f);
  EXPECT_EQ(LookOf(UpgradeName::House1), Look::Built);
  EXPECT_TRUE(PlaceToPress(FindShown("ButtonPlayNextLevel/ButtonPlayNextLevel")));
  EXPECT_EQ(Count("NewUpgradeConfirm"), 1u);
  EXPECT_GT(PlaceOnCanvas(*FindShown("Upgrade/House1_0")).y,
            BoundsOnCanvas(*FindShown("NewUpgradeConfirm/Window")).Top());
  Tap("NewUpgradeConfirm");
  EXPECT_FALSE(Flow().CheckIfHasActivePopUp());
  EXPECT_EQ(Camera::Main()->Size(), VillageCameraSize(TheDevice().ScreenSize()));

  Settings().WaitForSaves();
  Settings().LoadLocal();
  EXPECT_TRUE(IsBuilt(UpgradeName::House1));
}

TEST_F(VillageScene, AfterTheStoveOnlyTheWayOutIsTaughtAndATapOnTheTipLeadsThere) {
  SkipLessons();
  for (const char* tip : {"Tutorial_1", "Tutorial_8", "Tutorial_83"}) {
    std::erase(Player().TutorialsShowed, tip);
  }
  Visit(2);
  Advance(4);
  Tap("Tutorial_8/TipBody");
  Tap("ButtonBuy");
  Advance(4);
  Tap("NewUpgradeConfirm");
  Advance(20);
  EXPECT_FALSE(IsTipShowing("Tutorial_83")) << "one thing at a time";
  Tap("Tutorial_1/TipBody");
  Advance(3);
  EXPECT_TRUE(HasLeft());
}

TEST_F(VillageScene, ADaysGiftComesBackUntilItIsClaimed) {
  SkipLessons();
  Player().GenerateNewDailyRewardsTable();
  for (int visit = 0; visit < 2; ++visit) {
    Visit(6);
    EXPECT_TRUE(FindShown("DailyRewards7Window")) << visit;
  }
}

TEST_F(VillageScene, TheStovesLessonComesEvenIfThePlayerTapsTheListFirst) {
  SkipLessons();
  std::erase(Player().TutorialsShowed, "Tutorial_8");
  Player().GenerateNewDailyRewardsTable();
  Visit(2);
  Tap("ButtonSlot");
  AdvanceUntil([] { return PlaceToPress(FindShown("UpgradesPanelTitle")).has_value(); });
  Tap("UpgradesPanelTitle");
  EXPECT_TRUE(AdvanceUntil([] { return IsTipShowing("Tutorial_8"); }, 5));
}

TEST_F(VillageScene, TheListOpensWhereSomethingCanBeBought) {
  SkipLessons();
  for (const UpgradeItem& building : Catalogue().UpgradesData.UpgradeItems) {
    Settings().SetUpgradeProgress(building.Name, building.Type == UpgradeName::Easel ? 0 : 99);
  }
  for (const ResourceType type : {ResourceType::Gold, ResourceType::Wood, ResourceType::Stone}) {
    Player().Resources[type] = 100'000;
  }
  Visit(9);
  Tap("UpgradesPanelTitle");
  Advance(1);
  EXPECT_TRUE(FindShown("UpgradesPanel/IconEasel/Hint")) << "it glows where it can be seen";
}

TEST_F(VillageScene, NoPreviewIsHiddenByTheListOrItsCardAndNoCardHidesTheStock) {
  SkipLessons();
  for (const UpgradeItem& building : Catalogue().UpgradesData.UpgradeItems) {
    Settings().SetUpgradeProgress(building.Name, building.Type == UpgradeName::Stove ? 99 : 0);
  }
  Visit(6);
  Tap("UpgradesPanelTitle");
  const auto areaOf = [](const char* name) { return BoundsOnCanvas(*FindShown(name)); };
  for (const int width : {1920, 1440}) {
    engine.Resize(width, 1080);
    for (const UpgradeItem& building : Catalogue().UpgradesData.UpgradeItems) {
      if (IsBuilt(building.Type)) continue;
      EventManager::OnShowUpgradePopUpEvent.Call({{"upgrade", building.Type}});
      Advance(0.6f);
      const Rect card = areaOf("UpgradePopUp");
      const auto isSeen = [&](const SpriteRenderer* picture) {
        const Vec2 middle = BoundsOnCanvas(picture->GetObject()).Center();
        return !card.Contains(middle) && !areaOf("UpgradesPanel").Contains(middle) &&
               !areaOf("UpgradesPanelTitle").Contains(middle);
      };
      const auto pictures =
          Scenes().FindComponent<VillageUpgrades>()->Building(building.Type)->BuiltPictures();
      EXPECT_GE(2 * std::ranges::count_if(pictures, isSeen), std::ssize(pictures))
          << building.Name << " at " << width;
      EXPECT_FALSE(card.Overlaps(areaOf("UICanvas/Resources"))) << building.Name << " at " << width;
    }
  }
  Tap("UpgradesPanelTitle");
  Advance(1);
  EXPECT_EQ(Camera::Main()->GetObject().Position().y, 0);
}

TEST_F(VillageScene, TheFirstTributeIsForcedAndItsBuildingComesWithTheWagon) {
  SkipLessons();
  Player().AddItem(ItemType::CronicleRune1, 6);
  Visit(4);
  EXPECT_EQ(Wagon(), WagonState::WithItems);
  ShowTip("Tutorial_21");  // this one is only to be read
  Advance(3);
  for (int taps = 0; taps < 2; ++taps) Tap("ButtonPlayNextLevel/ButtonPlayNextLevel");
  EXPECT_TRUE(IsTipShowing("Tutorial_59"));
  EXPECT_TRUE(WasTipSeen("Tutorial_21")) << "or it would return on every visit";
  Tap("TributeButton");
  EXPECT_THAT(FindShown("RequiredItemsContainer")->GetInChildren<Label>()->Text(),
              testing::EndsWith(" (4/4)"));
  EXPECT_TRUE(IsTipShowing("Tutorial_23"));
  for (const char* button : {"ButtonPlayNextLevel/ButtonPlayNextLevel", "TributeButton"}) {
    EXPECT_FALSE(PlaceToTouch(*FindShown(button))) << button;
  }
  Tap("SendButton");
  EventManager::OnUpdateTribute.Call();  // as if a quest were handed in
  EXPECT_EQ(Wagon(), WagonState::Drive);
  EXPECT_FALSE(FindShown("TributeButton"));

  Visit(4);
  EXPECT_EQ(Wagon(), WagonState::Invisible);
  Visit(5);
  EXPECT_EQ(Wagon(), WagonState::NoItems);
  EXPECT_TRUE(PlaceToPress(FindShown("IconHouse1"))) << "the panel has opened at its end";
  for (const bool isOpen : {true, false}) {
    Tap("TributeButton");
    EXPECT_EQ(FindShown("TributePopUp") != nullptr, isOpen);
  }
}

TEST_F(VillageScene, AFinishedQuestIsHandedInBeforeASaleOpensAndATipDemandsItsButton) {
  SkipLessons();
  const std::string fish = "QUESTS.TitleText_3";
  const std::string dialogue = Catalogue().QuestsData.GetGuest(fish).DialogName;
  for (const char* part : {"", "-After"}) Player().SetDialogShowed(dialogue + part);
  Player().CurrentQuests = {fish};
  Player().AddItem(ItemType::fish, 2);
  Player().RemoveTutorialFromShowed("Tutorial_91");
  Player().SetTutorialShowed("Tutorial_16");  // of the first quest
  Player().FlashSaleEndTime = LocalTicks() + 3000 * kTicksPerSecond;
  Visit(QRemoteTuningVariables::VillageMinigamesLevel + 1);
  Advance(3);
  EXPECT_FALSE(IsOpen(FORM_ID::FLASH_SALE_WINDOW));
  Tap("CompleteButton");
  EXPECT_TRUE(AdvanceUntil([] { return IsOpen(FORM_ID::FLASH_SALE_WINDOW); }));
  Advance(1);
  Tap("flash_sale_window/ButtonClose");
  EXPECT_TRUE(AdvanceUntil([] { return IsTipShowing("Tutorial_91"); }));
  EXPECT_THAT(Player().CompletedQuests, testing::Contains(fish));
}

TEST_F(VillageScene, ABrokenWheelKeepsTheTributeAndFreesTheScreen) {
  SkipLessons();
  Player().AddItem(ItemType::CronicleRune1, 4);
  Visit(4);
  Player().CurrentQuests = {"QUESTS.TitleText_9"};
  Tap("TributeButton");
  Tap("SendButton");
  EXPECT_TRUE(FindShown("WheelBrokenPopup"));
  EXPECT_EQ(Player().GetItemsCount("ChronicleRune"), 4);
  Advance(5);
  Tap("ButtonPlayNextLevel/ButtonPlayNextLevel");
  EXPECT_TRUE(AdvanceUntil([&] { return HasLeft(); }, 2)) << "is still asked to send it";
}

TEST_F(VillageScene, AVisitTeachesOneThingAndNewsOfTheDayOnlyWhenNothingElseIsDue) {
  SkipLessons();
  StartTributeTrack();
  CollectDueTribute();
  Player().TributeAchivedlevel = 1;
  const struct {
    int levelsWon;
    std::vector<std::string> isNew;
    double hoursSince;
    std::vector<std::string> taught;
  } visits[] = {{3, {"Tutorial_14", "Tutorial_83"}, 25, {"Tutorial_14"}},
                {4, {"Tutorial_83", "Tutorial_15"}, 25, {"Tutorial_83"}},
                {5, {"Tutorial_15"}, 25, {"Tutorial_15"}},
                {6, {"Tutorial_47", "Tutorial_51"}, 0.1, {"Tutorial_47"}},
                {7, {"Tutorial_47", "Tutorial_51"}, 25, {"Tutorial_47"}},
                {7, {}, 25, {"Tutorial_64"}},
                {7, {}, 13, {}}};
  const std::vector<std::string> known = Player().TutorialsShowed;
  for (const auto& each : visits) {
    Player().TutorialsShowed = known;
    for (const std::string& tip : each.isNew) std::erase(Player().TutorialsShowed, tip);
    std::erase(Player().TutorialsShowed, "Tutorial_64");
    Player().CurrentDailyQuest.ValidToTicks = LocalTicks() + kTicksPerDay;
    Player().ShowTextMarkNEW = false;
    MoveCalendar(each.hoursSince);
    Player().RefreshDailyRewardsTable();
    Player().DailyRewardWindowShowed = true;
    Visit(each.levelsWon + 1);
    Advance(2);
    EXPECT_EQ(Tutorials::Instance()->CurrentTutorials.Ids(), each.taught) << each.levelsWon;
  }
}

TEST_F(VillageScene, PlayWorksEvenWithTheListOpenAndTheLessonWaitsForTheNextVisit) {
  SkipLessons();
  std::erase(Player().TutorialsShowed, "Tutorial_83");
  Build(4);
  Settings().SetUpgradeProgress("House1", -1);
  Player().TributeAchivedlevel = 4;
  Visit(5);
  Advance(1);
  ASSERT_TRUE(PlaceToPress(FindShown("IconHouse1"))) << "the panel has opened with the news";
  const auto play = PlaceToTouch(*FindShown("ButtonPlayNextLevel/ButtonPlayNextLevel"));
  engine.Touch(play->x, play->y, 0.4f);
  EXPECT_TRUE(AdvanceUntil([&] { return HasLeft(); }, 2));
  Visit(5);
  EXPECT_TRUE(AdvanceUntil([] { return IsTipShowing("Tutorial_83"); }, 2));
}

TEST_F(VillageScene, LeavingTheShopWithItsGiftBringsTheFirstSaleOnceOnTheNextVisit) {
  SkipLessons();
  std::erase(Player().TutorialsShowed, "Tutorial_51");
  Player().SetTimedSaleShowed(std::string(kTutorialBag));
  for (const bool isNew : {true, false}) {
    Visit(7);
    EXPECT_EQ(AdvanceUntil([] { return IsOpen(FORM_ID::FLASH_SALE_WINDOW); }, 5), isNew);
    EXPECT_EQ(FlashSaleTicksLeft() > 0, isNew);
    EXPECT_FALSE(IsShopLessonDue()) << "it would start another sale";
    MoveCalendar(13);
  }
}

TEST_F(VillageScene, ASaleWaitsWhileThePlayerIsRemindedOfTheTribute) {
  SkipLessons();
  Build(4);
  Settings().SetUpgradeProgress("House1", -1);
  Player().TributeAchivedlevel = 4;
  CollectDueTribute();
  Player().FlashSaleEndTime = LocalTicks() + 3000 * kTicksPerSecond;
  Visit(5);
  Advance(1);
  for (const bool isReminded : {false, true}) {
    Tap("ButtonPlayNextLevel/ButtonPlayNextLevel");
    Advance(4);
    EXPECT_FALSE(IsOpen(FORM_ID::FLASH_SALE_WINDOW));
    EXPECT_EQ(HasLeft(), isReminded);
  }
}

TEST_F(VillageScene, TheStoryGoesOnWhereItWasLeftAndTheWagonIsBackOnlyOnceItHasLeft) {
  SkipLessons();
  for (const char* unheard : {"StoryDialogue-3", "Side-quest-1", "StoryDialogue-4"}) {
    std::erase(Player().ShowedDialogs, unheard);
  }
  const auto hears = [&](const char* dialogue) {
    return AdvanceUntil(
        [&] {
          Press(engine, FindShown("SkipButton"));
          return Player().IsDialogShowed(dialogue);
        },
        6);
  };
  Visit(7);
  EXPECT_TRUE(hears("StoryDialogue-3"));
  Visit(8);
  EXPECT_FALSE(hears("Side-quest-1") || hears("StoryDialogue-4"));
  Player().TributeAchivedlevel = 8;
  Visit(9);
  EXPECT_TRUE(hears("Side-quest-1") && hears("StoryDialogue-4"));
}

TEST_F(VillageScene, AMadeUpTributesGemsAreHandedOver) {
  SkipLessons();
  Build(29);
  Player().TributesCount = 31;
  Player().RandomTributeGemsReward = 7;
  const int gems = Player().Gem;
  Visit(20);
  EXPECT_EQ(FindShown("GemsAmount")->Get<Label>()->Text(), "7");
  Tap("ClaimGemsButton");
  Advance(2);
  EXPECT_FALSE(FindShown("TributeGemsRewardWindow"));
  EXPECT_EQ(Player().Gem, gems + 7);
}

TEST_F(VillageScene, TheMillAsksBeforeItConverts) {
  SkipLessons();
  OwnOfEach(800);
  const int gems = Player().Gem;
  Visit(6);
  Tap("WindMillButton");
  EXPECT_FALSE(PlaceToPress(FindShown("ConvertButton")));
  FindShown("GoldSlider/Slider")->Get<Slider>()->SetValue(1);
  FindShown("WoodSlider/Slider")->Get<Slider>()->SetValue(0.5f);
  Tap("StoneSlider/IncreaseButton");
  Tap("ConvertButton");
  Tap("ButtonNo");
  EXPECT_EQ(Player().Gem, gems);
  Tap("ConvertButton");
  Tap("ButtonYes");
  EXPECT_EQ(Player().Gem, gems + 1);
  EXPECT_EQ(Player().GetItemsCount("Gold"), 201);
  EXPECT_EQ(Player().GetItemsCount("Stone"), 799);
  EXPECT_TRUE(FindShown("ConversionReached"));
  EXPECT_FALSE(FindShown("WindMillButton/SunBurst"));

  MoveCalendar(25);
  Advance(1);
  EXPECT_TRUE(FindShown("WindMillButton/SunBurst"));
  EXPECT_EQ(TextOf("DayText"), "Day 2") << "in the window that is still open";
  EXPECT_FALSE(FindShown("ConversionReached"));
}

// The player left the game in the middle of the lesson.
TEST_F(VillageScene, TheMillsLessonGoesOnAndConvertsNothingButItsGift) {
  SkipLessons();
  std::erase(Player().TutorialsShowed, "Tutorial_86");
  OwnOfEach(500);
  const int gems = Player().Gem;
  Visit(6);
  Tap("WindMillButton");
  EXPECT_TRUE(IsTipShowing("Tutorial_86"));
  for (Slider* slider : Scenes().FindComponents<Slider>()) slider->SetValue(1);
  Tap("ConvertButton");
  Tap("ButtonNo");
  Tap("ConvertButton");
  Tap("ButtonYes");
  EXPECT_EQ(Player().Gem, gems + 1);
  Visit(6);
  Tap("WindMillButton");
  for (const char* resource : {"Gold", "Wood", "Stone"}) {
    EXPECT_EQ(Player().GetItemsCount(resource), 500) << resource;
  }
}

TEST_F(VillageScene, TheMinigamesMenuOpensWithTheVillagesPuzzlesAndLeadsBack) {
  SkipLessons();
  Visit(QRemoteTuningVariables::VillageMinigamesLevel);
  EXPECT_FALSE(FindShown("ButtonMinigames"));
  Visit(QRemoteTuningVariables::VillageMinigamesLevel + 1);
  EXPECT_EQ(FindShown("ButtonPlayNextLevel/ButtonPlayNextLevel/Label")->Get<Label>()->Text(),
            "Play");
  Tap("ButtonMinigames");
  Advance(5);
  Tap("minigames_menu/ButtonExit");
  Advance(5);
  EXPECT_TRUE(PlaceToPress(FindShown("ButtonMinigames")));
}

TEST_F(VillageScene, NoticesTakeTurns) {
  SkipLessons();
  Visit(6);
  for (int i = 0; i < 2; ++i)
    EventManager::OnBigTextConfirmEvent.Call({{"message", "UI.NewQuest"}});
  Advance(0.9f);
  EXPECT_EQ(Count("BigTextConfirm"), 1u);
  Advance(0.3f);
  EXPECT_EQ(Count("BigTextConfirm"), 2u);
  Advance(2);
  EXPECT_EQ(Count("BigTextConfirm"), 0u);
}

TEST_F(VillageScene, OutroAndFarewellFollowTheLastBuildingEvenIfThePlayerLeftEarly) {
  SkipLessons();
  Build(29);
  OwnOfEach(99000);
  for (const Quest& quest : Catalogue().QuestsData.GetQuestsByType(QuestType::Fixed)) {
    Player().CompletedQuests.push_back(quest.Name);
  }
  Player().CurrentQuests = {Player().CompletedQuests.back()};
  Player().CompletedQuests.pop_back();
  Player().SetDialogShowed("Side-quest-28");
  Player().SetTutorialShowed("FinalMessage");
  Visit(20);
  EXPECT_FALSE(Scenes().Find("OutroScene") || FindShown("Chronicle"));
  EventManager::OnUpgradeUnlockedEvent.Call(
      {{"upgrade", Catalogue().TributesData.TributeItems.back().Name}});
  EXPECT_TRUE(AdvanceUntil(
      [&] {
        Press(engine, FindShown("ButtonPlayNextLevel/ButtonPlayNextLevel"));
        Press(engine, FindShown("QuestCard(Clone)/Tab"));
        return Scenes().Find("OutroScene");
      },
      8));
  EXPECT_FALSE(Scenes().FindComponent<DialogsViewer>()->IsShowing()) << "the thanks come too early";
  Advance(1);
  EXPECT_TRUE(FindShown("Chronicle")) << "the outro's stone is there when it closes";
  EXPECT_FALSE(FindShown("NewUpgradeConfirm")) << "would still be open after the outro";

  std::erase(Player().ShowedDialogs, "Side-quest-28");
  Visit(20);
  EXPECT_TRUE(Scenes().Find("OutroScene"));
  EXPECT_FALSE(FindShown("CompleteButton"));
  EXPECT_TRUE(AdvanceUntil(
      [&] {
        Press(engine, FindShown("OutroScene/Backdrop"));
        PressFirst(engine,
                   std::array<std::string_view, 3>{"SkipButton", "CompleteButton", "ButtonYes"});
        return Player().CurrentQuests.empty();
      },
      90));
  EXPECT_FALSE(FindShown("LastQuest"));
  Visit(20);
  EXPECT_TRUE(AdvanceUntil([] { return FindShown("LastQuest"); }, 9));
  EXPECT_EQ(TextOf("LastQuest/MessageText"), Localer::GetText("AfterOutroMessage"));
  EventManager::OnQuestCompletedEvent.Call();
  Advance(2);
  EXPECT_EQ(Count("LastQuest("), 1u);
  Press(engine, FindShown("LastQuest/Background"));
  Advance(2);
  EXPECT_FALSE(FindShown("LastQuest"));
  EXPECT_TRUE(Player().IsDialogShowed("Side-quest-28-After"));
  EXPECT_FALSE(Player().IsDialogShowed("Side-quest-28")) << "asks for what is already built";
}

TEST_F(VillageScene, TheGoldenArrowShowsWhatIsDueNext) {
  SkipLessons();
  Player().SlotTokens = 0;
  Player().NextFreeSpinTimeTicks = LocalTicks() + kTicksPerDay;
  Build(4);
  Visit(6);
  const auto isAt = [](const char* button) {
    const Object* arrow = FindShown("arrow_Tutor19");
    return arrow && Distance(PlaceOnCanvas(*arrow), PlaceOnCanvas(*FindShown(button))) < 150;
  };
  const auto isAtWayOut = [&] { return isAt("ButtonPlayNextLevel/ButtonPlayNextLevel"); };
  EXPECT_TRUE(AdvanceUntil(isAtWayOut, 5));
  Catalogue().UpgradesData.UpdatePrice("house1", 1, 1, 1);
  OwnOfEach(1000);
  Advance(1.5f);
  EXPECT_TRUE(isAt("UpgradesPanelTitle"));
  for (int i = 0; i < 30; ++i) {  // at each moment between two looks
    engine.Resize(i % 2 == 0 ? 960 : 1920, 1080);
    Advance(1.5f + 1 / 60.0f);
    EXPECT_TRUE(isAt("UpgradesPanelTitle")) << i;
  }
  Tap("WindMillButton");
  OwnOfEach(0);
  Advance(1);
  EXPECT_FALSE(FindShown("arrow_Tutor19")) << "it waits until the mill has closed";
  FeedKey("Escape");
  EXPECT_TRUE(AdvanceUntil(isAtWayOut, 5));
  Tap("TipBodyUI/CloseButton");
  Advance(2);
  engine.Resize(960, 1080);
  Advance(2);
  EXPECT_FALSE(FindShown("arrow_Tutor19")) << "it closes with its hint, for good";
}

TEST_F(VillageScene, EveryBuildingHasItsPicturesAndEveryCheckPointItsWay) {
  SkipLessons();
  Visit(6);
  const auto& camera = *Scenes().FindComponent<VillageCameraScaller>();
  const Rect whole = Camera::Main()->View();
  const Rect west = FindShown("Land/West")->Get<SpriteRenderer>()->Bounds();
  const Rect east = FindShown("Land/East")->Get<SpriteRenderer>()->Bounds();
  const Rect valley{west.x, west.y, east.Right() - west.x, west.h};
  for (const UpgradeItem& item : Catalogue().UpgradesData.UpgradeItems) {
    const auto* building = Scenes().FindComponent<VillageUpgrades>()->Building(item.Type);
    ASSERT_TRUE(building) << item.Name;
    for (const char* group : {"Default", "Upgrade", "Particles"}) {
      EXPECT_GT(building->GetObject().Child(group)->ChildCount(), 0u) << item.Name << " " << group;
    }
    // Its close-up shows all of it, and nothing beyond the valley.
    const auto shot = camera.CloseUpOf(building->Extent());
    const Vec2 middle = whole.Center() + shot.place, seen = whole.Size() / (2 * shot.zoom);
    const Rect view{middle.x - seen.x, middle.y - seen.y, 2 * seen.x, 2 * seen.y};
    EXPECT_TRUE(valley.Contains({view.x, view.y}) && valley.Contains({view.Right(), view.Top()}))
        << item.Name;
    for (const auto& part : building->GetObject().Child("Particles")->Children()) {
      EXPECT_TRUE(view.Contains(part->WorldPosition())) << item.Name;
    }
  }
  const auto& navigation = *Scenes().FindComponent<VillageNavigation>();
  for (const auto* point : Scenes().FindComponents<NavigationCheckPoint>()) {
    const std::vector<Vec2> walk = navigation.Walk({}, point->GetObject().Position());
    EXPECT_TRUE(!walk.empty() && walk.back() == point->GetObject().Position()) << point->Name();
  }
}

TEST_F(VillageScene, WalkersRoamBeforeAndBehindThingsUntilTheyAreHidden) {
  SkipLessons();
  Visit(6);
  const Object& walker = *Scenes().Find("pers_d");
  const SpriteRenderer& picture = *walker.Child("Sprite")->Get<SpriteRenderer>();
  std::set<int> orders;
  EXPECT_TRUE(AdvanceUntil(
      [&] {
        orders.insert(picture.SortingOrder());
        return orders.size() >= 3;
      },
      120));

  EventManager::OnPersSetActiveEvent.Call({{"persName", "PERS_D"}, {"state", false}});
  const Vec2 place = walker.Position();
  Advance(6);
  EXPECT_EQ(walker.Position(), place);
  EXPECT_EQ(picture.Tint().a, 0);
}

TEST_F(VillageScene, NoTipIsLostBehindADialogueOrTheLoadingCard) {
  SkipLessons();
  Visit(9);
  Scenes().FindComponent<DialogsViewer>()->ShowDialog("StoryDialogue-2");
  ShowTip("Tutorial_16");
  Advance(9);
  EXPECT_EQ(AlphaOfGroups(FindShown("Tutorial_16/TipBody")), 0);
  Tap("SkipButton");
  Advance(3);
  EXPECT_EQ(AlphaOfGroups(FindShown("Tutorial_16/TipBody")), 1);

  Player().RemoveTutorialFromShowed("Tutorial_83");
  Tap("ButtonPlayNextLevel/ButtonPlayNextLevel");
  CloseTip("Tutorial_16");
  ShowTip("Tutorial_83");
  EXPECT_FALSE(Player().IsTutorialShowed("Tutorial_83"));
}

TEST_F(VillageScene, DialoguesAskedForAtOnceAllPlayAndBringTheirCards) {
  SkipLessons();
  Player().CurrentQuests = {"QUESTS.TitleText_2", "QUESTS.TitleText_3"};
  Visit(9);
  EXPECT_TRUE(AdvanceUntil([&] {
    Press(engine, FindShown("SkipButton"));
    return FindShown("QuestsPanel")->ChildCount() == 2;
  }));
}

TEST_F(VillageScene, ADialogueWaitsUntilAWindowIsClosed) {
  SkipLessons();
  Visit(9);
  OpenWindow(FORM_ID::OPTIONS_WINDOW);
  Scenes().FindComponent<VillageScript>()->ShowDialog("Side-quest-3");
  Advance(2);
  EXPECT_FALSE(FindShown("SkipButton"));
  Tap("options_window/ButtonClose");
  EXPECT_TRUE(AdvanceUntil([] { return FindShown("SkipButton"); }));
}

TEST_F(VillageScene, OffersNoAdvertBeforeTheFourthLevelIsWon) {
  const HouseAds ads(true, true);
  Visit(6);
  EXPECT_TRUE(ads.IsReady(AdKind::Rewarded, ""));
  Player().CurrentLevelNumber = 4;
  EXPECT_FALSE(ads.IsReady(AdKind::Rewarded, ""));
}

TEST_F(VillageScene, ChristmasBringsItsTreeItsGiftAndItsQuest) {
  SkipLessons();
  const std::int64_t start = QRemoteTuningVariables::StartChristmasEventDate;
  TheWallClock().local = [start] { return start + kTicksPerDay; };
  Player().GiveRewardForTheUpdate = true;
  Player().CompletedQuests = {"QUESTS.TitleText_1", "CHRISTMASQUESTS.TitleText_1"};
  Player().ChristmasUpdateWasActivated = true;  // last year
  Player().SetTutorialShowed("Outro");
  Visit(9);
  GameManager::Instance()->ChristmasQuestIsAvailable = true;
  Visit(9);
  EXPECT_TRUE(FindShown("ChristmasTree") && FindShown("Snowfall"));
  EXPECT_FALSE(FindShown("Default_Trees2_center"));
  for (const char* picture : {"Land/West", "Mill", "Default/House1_0", "Chronicle"}) {
    const std::string path = FindShown(picture)->Get<SpriteRenderer>()->GetSprite()->path;
    EXPECT_TRUE(path.starts_with("art/winter/")) << path;
  }
  EXPECT_TRUE(AdvanceUntil([&] {
    Press(engine, FindShown("ChristmasWelcomeWindow/ButtonOk"));
    return Player().ChristmasUpdateWasActivated;
  }));
  EXPECT_THAT(Player().CurrentQuests, testing::Contains("CHRISTMASQUESTS.TitleText_1"));
  Advance(2);
  EXPECT_FALSE(FindShown("ChristmasWelcomeWindow")) << "nobody has told of the quest yet";
  ASSERT_TRUE(FindShown("SkipButton"));
  Visit(9);  // for a player who left during the dialogue
  EXPECT_TRUE(AdvanceUntil([] { return FindShown("SkipButton"); }));
  Tap("SkipButton");
  EXPECT_TRUE(AdvanceUntil([] { return FindShown("ChristmasWelcomeWindow"); }, 2));
}

TEST_F(VillageScene, AVisitGoesOnIfAnotherQuestComesBeforeTheSeasons) {
  SkipLessons();
  Player().SetTutorialShowed("Outro");
  Visit(9);
  Player().GiveRewardForTheUpdate = Player().WinLevel = true;
  GameManager::Instance()->ChristmasQuestIsAvailable = true;
  Visit(9);
  EXPECT_TRUE(AdvanceUntil([&] {
    Press(engine, FindShown("ChristmasWelcomeWindow/ButtonOk"));
    return !Player().WinLevel;
  }));
}

TEST_F(VillageScene, TheStoryWaitsUntilTheNoticeOfASeasonsLastDayIsRead) {
  SkipLessons();
  const std::int64_t end = QRemoteTuningVariables::EndChristmasEventDate;
  TheWallClock().local = [end] { return end - kTicksPerDay / 2; };
  Visit(7);
  GameManager::Instance()->ChristmasQuestIsAvailable = true;
  Player().CurrentQuests = {"CHRISTMASQUESTS.TitleText_1"};
  Player().SetDialogShowed("Christmas-quest");
  std::erase(Player().ShowedDialogs, "StoryDialogue-4");
  Visit(7);
  Advance(5);
  EXPECT_FALSE(FindShown("SkipButton"));
  Tap("ChristmasWelcomeWindow/ButtonOk");
  EXPECT_TRUE(AdvanceUntil([] { return FindShown("SkipButton"); }, 2));
}

// ---- Nobody is ever locked in

// A player who does what the tips ask, closes everything else, and wants to play on.
class NeverStuck : public VillageScene, public testing::WithParamInterface<bool> {
 protected:
  // Everything that the course of a visit depends on.
  static std::string Situation() {
    const UserData& player = Player();
    std::vector<std::string> seen = player.TutorialsShowed;
    std::erase(seen, "Tutorial_59");
    return fmt::format("{} {} {} {} {} {}", seen.size(), player.ShowedDialogs.size(),
                       player.WinLevel, player.TributesCount, player.CurrentQuests.size(),
                       Settings().GetUpgradeProgressCount());
  }

  void Act() {
    if (IsTipShowing("Tutorial_86")) {
      for (Slider* slider : Scenes().FindComponents<Slider>()) slider->SetValue(1);
    }
    const std::pair<std::string_view, std::string_view> kAskedFor[] = {
        {"Tutorial_14", "TributeButton"},  {"Tutorial_15", "TributeButton"},
        {"Tutorial_47", "AddButton"},      {"Tutorial_49", "BagOfGems"},
        {"Tutorial_83", "WindMillButton"}, {"Tutorial_84", "ShowTableButton"},
        {"Tutorial_91", "MinigameButton"}, {"Tutorial_92", "VezuvederMinigameButton"}};
    for (const auto& [tip, button] : kAskedFor) {
      if (IsTipShowing(tip) && PressNamed(engine, button)) return;
    }
    constexpr std::string_view kOnward[] = {"SkipButton",       "ButtonYes",
                                            "ButtonGetReward",  "ButtonSlot",
                                            "DailyQuestReward", "ConvertButton",
                                            "SendButton",       "UpgradePopUp/ButtonBuy",
                                            "knobeUp",          "ButtonClaim",
                                            "CompleteButton",   "NoThanks",
                                            "ButtonClose",      "review_game_window/ButtonNo"};
    if (PressFirst(engine, kOnward)) return;
    if (IsStoveLessonDue() && PressNamed(engine, "IconStove")) return;
    if (!Player().IsTutorialShowed("Tutorial_54") && PressNamed(engine, "SlotMachineButton"))
      return;
    if (FindShown("UnlockParticle")) return;
    if (CanSendTribute() && PressNamed(engine, "TributeButton")) return;
    if (PressNamed(engine, "ButtonPlayNextLevel/ButtonPlayNextLevel")) return;
    engine.Touch(300, 200, kFrame);
  }

  // Copies the player's record in each new situation, as if the program had been killed there.
  bool ReachesTheLevel(std::vector<UserData>* saves = nullptr) {
    constexpr std::pair<int, const char*> kStory[] = {{2, "StoryDialogue-1"},
                                                      {3, "StoryDialogue-2"},
                                                      {4, "StoryDialogue-3"},
                                                      {5, "Side-quest-1"},
                                                      {7, "StoryDialogue-4"}};
    std::string last = Situation();
    const Ref<Object> before = Scenes().FindByTag("VillageScript");
    Flow().TransitToScene(SCENE_ID::VILLAGE);
    AdvanceUntil([&] { return !before && Scenes().FindByTag("VillageScript"); });
    Advance(1.5f);
    for (int turn = 0; turn < 150 && !HasLeft(); ++turn) {
      if (saves && std::exchange(last, Situation()) != Situation()) saves->push_back(Player());
      Act();
      Advance(0.6f);
    }
    for (const auto& [level, dialogue] : kStory) {
      EXPECT_TRUE(level >= Player().CurrentLevelNumber || Player().IsDialogShowed(dialogue))
          << "a quick player hears it one visit later: " << dialogue;
    }
    return HasLeft();
  }
};

TEST_P(NeverStuck, TheFirstLevelsCanBeReachedEvenAfterAKill) {
  Player() = {};
  Player().SetDefaults();
  Player().Tutorials = GetParam();
  for (int level = 1; level <= 25; ++level) {
    SCOPED_TRACE(fmt::format("level {}", level));
    Player().CurrentLevelNumber = level;
    Player().WinLevel = level > 1;
    if (level % 4 == 0) CollectDueTribute();
    std::vector<UserData> saves;
    ASSERT_TRUE(ReachesTheLevel(&saves));

    const UserData afterVisit = Player();
    for (const UserData& save : saves) {
      Player() = save;
      ASSERT_TRUE(ReachesTheLevel()) << "after a kill in " << Situation();
    }
    Player() = afterVisit;
  }
  EXPECT_TRUE(IsBuilt(UpgradeName::Stove));
  EXPECT_EQ(Player().IsTutorialShowed("Tutorial_87"), GetParam());
}
INSTANTIATE_TEST_SUITE_P(WithTips, NeverStuck, testing::Bool());

}  // namespace
