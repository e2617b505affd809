#include "minigames/menu/minigames_menu_ui_controller.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "engine/time/tween.h"
#include "engine/ui/canvas.h"
#include "minigames/menu/minigame_info_shower.h"

void MinigamesMenuUIController::Created() {
  BaseUIController::Created();
  GetObject().AddComponent<CanvasGroup>();
  const auto leave = [] { GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VILLAGE); };
  On("ButtonExitOnClick", leave);
  OnBack(leave);
  const Ref<MinigameInfoShower> info = Part<MinigameInfoShower>("InfoPanel");
  On("ButtonInfoOnClick", [info] { info->ButtonInfoOnClick(); });
  On("CloseInfoOnClick", [info] { info->CloseInfoOnClick(); });
}

void MinigamesMenuUIController::Started() {
  EventManager::OnHideLoaderEvent.Call();
}

void MinigamesMenuUIController::Show() {
  TryRescale();
  ShowAtOnce();
}

void MinigamesMenuUIController::FadeTo(float alpha) {
  CancelTweens(&GetObject());
  FadeGroupTo(&GetObject(), alpha, UIConsts::HIDE_TWEEN_TIME);
}
