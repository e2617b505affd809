#include "minigames/puzzles/connect_puzzles.h"

#include "engine/scene/add_components.h"
#include "minigames/puzzles/bridge_builder/bridge_builder_minigame.h"
#include "minigames/puzzles/castle/castle_board.h"
#include "minigames/puzzles/difference/difference_board.h"
#include "minigames/puzzles/light_cave/light_cave_board.h"
#include "minigames/puzzles/lockpicking/lockpicking_board.h"
#include "minigames/puzzles/lockpicking/lockpicking_queue_panel.h"
#include "minigames/puzzles/move_water/move_water_controller.h"
#include "minigames/puzzles/nonogram/invisible_painting_board.h"
#include "minigames/puzzles/pipes/pipes_board.h"
#include "minigames/puzzles/wire/wire_revude_board.h"

void ConnectPuzzles() {
  using namespace minigames;
  ADD_COMPONENTS(ComponentTypes(), BridgeBuilderMinigame, CastleBoard, DifferenceBoard,
                 InvisiblePaintingBoard, LightCaveBoard, LockpickingBoard, LockpickingQueuePanel,
                 MoveWaterController, PipesBoard, WireRevudeBoard);
}
