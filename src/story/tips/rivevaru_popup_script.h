#pragma once

#include "ui/base_ui_controller.h"

class TutorialFaderCreator;

// The wizard has a word with the player as a level begins: its moves or time are limited from now
// on. All is dark but the dial that he means, and any touch ends it. He says it once.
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
