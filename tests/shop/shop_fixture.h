#pragma once

#include "board/match_board_data.h"
#include "data/game_data.h"
#include "engine/machine/input.h"
#include "engine/ui/label.h"
#include "tests/game/whole_game.h"
#include "ui/base_ui_controller.h"

// The main menu with nothing over it, and a player who is past the first lessons and owns nothing.
class ShopFixture : public WholeGameTest {
 protected:
  ShopFixture() {
    WaitFor("new_user_window");
    Flow().GetFormFromID(FORM_ID::NEW_USER_WINDOW)->Send("Hide");
    Advance(0.5f);
    UserData& player = Player();
    player.Tutorials = player.ShowBonusOffers = false;
    player.CurrentLevelNumber = 9;
    player.Gem = 0;
    player.Resources = {};
    player.InventoryItems = {};
  }

  void Open(FORM_ID form, const EventData& request = {}) {
    OpenWindow(form, request);
    Advance(0.6f);
  }
  // Declines the offer at the level's start.
  void Play(int level) {
    EnterLevel(level);
    WaitFor("power_up_refill_window");
    Tap("NoThanks");
  }
  // Without a story or gift on arrival.
  void EnterVillage() {
    Player().TutorialsShowed.push_back("Intro");
    KnowTheStory();
    Player().GenerateNewDailyRewardsTable();
    Player().DailyRewardsTable[0].Collected = DailyReward::Claimed;
    EnterScene(SCENE_ID::VILLAGE);
  }
  void WaitFor(std::string_view names) {
    EXPECT_TRUE(AdvanceUntil([&] { return FindShown(names); })) << names << " doesn't appear";
    Advance(0.6f);
  }
  bool Goes(std::string_view names) {
    return AdvanceUntil([&] { return !FindShown(names); });
  }

  static int Owned(ItemType item) { return Player().GetItemsCount(item); }
  static MatchBoardData& Level() { return *Player().MatchBoardData(); }
};
