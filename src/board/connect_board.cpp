#include "board/connect_board.h"

#include "board/camera/board_camera_mover.h"
#include "board/camera/board_camera_scaler.h"
#include "board/camera/match_camera_zoomer.h"
#include "board/cheats/cheat_panel.h"
#include "board/cheats/levels_list_gui.h"
#include "board/cheats/match_cheats.h"
#include "board/level/level_files.h"
#include "board/match_manager.h"
#include "board/view/branch_lightning.h"
#include "board/view/tile_area_clip.h"
#include "board/view/tornado_funnel.h"
#include "data/player_services.h"
#include "engine/scene/add_components.h"

void ConnectBoard() {
  ConnectLevelFiles();
  ThePlayerServices().isCheating = [] { return MatchCheats::IsCheatEnabled; };
  ADD_COMPONENTS(ComponentTypes(), BoardCameraMover, BoardCameraScaler, BranchLightning, CheatPanel,
                 CheatsEnabledController, LevelsListGUI, MatchBoardGUI, MatchCameraZoomer,
                 MatchManager, TileAreaClip, TornadoFunnel);
}
