#include "minigames/puzzles/connect_puzzles.h"

#include "minigames/puzzles/lockpicking/lockpicking_board.h"
#include "minigames/puzzles/lockpicking/lockpicking_queue_panel.h"
#include "minigames/puzzles/move_water/move_water_controller.h"

void ConnectPuzzles() {
  using namespace minigames;
  ComponentTypeTable& types = ComponentTypes();
  types.Add<LockpickingBoard>("LockpickingBoard");
  types.Add<LockpickingQueuePanel>("LockpickingQueuePanel");
  types.Add<MoveWaterController>("MoveWaterController");
}
