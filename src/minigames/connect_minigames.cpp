#include "minigames/connect_minigames.h"

#include "engine/scene/add_components.h"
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
  ADD_COMPONENTS(ComponentTypes(), MiniGameUIController, MinigamesButtonsScript, OverlayPanel,
                 MinigameButtonScript, MinigameRewardPopupScript, MinigameStartWindow,
                 MinigameInfoShower, MinigamesList, MinigamesMenuUIController);
  ConnectPuzzles();
  ConnectTableGames();
  ConnectArcade();
}
