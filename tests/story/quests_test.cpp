#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/remote_tuning.h"
#include "engine/scene/rect_layout.h"
#include "story/quests/quest_panel_item_ui_controller.h"
#include "story/quests/quests_panel_ui_controller.h"
#include "story/quests/season_window_ui_controller.h"
#include "story/quests/tribute_required_item_ui_controller.h"
#include "tests/story/stage_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const std::string kBread = "QUESTS.TitleText_1", kBoots = "QUESTS.TitleText_2";
const std::string kFish = "QUESTS.TitleText_3", kWinter = "CHRISTMASQUESTS.TitleText_1";
constexpr std::int64_t kHour = 3600 * kTicksPerSecond;

struct Host : Component, QuestHost {
  bool ShowDialog(const std::string& name) override {
    asked.push_back(name);
    return true;
  }
  bool TryShowStoryDialog() override { return ShowDialog("story"); }

  std::vector<std::string> asked;
};

class QuestsTest : public StageTest {
 protected:
  QuestsTest() {
    Player().CurrentLevelNumber = 10;
    Player().Gem = 0;
    host = Scenes().Add("Host")->AddComponent<Host>();
  }
  ~QuestsTest() override { QRemoteTuningVariables::EndChristmasEventDate = _winterEnd; }

  // With these quests active, and all of their dialogues seen.
  void Visit(std::vector<std::string> quests, bool isThanked = true) {
    for (const std::string& id : quests) {
      const std::string dialogue = Catalogue().QuestsData.GetGuest(id).DialogName;
      Player().SetDialogShowed(dialogue);
      if (isThanked) Player().SetDialogShowed(dialogue + "-After");
    }
    Player().CurrentQuests = std::move(quests);
    Leave();
    panel = Place("Prefabs/Story/quests/QuestsPanel")->Get<QuestsPanelUIController>();
    panel->InitActiveQuests();
    Advance(0.6f);
  }
  void Leave() {
    if (panel) Scenes().DestroyNow(&panel->GetObject());
  }
  Object* Card(const std::string& id) const {
    for (auto* card : panel->GetObject().GetAllInChildren<QuestPanelItemUIController>()) {
      if (card->GetQuest().QuestId == id) return &card->GetObject();
    }
    return nullptr;
  }
  bool IsOpen(const std::string& id) const { return Card(id)->Rect()->AnchoredPosition().x >= 0; }
  void TapTab(const std::string& id) {
    EXPECT_TRUE(TouchObject(engine, Card(id)->Child("Tab")));
    Advance(0.6f);
  }
  static void SetWinter(std::int64_t left) {
    GameManager::Instance()->ChristmasQuestIsAvailable = true;
    QRemoteTuningVariables::EndChristmasEventDate = LocalTicks() + left;
  }

  Ref<Host> host;
  Ref<QuestsPanelUIController> panel;

 private:
  std::int64_t _winterEnd = QRemoteTuningVariables::EndChristmasEventDate;
};

}  // namespace

TEST_F(QuestsTest, HowLikelyANewQuestIs) {
  struct Case {
    int level, lastOnLevel;
    std::size_t active;
    bool isNewSeason;
    int percent;
  };
  for (const Case& c : {Case{5, 0, 0, true, 0}, Case{6, 0, 0, false, 100}, Case{9, 6, 0, true, 75},
                        Case{10, 6, 0, false, 100}, Case{20, 6, 2, false, 75},
                        Case{20, 19, 2, true, 100}, Case{20, 6, 3, true, 0}}) {
    Player().CurrentLevelNumber = c.level;
    Player().LastQuestOnLevel = c.lastOnLevel;
    Player().CurrentQuests.resize(c.active);
    GameManager::Instance()->ChristmasQuestIsAvailable = c.isNewSeason;
    int granted = 0;
    for (int i = 0; i < 1000; ++i) granted += IsNewQuestDue(GameRandom());
    EXPECT_NEAR(granted, c.percent * 10, c.percent == 75 ? 50 : 0) << c.level << ", " << c.active;
  }
}

TEST_F(QuestsTest, RowsCountOnlyWhereSeveralAreAskedFor) {
  EXPECT_EQ(RequirementText("anvil", 3, 1), "Anvil");
  EXPECT_EQ(RequirementText("anvil", 3, 5), "Anvils (3/5)");
  EXPECT_EQ(RequirementText("Gold", 0, 2), "Gold (0/2)");
}

