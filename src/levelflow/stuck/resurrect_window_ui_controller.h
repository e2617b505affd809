#pragma once

#include "ui/base_ui_controller.h"

// Offers to continue a lost level for a charge of the boots, to try it again, or to leave.
class ResurrectWindowUIController : public BaseUIController {
 public:
  void Created() override;
  void Enabled() override;
  void Disabled() override { _events.Clear(); }
  bool OpenForm(const EventData& request) override;

  static void UseLife();

 private:
  void RefreshRetryButton();
  void HideAndTell(EventData command);

  EventListener _events;
};
