#pragma once

#include "minigames/minigame_popup.h"

// Names the puzzle that the village offers, and what winning it brings.
class MinigameStartWindow : public MinigamePopup {
 public:
  static Ref<MinigamePopup> Open() { return Make("MinigameStartWindow"); }

  void Created() override;

 private:
  void ShowOffer();
  void Play();

  EventListener _events;
};
