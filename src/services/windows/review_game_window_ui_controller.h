#pragma once

#include "app/consts.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "ui/base_ui_controller.h"

// Asks for a review, once: every way of closing it counts as an answer.
class ReviewGameWindowUIController : public BaseUIController {
 public:
  void Created() override {
    BaseUIController::Created();
    On("ButtonReviewOnClick", [this] { LeaveFor(Consts::PELLOMAR_FEEDBACK_URL); });
    On("ButtonFeedbackOnClick", [this] { LeaveFor(Consts::PELLOMAR_SUPPROT_EMAIL); });
    On("ButtonNoOnClick", [this] { Hide(); });
    OnBack([this] { Hide(); });
  }

  void Hide() override {
    Player().reviewRequestWindowShowed = true;
    BaseUIController::Hide();
  }

 private:
  void LeaveFor(std::string_view address) {
    TheDevice().openPage(std::string(address));
    Hide();
  }
};
