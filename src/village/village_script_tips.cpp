#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "services/vostrel_ads_manager.h"
#include "story/dialogs/dialogs_viewer.h"
#include "story/quests/season.h"
#include "story/tips/tips.h"
#include "ui/pieces/fly_picture.h"
#include "village/panels.h"
#include "village/upgrades/upgrade_rules.h"
#include "village/upgrades/upgrades_panel_ui_controller.h"
#include "village/village_root_ui_controller.h"
#include "village/village_script.h"
#include "village/village_tips.h"

using Tips = TutorialConsts;

namespace {

// Nothing else answers until the button is pressed, so it has to be there.
void DemandPress(std::string_view tip, const std::string& name) {
  Object* button = FindDock("GemsPanel/" + name);
  if (!button || !button->IsActiveInHierarchy()) return;
  ShowTip(tip, {.at = button, .onlyClickable = {{name}}});
}

}  // namespace

void VillageScript::ListenForTips() {
  On("TryToShowGoldenArrowStandardMode", [this] { TryToShowGoldenArrowStandardMode(); });
  On("CreateSlotGoldenArrow", [this] { _goldenArrow.PointAtDock("SlotMachineButton"); });
  On("ForgetGoldenArrow", [this] { _goldenArrow.Remove(); });
  On("ShowSlotMachineIntroductionWindow", [this] { ShowSlotMachineIntroduceWindow(); });
  On("TryShowTutorial_93", [] { DemandPress(Tips::TUTORIAL_93, "RovivAraziMinigameButton"); });
  _events.On(EventManager::OnHideGoldenArrow, [this] { TryToShowGoldenArrowStandardMode(); });
  // When all who hear of it have done their part.
  _events.On(EventManager::OnTutorialCloseNeededEvent, [this](const EventData& data) {
    After(0, [this, id = data.Get<std::string>("id")] { OnTipClosed(id); });
  });
}

void VillageScript::OnTipClosed(const std::string& id) {
  if (id == Tips::TUTORIAL_1) return TryShowTutorials();
  if (id == Tips::TUTORIAL_89) _goldenArrow.Remove();
  if (id == Tips::TUTORIAL_15 && !GameManager::Flow().CheckIfHasActivePopUp()) return;
  TryToShowGoldenArrowStandardMode();
}

void VillageScript::TryShowTutorials() {
  switch (NextVillageTip(IsAnyTipShowing())) {
    case VillageTip::Shop:
      DemandPress(Tips::TUTORIAL_47, "AddButton");
      break;
    case VillageTip::Stove:
      TryShowTutorial_8();
      break;
    case VillageTip::SlotMachine:
      ShowSlotMachineIntroduceWindow();
      break;
    case VillageTip::Mill:
      EventManager::OnNeedTutor83Event.Call();
      break;
    case VillageTip::FreeGems:
      TryShowTutorial_44();
      break;
    case VillageTip::Minigame:
      DemandPress(Tips::TUTORIAL_91, "MinigameButton");
      break;
    case VillageTip::Vezuveder:
      DemandPress(Tips::TUTORIAL_92, "VezuvederMinigameButton");
      break;
    case VillageTip::Survey:
      AskForSurveyTip();
      break;
    case VillageTip::None:
      LogInfo("TryToShowTutorials result: nothing can be showed");
  }
  TryToShowGoldenArrowStandardMode();
  ShowSeasonGift(*Season::Of(QuestType::Christmas));
  ShowSeasonGift(*Season::Of(QuestType::Halloween));
}

void VillageScript::TryShowTutorial_8() {
  if (!IsStoveLessonDue()) return;
  TopUpForStove();
  _upgradesPanel->SlideOpen();
  After(UIConsts::SHOW_TWEEN_TIME, [this] {
    if (!IsStoveLessonDue() || _upgradesPanel->IsShowingPopUp()) return;
    ShowTip(Tips::TUTORIAL_8, {.at = _upgradesPanel->IconOf(UpgradeName::Stove)});
  });
}

void VillageScript::TryShowTutorial_44() {
  Object* button = FindDock("GemsPanel/WatchAdButton");
  if (!button || !VostrelAdsManager::Instance()->IsRewardedReady()) return;
  button->SetActive(true);
  ShowTip(Tips::TUTORIAL_44,
          {.at = button, .onClose = [this] { ShowSlotMachineIntroduceWindow(); }});
}

// The gems dock knows whether there is a survey today.
void VillageScript::AskForSurveyTip() {
  EventManager::OnNeedGemsSurveyTutorEvent.Call();
  if (IsTipShowing(Tips::TUTORIAL_88) || IsTipShowing(Tips::TUTORIAL_89)) {
    _goldenArrow.PointAtDock("RewardedSurveyButton");
  }
}

void VillageScript::ShowSlotMachineIntroduceWindow() {
  if (_slotIntroduction.IsRunning() || !IsSlotMachineIntroductionDue()) return;
  _slotIntroduction = Run(IntroduceSlotMachine());
}

// It waits for its turn rather than miss it: the road to level 3 opens only after it.
Routine VillageScript::IntroduceSlotMachine() {
  co_await Until([this] { return IsScreenQuiet() && !IsTalking(); });
  _root->ShowSlotMachineIntroductionWindow();
}

void VillageScript::TryToShowGoldenArrowStandardMode() {
  if (_goldenArrow.IsMade() || _upgradesPanel->IsAnyAvailableToPurchase()) return;
  if (IsAnyTipShowing() || GameManager::Flow().IsSomeWindow() || !IsGoldenArrowDue()) return;
  _goldenArrow.PointAtNextLevel();
}
