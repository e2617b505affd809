#pragma once

#include "data/game_enums.h"
#include "minigames/minigame_popup.h"

struct ArcadeGame;

// The host of an arcade game invites the player to a run.
class ArcadeIntroWindow : public MinigamePopup {
 public:
  static Ref<Object> Open(const ArcadeGame& game);

  void Created() override;

 private:
  EMinigameType _game = EMinigameType::None;
};