TEST_F(QuestsTest, AQuestIsIntroducedCompletedThankedForAndPaidOnce) {
  Visit({});
  EXPECT_FALSE(panel->SpawnQuest());
  EXPECT_THAT(host->asked, ElementsAre("Side-quest-1-2"));
  EXPECT_FALSE(Card(kBread));
  Player().SetDialogShowed("Side-quest-1-2");
  panel->ShowQuest(Catalogue().QuestsData.GetGuest(kBread));
  panel->ShowQuest(Catalogue().QuestsData.GetGuest(kFish), true);
  Advance(0.6f);
  EXPECT_FALSE(Card(kFish)) << "is not active";
  EXPECT_FALSE(IsOpen(kBread));
  TapTab(kBread);
  EXPECT_TRUE(IsOpen(kBread) && Flow().CheckIfHasActivePopUp());
  EXPECT_FALSE(FindShown("CompleteButton"));
  Press("Escape");
  Advance(0.6f);
  EXPECT_FALSE(IsOpen(kBread) || Flow().CheckIfHasActivePopUp());

  Player().AddItem(ItemType::bread, 4);
  Player().CurrentDailyQuest.QuestType = DailyQuestType::Complete_X_Quests;
  Visit({kBread, kBoots}, false);
  EXPECT_TRUE(panel->SpawnQuest());
  EXPECT_THAT(host->asked, ElementsAre("Side-quest-1-2", "Side-quest-1-2-After", "story"));
  panel->TryToCompleteQuest();
  Advance(0.6f);
  Press("Escape");  // a finished card stays open
  const float top = Card(kBread)->Position().y;
  Tap("CompleteButton");
  Advance(3);
  EXPECT_EQ(Player().Gem, 5);
  EXPECT_EQ(Player().GetItemsCount(ItemType::bread), 1);
  EXPECT_EQ(Player().CurrentDailyQuest.CurrentAmount, 1);
  EXPECT_THAT(Player().CurrentQuests, ElementsAre(kBoots));
  EXPECT_FALSE(Card(kBread) || Flow().CheckIfHasActivePopUp());
  EXPECT_FLOAT_EQ(Card(kBoots)->Position().y, top);
}

TEST_F(QuestsTest, ARandomQuestBringsItsCardWithoutADialogue) {
  for (const Quest& quest : Catalogue().QuestsData.Quests) {
    Player().CompletedQuests.push_back(quest.QuestId);
  }
  Visit({});
  EXPECT_FALSE(panel->SpawnQuest());
  Advance(0.6f);
  ASSERT_EQ(Player().CurrentQuests.size(), 1u);
  EXPECT_TRUE(IsOpen(Player().CurrentQuests.front()));
  EXPECT_THAT(host->asked, IsEmpty());
}

TEST_F(QuestsTest, GoldIsPaidIntoTheStockAndCountsForTheDay) {
  Quest& quest = *std::ranges::find(Catalogue().QuestsData.Quests, kFish, &Quest::QuestId);
  const Quest before = quest;
  quest.RewardItem = ItemType::Gold;
  quest.RewardAmount = 70;
  quest.RequiredItems.clear();
  Player().Resources[ResourceType::Gold] = 5;
  Player().CurrentDailyQuest.QuestType = DailyQuestType::Collect_X_Gold;
  Player().CurrentDailyQuest.RequiredAmount = 500;
  Visit({kFish});
  Tap("CompleteButton");
  Advance(3);
  quest = before;
  EXPECT_EQ(Player().GetItemsCount(ItemType::Gold), 75);
  EXPECT_EQ(Player().CurrentDailyQuest.CurrentAmount, 70);
  EXPECT_EQ(Player().Gem, 0);
}

TEST_F(QuestsTest, AQuestWhoseItemsWereSpentElsewherePaysNothing) {
  Player().AddItem(ItemType::fish, 2);
  Player().AddItem(ItemType::bread, 3);
  Visit({kFish, kBread});
  EventManager::OnShowTributePopup.Call();
  Advance(0.6f);
  EXPECT_FALSE(IsOpen(kFish)) << "the tribute's list covers it";
  TapTab(kFish);
  EXPECT_TRUE(IsOpen(kFish) && FindShown("CompleteButton"));
  Player().RemoveItem(ItemType::fish, 2);
  EXPECT_EQ(TextOf("RequiredItems"), RequirementText("fish", 0, 2));
  Advance(0.6f);
  EXPECT_TRUE(IsOpen(kBread)) << "the next finished quest opens";
  TapTab(kFish);
  EXPECT_FALSE(IsOpen(kFish));
  EXPECT_EQ(Player().Gem, 0);
}

