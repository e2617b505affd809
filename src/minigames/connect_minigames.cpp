#include "minigames/connect_minigames.h"

void ConnectMinigames() {}
