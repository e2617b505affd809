#pragma once

#include "ui/base_ui_controller.h"

class TutorialFaderCreator;

// As a level begins, the wizard explains once that moves or time are limited from now on.
// Everything but the dial that he means is dark, and any touch closes the window.
class RivevaruPopupScript : public BaseUIController {
 public:
  void Started() override;
  void Destroyed() override;

 protected:
  void OnShowed() override;
  void OnHided() override;

 private:
  Ref<TutorialFaderCreator> _shade;
};
