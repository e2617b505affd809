#include "levelitems/connect_level_items.h"

#include "engine/scene/component.h"
#include "levelitems/cursor_controller.h"

void ConnectLevelItems() {
  ComponentTypes().Add<CursorController>("CursorController");
}
