#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

// The road out of the village to the next level.
class ButtonPlayNextLevel : public Component {
 public:
  void Created() override;
  void Started() override { RefreshText(); }

 private:
  void RefreshText();
  void ButtonPlayNextLevelOnClick();

  EventListener _events;
};

// The road to the minigames, which opens later.
class MinigamesRoad : public Component {
 public:
  void Created() override;
};
