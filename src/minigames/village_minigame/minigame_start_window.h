#pragma once

#include "minigames/minigame_popup.h"

// Presents the puzzle that the village offers, and the reward for winning it.
class MinigameStartWindow : public MinigamePopup {
 public:
  static Ref<MinigamePopup> Open() { return Make("MinigameStartWindow"); }

  void Created() override;

 private:
  void ShowOffer();
  void Play();

  EventListener _events;
};
