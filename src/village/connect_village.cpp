#include "village/connect_village.h"

void ConnectVillage() {}
