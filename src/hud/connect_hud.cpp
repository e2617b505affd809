#include "hud/connect_hud.h"

void ConnectHud() {}
