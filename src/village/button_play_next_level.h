#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

// The roads out of the village: to the next level, and later also to the minigames.
class ButtonPlayNextLevel : public Component {
 public:
  void Created() override;
  void Started() override { RefreshText(); }

 private:
  void RefreshText();
  void ButtonPlayNextLevelOnClick();

  EventListener _events;
};
