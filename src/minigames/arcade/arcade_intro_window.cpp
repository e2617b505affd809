/*
 * Opens the intro window that an arcade game names; Play hides it and starts that game, while the
 * close button and the backdrop only hide it.
 */
#include "minigames/arcade/arcade_intro_window.h"

#include "minigames/arcade/arcade_game.h"
#include "minigames/minigame_kinds.h"

Ref<Object> ArcadeIntroWindow::Open(const ArcadeGame& game) {
  auto* window = Make(game.introWindow)->Get<ArcadeIntroWindow>();
  // Read only when Play is clicked, so it can be set after `Make`.
  window->_game = game.type;
  return &window->GetObject();
}

void ArcadeIntroWindow::Created() {
  MinigamePopup::Created();
  On("ButtonPlayOnClick", [this] {
    Hide();
    OpenMinigame(_game, 0);
  });
  OnBack([this] { Hide(); }, {"ButtonClose", "RaycastBlocker"});
}
