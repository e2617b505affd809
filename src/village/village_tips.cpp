#include "village/village_tips.h"

#include "data/game_data.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "engine/machine/platform.h"
#include "story/tips/tutorial_consts.h"
#include "village/upgrades/upgrade_rules.h"

using Tips = TutorialConsts;
using Tuning = QRemoteTuningVariables;

namespace {

constexpr int kShopLevel = 7, kLastFreeGemsTipLevel = 15, kLastArrowLevel = 20;

bool IsUnseen(std::string_view tip) {
  return !Player().IsTutorialShowed(tip);
}

bool IsShopLessonOpen() {
  const UserData& player = Player();
  return player.CurrentLevelNumber == kShopLevel && player.SavedLevel == -1 &&
         !player.player_bought_inapp;
}

bool AreSurveysOffered() {
  const int level = Player().CurrentLevelNumber;
  return Player().ShowBonusOffers && Catalogue().SurveyGemsRewardStartLvl != 0 &&
         level > Catalogue().SurveyGemsRewardStartLvl && level != 2 && level != 3;
}

bool CanSpinSlotMachine() {
  return Player().SlotTokens > 0 || Player().NextFreeSpinTimeTicks - LocalTicks() < kTicksPerSecond;
}

}  // namespace

VillageTip NextVillageTip(bool isTipOnScreen) {
  const int level = Player().CurrentLevelNumber;
  const bool hasRoom = Player().Tutorials && !isTipOnScreen;
  // The stove and the slot machine come early: the road out of the village waits for them.
  const std::pair<bool, VillageTip> chain[] = {
      {IsShopLessonOpen(), IsUnseen(Tips::TUTORIAL_47) ? VillageTip::Shop : VillageTip::None},
      {IsStoveLessonDue(), VillageTip::Stove},
      {IsSlotMachineIntroductionDue(), VillageTip::SlotMachine},
      {level > Tuning::MillButtonAppearing && IsUnseen(Tips::TUTORIAL_83) && hasRoom,
       VillageTip::Mill},
      {level > kShopLevel && level <= kLastFreeGemsTipLevel && IsUnseen(Tips::TUTORIAL_44),
       VillageTip::FreeGems},
      {level > Tuning::VillageMinigamesLevel && IsUnseen(Tips::TUTORIAL_91), VillageTip::Minigame},
      {level > Tuning::VezuvederAppearingLevel && IsUnseen(Tips::TUTORIAL_92),
       VillageTip::Vezuveder},
      {AreSurveysOffered(), VillageTip::Survey},
  };
  for (const auto& [applies, tip] : chain) {
    if (applies) return tip;
  }
  return VillageTip::None;
}

bool IsSlotMachineIntroductionDue() {
  return Player().CurrentLevelNumber > 2 && IsUnseen(Tips::TUTORIAL_SLOTMACHINE_UNLOCK);
}

bool IsLessonOfLevelOver() {
  const int level = Player().CurrentLevelNumber;
  if (!Player().Tutorials) return true;
  if (level == Tuning::MillButtonAppearing + 1) return !IsUnseen(Tips::TUTORIAL_84);
  if (level == kShopLevel) return !IsUnseen(Tips::TUTORIAL_51);
  return level != 5 || !IsUnseen(Tips::TUTORIAL_15);
}

bool IsGoldenArrowDue() {
  const int level = Player().CurrentLevelNumber;
  if (level > kLastArrowLevel || Settings().IsAllItemsCollected()) return false;
  if (level <= 2) return !IsUnseen(Tips::TUTORIAL_1);
  return !CanSpinSlotMachine() && !(level == kShopLevel && IsUnseen(Tips::TUTORIAL_51));
}
