#include "game/start_game.h"

#include "app/start_app.h"
#include "board/connect_board.h"
#include "data/player_settings.h"
#include "features/level_strategies.h"
#include "levelitems/connect_level_items.h"
#include "ui/connect_windows.h"

void StartGame() {
  ConnectPlayerData();
  ConnectBoard();
  ConnectFeatures();
  ConnectLevelItems();
  ConnectWindows();
  StartApp();
}
