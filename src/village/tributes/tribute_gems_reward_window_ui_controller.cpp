/*
 * Opens a window for gems won and fills in the amount when its event comes. A claim flies the
 * picture to the gem panel, tells listeners that the count changed, and hides the window two
 * seconds later.
 */
#include "village/tributes/tribute_gems_reward_window_ui_controller.h"

#include "app/events/event_manager.h"
#include "engine/scene/scene_tree.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/fly_picture.h"
#include "ui/ui_button.h"

void TributeGemsRewardWindowUIController::Open() {
  if (!UICanvas()) return;
  Scenes().Make("Prefabs/Village/tributes/TributeGemsRewardWindow", UICanvas())->Send("Show");
}

void TributeGemsRewardWindowUIController::Created() {
  BaseUIController::Created();
  FormID = FORM_ID::NONE;
  Dynamic = true;
  On("ClaimGemsButtonOnClick", [this] { ClaimGemsButtonOnClick(); });
  // Back counts as a claim, so both ways out show the gems flying.
  OnBack([this] { Part<UIButton>("ClaimGemsButton")->OnClick(); });
  _events.On(EventManager::OnGivenGemsRewardByTribute, [this](const EventData& data) {
    if (!data.Has("gemsAmount")) return;
    Part<Label>("GemsAmount")->SetText(std::to_string(data.Get<int>("gemsAmount")));
  });
}

void TributeGemsRewardWindowUIController::ClaimGemsButtonOnClick() {
  // The button and Back both go dead for the two seconds, so the gems fly once.
  Part<UIButton>("ClaimGemsButton")->Disable();
  OnBack([] {});
  FlyPicture(*Part("RewardImage"), FindDock("GemsPanel/GemIcon"));
  EventManager::OnGemsCountChangedEvent.Call();
  After(2, [this] { Hide(); });
}
