#pragma once

#include "app/game_manager.h"
#include "ui/base_ui_controller.h"

// Asks whether to leave the game.
class ExitGameWindowUIController : public BaseUIController {
 public:
  void Created() override {
    BaseUIController::Created();
    On("ButtonYesOnClick", [this] { Leave(); });
    OnBack([this] { Hide(); }, {"ButtonNo", "ButtonClose"});
  }

  bool OpenForm(const EventData&) override { return true; }

 private:
  void Leave() {
    if (GameManager::Instance()->isNeedReminder) Hide();  // for the reminder's window
    After(0.1f, [] { GameManager::Instance()->TryApplicationQuit(); });
  }
};
