#pragma once

#include "data/game_data.h"
#include "tests/game/whole_game.h"
#include "tests/village/test_campaign.h"

// A player who has seen the intro and had today's reward.
class VillageTest : public WholeGameTest {
 protected:
  VillageTest() {
    UseTestCampaign();
    Player().SetTutorialShowed("Intro");
    Player().SetDialogShowed("IntroDialogue");
    Player().RefreshDailyRewardsTable();
    Player().DailyRewardWindowShowed = true;
  }

  static void SkipLessons() {
    for (const char* tip :
         {"Tutorial_1", "Tutorial_8", "Tutorial_14", "SM.Unlock", "Tutorial_15", "Tutorial_44",
          "Tutorial_47", "Tutorial_51", "Tutorial_64", "Tutorial_83", "Tutorial_84", "Tutorial_85",
          "Tutorial_86", "Tutorial_87", "Tutorial_91", "Tutorial_92"}) {
      Player().TutorialsShowed.emplace_back(tip);
    }
    KnowTheStory();
  }

  // The first `count` buildings are built, and the next one may be bought.
  static void Build(std::size_t count) {
    const auto& tributes = Catalogue().TributesData.TributeItems;
    for (std::size_t i = 0; i <= count && i < tributes.size(); ++i) {
      Settings().SetUpgradeProgress(tributes[i].UpgradeName, i < count ? 99 : 0);
    }
    Player().TributesCount = static_cast<int>(Player().UpgradesProgress.size());
  }

  // Runs the start of the visit, unless something waits for the player.
  void Visit(int level) {
    Player().CurrentLevelNumber = level;
    const Ref<Object> before = Scenes().FindByTag("VillageScript");
    Flow().TransitToScene(SCENE_ID::VILLAGE);
    AdvanceUntil([&] { return !before && Scenes().FindByTag("VillageScript"); });
    Advance(2);
  }
};
