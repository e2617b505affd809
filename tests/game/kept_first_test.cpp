#include "autoplay/puzzle_hands.h"
#include "minigames/arcade/vezuveder/vezuveder_manager.h"
#include "minigames/minigame_kinds.h"
#include "shop/daily/daily_reward7_window_ui_controller.h"
#include "shop/offers/watch_ad_offer_popup_script.h"
#include "tests/services/fake_ads.h"
#include "tests/shop/shop_fixture.h"
#include "village/village_script.h"

namespace {

class KeptFirst : public ShopFixture {
 protected:
  // The player as saved if the program ended now.
  static UserData Stored() {
    const StandaloneSavedData save = Settings().StoredSave().value();
    return **save.Users.Find(save.CurrentUser);
  }
  void SolvePuzzle() { ASSERT_TRUE(minigames::SolvePuzzle(engine, GameRandom())); }

  void SwipeUntilSomethingIsWon() {
    const auto& board = *Scenes().FindComponent<VezuvederManager>();
    const Vec2 middle = TheDevice().ScreenSize() / 2;
    constexpr Vec2 kWays[] = {{200, 0}, {0, 200}, {-200, 0}, {0, 200}};
    for (std::size_t turn = 0; turn < 500 && board.Collected().empty(); ++turn) {
      const Vec2 end = middle + kWays[turn % 4];
      engine.Drag(middle.x, middle.y, end.x, end.y, 0.02f);
      Advance(0.4f);
    }
  }

  void Hear(const std::string& dialogue) {
    Scenes().FocusChanged(true);  // dialogues pause while another program is in front
    EnterVillage();
    Scenes().FindComponent<VillageScript>()->ShowDialog(dialogue);
    WaitFor("DialogsViewer/SkipButton");
    Tap("DialogsViewer/SkipButton");
    EXPECT_TRUE(Goes("DialogsViewer/SkipButton"));
  }

  const FakeAds ads{FakeAds::Rewarded};
};

// Each moment ends before its reward is shown.
TEST_F(KeptFirst, AnEndOfTheProgramCostsNothingThatWasWon) {
  const auto gems = [](const UserData& player) { return player.Gem; };
  const struct {
    const char* name;
    std::function<void()> moment;
    std::function<int(const UserData&)> kept;
    int gain;
  } moments[] = {
      {"a day's second copy",
       [this] {
         Player().GenerateNewDailyRewardsTable();
         Player().DailyRewardsTable[0] = {1, DailyRewardType::DRT_Gem, {}, {}, 7, 0, 0, 0};
         OpenDailyRewards(DailyReward7WindowUIController::kLoginTab);
         Advance(0.6f);
         Tap("ButtonSlot");
         WaitFor("DoubleRewardPopup");
         Tap("ButtonWatchAd");
       },
       gems, 14},
      {"a spin's prize",
       [this] {
         EnterVillage();
         Open(FORM_ID::SLOT_MACHINE);
         TouchNamed(engine, "knobeUp");
       },
       gems, 5},
      {"a village puzzle",
       [this] {
         EnterVillage();
         Player().MinigameCurrentRewardCount = 3;
         OpenMinigame(EMinigameType::Pipes, 0);
         Advance(1.5f);
         SolvePuzzle();
       },
       gems, 3},
      {"the tally of a run",
       [this] {
         EnterVillage();
         OpenMinigame(EMinigameType::Vezuveder, 0);
         Advance(1.5f);
         SwipeUntilSomethingIsWon();
         Scenes().FocusChanged(false);
         Scenes().FocusChanged(true);
         Scenes().FocusChanged(false);  // pays nothing twice
       },
       [](const UserData& player) {
         return player.Gem > 0 || !player.InventoryItems.empty() ||
                std::ranges::any_of(player.Resources,
                                    [](const auto& kind) { return kind.second > 0; });
       },
       1},
      {"a quest's reward",
       [this] {
         const std::string quest = "QUESTS.TitleText_1";
         const std::string dialogue = Catalogue().QuestsData.GetGuest(quest).DialogName;
         for (const char* part : {"", "-After"}) Player().SetDialogShowed(dialogue + part);
         Player().AddItem(ItemType::bread, 3);
         Player().CurrentQuests = {quest};
         EnterVillage();
         WaitFor("CompleteButton");
         Tap("CompleteButton");
       },
       gems, 5},
      {"what a dialogue told", [this] { Hear("Side-quest-2"); },
       [](const UserData& player) { return player.IsDialogShowed("Side-quest-2") ? 1 : 0; }, 1},
      {"what a dialogue told that leads on to a puzzle", [this] { Hear("StoryDialogue-9"); },
       [](const UserData& player) { return player.IsDialogShowed("StoryDialogue-9") ? 1 : 0; }, 1},
      {"an advert's gift",
       [this] {
         Play(5);
         WatchAdOfferPopupScript::Open();
         Advance(0.6f);
         Tap("WatchAdOfferPopup/ButtonWatchAd");
       },
       gems, 3},
      {"an obstacle's puzzle",
       [this] {
         Player().MinigamesProgress[EMinigameType::LightCave] = 1;  // it needs no explanation
         Open(FORM_ID::MINIGAME, {{"type", "cave"}, {"obstacleId", 1}});
         Advance(1);
         SolvePuzzle();
         Scenes().FocusChanged(false);
       },
       [](const UserData& player) {
         return static_cast<int>(player.SavedActiveLevelData.BoardData.OpenedObstacles.size());
       },
       1},
      {"a level that is left",
       [this] {
         Play(7);
         Tap("ButtonMenu");
         Tap("options_window/ButtonQuit");
         Tap("confirm_window/ButtonYes");
       },
       [](const UserData& player) { return player.SavedLevel == 7 ? 1 : 0; }, 1},
  };
  for (const auto& [name, moment, kept, gain] : moments) {
    Player().Gem = 0;
    Player().Resources = {};
    Player().InventoryItems = {};
    Settings().Save(SaveTo::Device);
    const int before = kept(Stored());
    moment();
    EXPECT_EQ(kept(Stored()) - before, gain) << name;
  }
}

}  // namespace
