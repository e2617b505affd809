#pragma once

#include "engine/scene/component.h"

// The story's last words: what is left to do before the outro, and a farewell after it.
class LastQuestUIController : public Component {
 public:
  static void Open();

  void Started() override;
  void ShowGameCompletedMessage();

 private:
  void MessageOnClick();
  void Hide();
};
