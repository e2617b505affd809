#include "minigames/connect_minigames.h"

#include "minigames/arcade/connect_arcade.h"
#include "minigames/arcade/connect_table_games.h"
#include "minigames/menu/minigame_info_shower.h"
#include "minigames/menu/minigames_list.h"
#include "minigames/menu/minigames_menu_ui_controller.h"
#include "minigames/mini_game_ui_controller.h"
#include "minigames/minigames_buttons_script.h"
#include "minigames/puzzles/connect_puzzles.h"
#include "minigames/village_minigame/minigame_button_script.h"
#include "minigames/village_minigame/minigame_reward_popup_script.h"
#include "minigames/village_minigame/minigame_start_window.h"

void ConnectMinigames() {
  ComponentTypeTable& types = ComponentTypes();
  types.Add<MiniGameUIController>("MiniGameUIController");
  types.Add<MinigamesButtonsScript>("MinigamesButtonsScript");
  types.Add<OverlayPanel>("OverlayPanel");

  types.Add<MinigameButtonScript>("MinigameButtonScript");
  types.Add<MinigameRewardPopupScript>("MinigameRewardPopupScript");
  types.Add<MinigameStartWindow>("MinigameStartWindow");

  types.Add<MinigameInfoShower>("MinigameInfoShower");
  types.Add<MinigamesList>("MinigamesList");
  types.Add<MinigamesMenuUIController>("MinigamesMenuUIController");

  ConnectPuzzles();
  ConnectTableGames();
  ConnectArcade();
}
