#include "village/button_play_next_level.h"

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "data/analytics_holder.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "engine/basics/lists.h"
#include "engine/scene/scene_tree.h"
#include "story/attention.h"
#include "story/tips/tips.h"
#include "ui/level_exits.h"
#include "ui/ui_button.h"
#include "village/panels.h"
#include "village/tributes/tribute_ui_controller.h"
#include "village/upgrades/upgrade_rules.h"
#include "village/village_tips.h"

using SCENE_ID = UIConsts::SCENE_ID;

namespace {

void SendAnalytics(int level) {
  if (level < 2) return;
  Player().AddAnalyticsEvent(fmt::format("{}_{}_tap_next_level{}",
                                         AnalyticsHolder::GetformattedLvlName(level - 1),
                                         AnalyticsHolder::GetNextLevelCode(level - 1), level));
}

// Once per visit, unless tips are off. A double tap doesn't count as having read it.
bool RemindOfTribute() {
  constexpr std::string_view kReminder = TutorialConsts::TUTORIAL_59;
  const auto* tribute = Scenes().FindComponent<TributeUIController>();
  const bool canBeSeen = WhatIsOnScreen() < Attention::PopUp;
  if (!canBeSeen || !tribute->IsReadyToSend()) return false;
  if (Contains(Player().TutorialsShowed, kReminder)) return false;
  return ShowTip(kReminder, {.at = tribute->TributeButton()});
}

void LeaveFor(SCENE_ID scene) {
  if (!IsOutroDue()) EnterScene(scene);  // the outro begins in a moment
}

}  // namespace

void ButtonPlayNextLevel::Created() {
  On("ButtonPlayNextLevelOnClick", [this] { ButtonPlayNextLevelOnClick(); });
  _events.On(EventManager::OnLocalizationLoadedEvent, [this] { RefreshText(); });
}

void ButtonPlayNextLevel::RefreshText() {
  NextLevelButton()->Get<UIButton>()->SetLabel(
      Localer::GetText(Player().SavedLevel == -1 ? "PlayNextLevel" : "UI.Continue"));
  Find<Label>("LevelNumber")->SetText(std::to_string(Player().CurrentLevelNumber));
}

void ButtonPlayNextLevel::ButtonPlayNextLevelOnClick() {
  const int level = Player().CurrentLevelNumber;
  SendAnalytics(level);
  if (IsStoveLessonDue() || (level == 3 && IsSlotMachineIntroductionDue())) return;
  if (RemindOfTribute()) return;

  if (level >= 2 && level <= 4) {
    Player().AddAnalyticsEvent(fmt::format("tutorial_lvl{}_started", level));
  }
  LeaveFor(SCENE_ID::VAZUR3);
}

void MinigamesRoad::Created() {
  On("ButtonMinigamesOnClick", [] { LeaveFor(SCENE_ID::MINIGAMES_SCENE); });
  Find("ButtonMinigames")
      ->SetActive(Player().CurrentLevelNumber > QRemoteTuningVariables::VillageMinigamesLevel);
}
