#include "village/village_tips.h"

#include "data/game_data.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "hud/docks/gems_dock.h"
#include "minigames/arcade/slots/slot_rules.h"
#include "story/tips/tips.h"
#include "story/tips/tutorial_consts.h"
#include "village/upgrades/upgrade_rules.h"

using Tips = TutorialConsts;
using Tuning = QRemoteTuningVariables;

namespace {

constexpr int kShopLevel = 7, kLastFreeGemsTipLevel = 15, kLastArrowLevel = 20;

bool IsShopLessonOpen() {
  const UserData& player = Player();
  return player.CurrentLevelNumber == kShopLevel && player.SavedLevel == -1 &&
         !player.player_bought_inapp;
}

}  // namespace

VillageTip NextVillageTip(bool isTipOnScreen) {
  const int level = Player().CurrentLevelNumber;
  const bool hasRoom = Player().Tutorials && !isTipOnScreen;
  // The stove and the slot machine come early: the road out of the village waits for them.
  const std::pair<bool, VillageTip> chain[] = {
      {IsShopLessonOpen(), !WasTipSeen(Tips::TUTORIAL_47) ? VillageTip::Shop : VillageTip::None},
      {IsStoveLessonDue(), VillageTip::Stove},
      {IsSlotMachineIntroductionDue(), VillageTip::SlotMachine},
      {level > Tuning::MillButtonAppearing && !WasTipSeen(Tips::TUTORIAL_83) && hasRoom,
       VillageTip::Mill},
      {level > kShopLevel && level <= kLastFreeGemsTipLevel && !WasTipSeen(Tips::TUTORIAL_44),
       VillageTip::FreeGems},
      {level > Tuning::VillageMinigamesLevel && !WasTipSeen(Tips::TUTORIAL_91),
       VillageTip::Minigame},
      {level > Tuning::VezuvederAppearingLevel && !WasTipSeen(Tips::TUTORIAL_92),
       VillageTip::Vezuveder},
      {AreGemSurveysOffered(Player()), VillageTip::Survey},
  };
  for (const auto& [applies, tip] : chain) {
    if (applies) return tip;
  }
  return VillageTip::None;
}

bool IsSlotMachineIntroductionDue() {
  return Player().CurrentLevelNumber > 2 && !WasTipSeen(Tips::TUTORIAL_SLOTMACHINE_UNLOCK);
}

bool IsLessonOfLevelOver() {
  const int level = Player().CurrentLevelNumber;
  if (!Player().Tutorials) return true;
  if (level == Tuning::MillButtonAppearing + 1) return WasTipSeen(Tips::TUTORIAL_84);
  if (level == kShopLevel) return WasTipSeen(Tips::TUTORIAL_51);
  return level != 5 || WasTipSeen(Tips::TUTORIAL_15);
}

bool IsGoldenArrowDue() {
  const int level = Player().CurrentLevelNumber;
  if (level > kLastArrowLevel || Settings().IsAllItemsCollected()) return false;
  if (level <= 2) return WasTipSeen(Tips::TUTORIAL_1);
  return NextSpinPayment(Player()) == SpinPayment::None &&
         !(level == kShopLevel && !WasTipSeen(Tips::TUTORIAL_51));
}
