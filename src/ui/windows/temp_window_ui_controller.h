#pragma once

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "ui/base_ui_controller.h"
#include "ui/components/popup_trigger.h"

// A placeholder for a screen that isn't built yet, with a way home.
class TempWindowUIController : public BaseUIController {
 public:
  void Created() override {
    BaseUIController::Created();
    Part<PopupTrigger>("MapButtonHome")->SetEnabled(false);
    On("MapButtonHomeOnClick",
       [] { GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::MAINMENU); });
  }
  void Show() override { ShowAtOnce(); }
};
