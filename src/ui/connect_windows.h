#pragma once

// Registers the window system and the general windows.
void ConnectWindows();
