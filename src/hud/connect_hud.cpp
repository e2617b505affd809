#include "hud/connect_hud.h"

#include "hud/docks/timer_controller.h"
#include "hud/vazur3_main_menu_window_ui_controller.h"

void ConnectHud() {
  ComponentTypeTable& types = ComponentTypes();
  types.Add<Vazur3MainMenuWindowUIController>("Vazur3MainMenuWindowUIController");
  types.Add<TimerController>("TimerController");
}
