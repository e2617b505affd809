#include "village/village_tips.h"

#include "app/consts.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "hud/docks/gems_dock.h"
#include "minigames/arcade/slots/slot_rules.h"
#include "shop/sales/sales.h"
#include "story/tips/tips.h"
#include "story/tips/tutorial_consts.h"
#include "village/tributes/tribute_rules.h"
#include "village/upgrades/upgrade_rules.h"

using Tips = TutorialConsts;
using Tuning = QRemoteTuningVariables;

namespace {

constexpr int kLastFreeGemsTipLevel = 15, kLastArrowLevel = 20;

}  // namespace

VillageTip NextVillageTip(bool isTipOnScreen) {
  const int level = Player().CurrentLevelNumber;
  const bool hasRoom = Player().Tutorials && !isTipOnScreen;
  const auto isNewSince = [hasRoom](const char* dialogue, const char* tip) {
    return hasRoom && Player().IsDialogShowed(dialogue) && !WasTipSeen(tip);
  };
  // The stove and the slot machine come early: the player can't leave without them. Tips that
  // are only to be read come last, as they stay due until they are read.
  const std::pair<bool, VillageTip> chain[] = {
      {IsShopGiftWaiting(), VillageTip::Shop},
      {IsStoveLessonDue(), VillageTip::Stove},
      {isNewSince("StoryDialogue-2", Tips::TUTORIAL_14) && CanSendTribute(), VillageTip::Wagon},
      {IsSlotMachineIntroductionDue(), VillageTip::SlotMachine},
      {level > Tuning::MillButtonAppearing && !WasTipSeen(Tips::TUTORIAL_83) && hasRoom,
       VillageTip::Mill},
      {level > Tuning::VillageMinigamesLevel && !WasTipSeen(Tips::TUTORIAL_91),
       VillageTip::Minigame},
      {level > Tuning::VezuvederAppearingLevel && !WasTipSeen(Tips::TUTORIAL_92),
       VillageTip::Vezuveder},
      {isNewSince("Side-quest-1-2", Tips::TUTORIAL_21) && !Player().CurrentQuests.empty(),
       VillageTip::Quests},
      {isNewSince("Side-quest-1", Tips::TUTORIAL_15) && HasWagonReturned(), VillageTip::Tribute},
      {Player().ShowTextMarkNEW && !WasTipSeen(Tips::TUTORIAL_64) && hasRoom,
       VillageTip::DailyQuest},
      {level > 7 && level <= kLastFreeGemsTipLevel && !WasTipSeen(Tips::TUTORIAL_44),
       VillageTip::FreeGems},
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

bool IsOutroDue() {
  return !WasTipSeen("Outro") && Settings().GetUpgradeProgressCount() >= Consts::MAX_UPGRADES;
}

bool IsNextLevelArrowDue() {
  const int level = Player().CurrentLevelNumber;
  if (level > kLastArrowLevel) return false;
  if (level <= 2) return IsBuilt(UpgradeName::Stove);
  return NextSpinPayment(Player()) == SpinPayment::None && !IsShopGiftWaiting();
}
