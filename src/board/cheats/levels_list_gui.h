#pragma once

#include "engine/scene/component.h"

// A button for each level that starts it at once, for testing.
class LevelsListGUI : public Component {
 public:
  void Started() override;

 private:
  static void OnLevelClick(int iLevel);
};
