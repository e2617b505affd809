#include "game/start_game.h"

#include "app/start_app.h"
#include "board/connect_board.h"
#include "data/player_settings.h"
#include "features/level_strategies.h"
#include "hud/connect_hud.h"
#include "levelflow/connect_level_flow.h"
#include "levelitems/connect_level_items.h"
#include "minigames/connect_minigames.h"
#include "services/connect_services.h"
#include "shop/connect_shop.h"
#include "story/connect_story.h"
#include "ui/connect_windows.h"
#include "village/connect_village.h"

void StartGame() {
  ConnectPlayerData();
  ConnectBoard();
  ConnectFeatures();
  ConnectWindows();
  ConnectServices();
  ConnectStory();
  ConnectShop();
  ConnectLevelItems();
  ConnectHud();
  ConnectLevelFlow();
  ConnectMinigames();
  ConnectVillage();
  StartApp();
}
