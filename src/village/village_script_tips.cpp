#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "services/vostrel_ads_manager.h"
#include "story/attention.h"
#include "story/dialogs/dialogs_viewer.h"
#include "story/quests/season.h"
#include "story/tips/tips.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/fly_picture.h"
#include "village/panels.h"
#include "village/tributes/tribute_ui_controller.h"
#include "village/upgrades/upgrade_rules.h"
#include "village/upgrades/upgrades_panel_ui_controller.h"
#include "village/village_menu_ui_controller.h"
#include "village/village_root_ui_controller.h"
#include "village/village_script.h"
#include "village/village_tips.h"

using Tips = TutorialConsts;

namespace {

// Blocks all other buttons, so this one must be visible, and no pop-up may be waiting for
// another.
Routine DemandPress(std::string_view tip, std::string name) {
  co_await Until([] { return WhatIsOnScreen() < Attention::PopUp; });
  Object* button = FindDock("GemsPanel/" + name);
  if (!button || !button->IsActiveInHierarchy()) co_return;
  ShowTip(tip, {.at = button, .onlyClickable = {{name}}});
}

}  // namespace

void VillageScript::ListenForTips() {
  On("ShowSlotMachineIntroductionWindow", [this] { ShowSlotMachineIntroduceWindow(); });
  On("TryShowTutorial_93",
     [this] { Run(DemandPress(Tips::TUTORIAL_93, "RovivAraziMinigameButton")); });
}

void VillageScript::TryShowTutorials() {
  switch (NextVillageTip(IsAnyTipShowing())) {
    case VillageTip::Shop:
      Run(DemandPress(Tips::TUTORIAL_47, "AddButton"));
      break;
    case VillageTip::Stove:
      TryShowTutorial_8();
      break;
    case VillageTip::Wagon:
      ShowTip(Tips::TUTORIAL_14, {.at = _tribute->ReadyMark(),
                                  .onClose = [this] { ShowSlotMachineIntroduceWindow(); },
                                  .onlyClickable = {{"TributeButton"}}});
      break;
    case VillageTip::SlotMachine:
      ShowSlotMachineIntroduceWindow();
      break;
    case VillageTip::Quests:
      ShowTip(Tips::TUTORIAL_21, {.at = &_questsPanel->GetObject()});
      break;
    case VillageTip::Tribute:
      ShowTip(Tips::TUTORIAL_15, {.at = _tribute->TributeButton()});
      Player().AddAnalyticsEvent("zz_004_060_cart_returned");
      break;
    case VillageTip::DailyQuest:
      ShowTip(Tips::TUTORIAL_64, {.at = _menu->NewMark()});
      break;
    case VillageTip::Mill:
      EventManager::OnNeedTutor83Event.Call();
      break;
    case VillageTip::FreeGems:
      TryShowTutorial_44();
      break;
    case VillageTip::Minigame:
      Run(DemandPress(Tips::TUTORIAL_91, "MinigameButton"));
      break;
    case VillageTip::Vezuveder:
      Run(DemandPress(Tips::TUTORIAL_92, "VezuvederMinigameButton"));
      break;
    case VillageTip::Survey:
      EventManager::OnNeedGemsSurveyTutorEvent.Call();  // the gems dock knows if there is one today
      break;
    case VillageTip::None:
      LogInfo("TryToShowTutorials result: nothing can be showed");
  }
  ShowSeasonGift(*Season::Of(QuestType::Christmas));
  ShowSeasonGift(*Season::Of(QuestType::Halloween));
}

void VillageScript::TryShowTutorial_8() {
  if (!IsStoveLessonDue()) return;
  TopUpForStove();
  _upgradesPanel->SlideOpen();
  After(UIConsts::SHOW_TWEEN_TIME, [this] {
    if (!IsStoveLessonDue() || _upgradesPanel->IsShowingPopUp()) return;
    Object* icon = _upgradesPanel->IconOf(UpgradeName::Stove);
    ShowTip(Tips::TUTORIAL_8, {.at = icon, .onlyClickable = {{icon->Name()}}});
  });
}

void VillageScript::TryShowTutorial_44() {
  Object* button = FindDock("GemsPanel/WatchAdButton");
  if (!button || !VostrelAdsManager::Instance()->IsRewardedReady()) return;
  button->SetActive(true);
  ShowTip(Tips::TUTORIAL_44,
          {.at = button, .onClose = [this] { ShowSlotMachineIntroduceWindow(); }});
}

void VillageScript::ShowSlotMachineIntroduceWindow() {
  if (_slotIntroduction.IsRunning() || !IsSlotMachineIntroductionDue()) return;
  _slotIntroduction = Run(IntroduceSlotMachine());
}

// The road to level 3 opens only after the introduction, so it waits for its turn.
Routine VillageScript::IntroduceSlotMachine() {
  co_await Until([this] { return WhatIsOnScreen() == Attention::Free && !IsTalking(); });
  _root->ShowSlotMachineIntroductionWindow();
}

// Points at what a tip without an arrow is about, or else at what is due next.
Routine VillageScript::KeepGoldenArrow() {
  constexpr float kLookAgain = 0.5f;
  using Target = GoldenArrow::Target;
  Vec2 canvas;
  for (Target target{}, before{};; co_await Seconds(kLookAgain)) {
    if (IsTipShowing(Tips::TUTORIAL_54)) {
      target = Target::SlotMachine;
    } else if (IsTipShowing(Tips::TUTORIAL_88) || IsTipShowing(Tips::TUTORIAL_89)) {
      target = Target::Survey;
    } else if (WhatIsOnScreen() != Attention::Free || Settings().IsAllItemsCollected()) {
      target = Target::None;  // a tribute that can be sent comes first
    } else if (_upgradesPanel->IsAnyAvailableToPurchase()) {
      target = Target::Buildings;
    } else {
      target = IsNextLevelArrowDue() ? Target::NextLevel : Target::None;
    }
    // In a resized window, the button is somewhere else.
    if (std::exchange(canvas, HalfCanvas()) != HalfCanvas()) {
      before = Target::None;
      if (_goldenArrow.IsShown()) _goldenArrow.PointAt(Target::None);
    }
    // By the second look, the button has stopped moving.
    if (std::exchange(before, target) == target) _goldenArrow.PointAt(target);
  }
}
