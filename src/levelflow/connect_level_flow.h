#pragma once

// Registers this folder's components and debug windows.
void ConnectLevelFlow();
