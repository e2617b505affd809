#pragma once

#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "engine/ui/controls.h"
#include "ui/base_ui_controller.h"

// Lets the player choose, at a level's start, between a clock and a number of moves. Ticking the
// box keeps the choice for all levels, without asking.
class ModeWindowUIController : public BaseUIController {
 public:
  void Created() override {
    BaseUIController::Created();
    _checkboxModeSelector = Part<Toggle>("Checkbox_ModeSelector");
    _checkboxModeSelector->OnChange([](bool isOn) { Player().AlwaysMode = isOn; });
    On("TimedButtonOnClick", [this] { Choose(true); });
    On("MovesButtonOnClick", [this] { Choose(false); });
  }

  bool OpenForm(const EventData&) override {
    TryRescale();
    _checkboxModeSelector->SetOn(Player().AlwaysMode, Notify::No);
    return true;
  }

 private:
  void Choose(bool isTimed) {
    Settings().SetTimedMode(isTimed);
    EventManager::OnModeSelect.Call({{"mode", true}});
    Hide();
  }

  Ref<Toggle> _checkboxModeSelector;
};
