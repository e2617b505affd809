#include "village/mill/wind_mill_button_script.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "story/tips/tips.h"
#include "ui/pieces/canvas_places.h"
#include "village/mill/resource_mill_popup_ui_controller.h"
#include "village/upgrades/upgrade_rules.h"

void WindMillButtonScript::Created() {
  Get<Button>()->OnClick([this] { WindMillButtonOnClick(); });
  SetActive(Player().CurrentLevelNumber > QRemoteTuningVariables::MillButtonAppearing);
  _events.On(EventManager::OnNeedTutor83Event, [this] {
    if (!Player().Tutorials || !IsActive() || _window) return;
    ShowTip(TutorialConsts::TUTORIAL_83, {.at = &GetObject(), .onlyClickable = {{Name()}}});
  });
}

Routine WindMillButtonScript::WatchTheDay() {
  for (;;) {
    if (ResourcesConversionMechanics::InitDailyConversionRatio() && _window) _window->Reset();
    ShowSunburst(ResourcesConversionMechanics::AreAvailableResourcesPerDay() &&
                 !IsStoveLessonDue());
    co_await Seconds(0.1f);
  }
}

void WindMillButtonScript::ShowSunburst(bool state) {
  if (std::exchange(_sunburstCurrentState, state) == state) return;
  Object* sunburst = Find("SunBurst").Get();
  CancelTweens(sunburst);
  sunburst->SetActive(true);
  FadeGroupTo(sunburst, state ? 1.0f : 0.0f, UIConsts::SHOW_TWEEN_TIME).Then([sunburst, state] {
    sunburst->SetActive(state);
  });
}

void WindMillButtonScript::WindMillButtonOnClick() {
  if (_window || IsStoveLessonDue() || !GameManager::Flow().IsClickAllowed(Name())) return;
  MusicManager::PlaySound("button_click");
  _window = Scenes()
                .Make("Prefabs/Village/mill/ResourceMillPopup", UICanvas())
                ->Get<ResourceMillPopupUIController>();
  _window->Show();
  CloseTip(TutorialConsts::TUTORIAL_83);
}
