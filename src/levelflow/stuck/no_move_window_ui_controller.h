#pragma once

#include <string>

#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "ui/base_ui_controller.h"
#include "ui/level_exits.h"

// A challenge has no move left, and is never reshuffled: once more, or home.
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

  // It counts as won, with nothing earned.
  static void Leave() {
    UserData& player = Player();
    player.ClearSavedLevel();
    player.LastLevelWinTrigger = true;
    player.OnWinLevel(std::to_string(player.CurrentLevelNumber));
    SaveAndGoHome();
  }
};
