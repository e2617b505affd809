#include "game/start_game.h"

#include "app/start_app.h"

void StartGame() {
  StartApp();
}
