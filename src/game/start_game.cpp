#include "game/start_game.h"

#include "app/start_app.h"
#include "board/connect_board.h"
#include "data/player_settings.h"

void StartGame() {
  ConnectPlayerData();
  ConnectBoard();
  StartApp();
}
