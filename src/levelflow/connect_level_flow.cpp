#include "levelflow/connect_level_flow.h"

void ConnectLevelFlow() {}
