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

void ConnectBoard() {
  ConnectLevelFiles();
  ThePlayerServices().isCheating = [] { return MatchCheats::IsCheatEnabled; };
  ComponentTypeTable& types = ComponentTypes();
  types.Add<BoardCameraMover>("BoardCameraMover");
  types.Add<BoardCameraScaler>("BoardCameraScaler");
  types.Add<BranchLightning>("BranchLightning");
  types.Add<CheatPanel>("CheatPanel");
  types.Add<CheatsEnabledController>("CheatsEnabledController");
  types.Add<LevelsListGUI>("LevelsListGUI");
  types.Add<MatchBoardGUI>("MatchBoardGUI");
  types.Add<MatchCameraZoomer>("MatchCameraZoomer");
  types.Add<MatchManager>("MatchManager");
  types.Add<TileAreaClip>("TileAreaClip");
  types.Add<TornadoFunnel>("TornadoFunnel");
}