TEST_F(QuestsTest, LeavingBeforeTheRewardArrivesStillCompletesTheQuest) {
  Player().AddItem(ItemType::fish, 2);
  Visit({kFish});
  Tap("CompleteButton");
  Leave();
  Advance(kFrame);
  EXPECT_GT(Player().Gem, 0);
  EXPECT_THAT(Player().CompletedQuests, ElementsAre(kFish));
  EXPECT_EQ(Player().GetItemsCount(ItemType::fish), 0);
  EXPECT_FALSE(Flow().CheckIfHasActivePopUp());
}

TEST_F(QuestsTest, ASeasonCountsDownItsLastDaysAndRemindsOnTheLastOne) {
  const std::int64_t now = LocalTicks();
  TheWallClock().local = [now] { return now; };
  SetWinter(6 * kTicksPerDay);
  Visit({kWinter});
  EXPECT_FALSE(FindShown("Timer"));
  SetWinter(52 * kHour + 429 * kTicksPerSecond);
  Visit({kWinter});
  EXPECT_EQ(TextOf("Timer"), "52:07:09");
  EXPECT_FALSE(FindShown("ChristmasWelcomeWindow"));

  SetWinter(5 * kHour);
  PopUpHold opened;
  opened.Take("what the player has opened meanwhile");
  Visit({kWinter});
  EXPECT_FALSE(FindShown("ChristmasWelcomeWindow"));
  opened.Release();
  Advance(0.6f);
  EXPECT_EQ(TextOf("ChristmasWelcomeWindow/Until"), "05:00:00");
  Tap("ChristmasWelcomeWindow/ButtonOk");
  MoveCalendar(6);
  Advance(0.2f);
  EXPECT_FALSE(Card(kWinter) || GameManager::Instance()->ChristmasQuestIsAvailable);
  EXPECT_THAT(Player().CurrentQuests, IsEmpty());
  EXPECT_EQ(Player().Gem, 0);
}

TEST_F(QuestsTest, ASeasonThatIsOverPaysOnlyAConsolation) {
  Player().AddItem(ItemType::special_item_candy_cane, 100);
  Player().GiveRewardForTheUpdate = true;
  Visit({kWinter});
  EXPECT_EQ(Player().Gem, 5) << "would be lost if the program ended now";
  Tap("ChristmasWelcomeWindow/ButtonOk");
  EXPECT_EQ(Player().Gem, 5);
  EXPECT_TRUE(Player().GiveRewardForTheUpdate);
  EXPECT_THAT(Player().CurrentQuests, IsEmpty());
  EXPECT_THAT(Player().CompletedQuests, IsEmpty()) << "the next winter offers it again";
  EXPECT_FALSE(IsOpen(kWinter) || Flow().CheckIfHasActivePopUp());
}

TEST_F(QuestsTest, ASeasonGivesItsGiftOnceAndTellsItsEnd) {
  Player().GiveRewardForTheHalloweenUpdate = true;
  for (int time = 0; time < 2; ++time) {
    SeasonWindowUIController::Open(QuestType::Halloween, SeasonWindowType::RewardByUpdateInfo);
    Advance(0.6f);
    Tap("HalloweenQuestWindow/ButtonOk");
    EXPECT_EQ(Player().Gem, 10);
  }

  GameManager::Instance()->ChristmasQuestIsAvailable = true;
  QRemoteTuningVariables::EndChristmasEventDate = TicksOf({.year = 2999, .month = 1, .day = 3});
  Player().CompletedQuests = {kBread, kBoots};
  Player().SetDialogShowed("Christmas-quest");
  Visit({kFish});
  panel->SpawnQuest();
  Advance(0.6f);
  EXPECT_EQ(TextOf("ChristmasWelcomeWindow/Until"), "Available until 2 January");
  EXPECT_TRUE(Player().ChristmasUpdateWasActivated);
  EXPECT_FALSE(IsOpen(kWinter));
}

TEST_F(QuestsTest, TheLastQuestIsAnnouncedOnce) {
  Visit({"QUESTS.TitleText_28"});
  EXPECT_EQ(TextOf("LastQuest/MessageText"), Localer::GetText("FinalMessage2"));
  Tap("LastQuest/Message");
  EXPECT_TRUE(FindShown("LastQuestBlock"));
  Tap("LastQuest/Background");
  Visit({"QUESTS.TitleText_28"});
  EXPECT_FALSE(FindShown("LastQuest"));
}
