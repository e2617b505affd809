#pragma once

#include "app/events/event.h"
#include "engine/ui/controls.h"
#include "ui/pieces/holds.h"

// Lists what the due tribute asks for and what it brings, over the button that sends it.
class TributePopUpUIController : public Overlay {
 public:
  void Enabled() override;
  void Disabled() override { _events.Clear(); }
  void Started() override;
  void Step(float seconds) override;

  void Toggle() { _isShown ? Hide() : Show(); }
  void Hide();
  void Reinit();  // the list

 private:
  void Show();
  void ShowReward();
  void RefreshSendButton();

  bool _isShown = false;
  PopUpHold _hold;
  EventListener _events;
};
