#pragma once

#include <string>

#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "ui/base_ui_controller.h"
#include "ui/level_exits.h"

// For a challenge without a move left, as it is never reshuffled: offers to retry or to leave.
class NoMoveWindowUIController : public BaseUIController {
 public:
  void Created() override {
    BaseUIController::Created();
    On("NoMoveRetryButtonOnClick", [this] { Retry(); });
    On("NoMoveExitButtonOnClick", [] { Leave(); });
  }

 private:
  void Retry() {
    Hide();
    After(UIConsts::HIDE_TWEEN_TIME - 0.2f,
          [] { EventManager::OnQuickRestartLevelPressed.Call(); });
  }

  // The level counts as won, with nothing earned.
  static void Leave() {
    UserData& player = Player();
    player.ClearSavedLevel();
    player.LastLevelWinTrigger = true;
    player.OnWinLevel(std::to_string(player.CurrentLevelNumber));
    SaveAndGoHome();
  }
};
