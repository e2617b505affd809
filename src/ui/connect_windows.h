#pragma once

// Makes the window system and the general windows known to the templates and to the game's flow.
void ConnectWindows();
