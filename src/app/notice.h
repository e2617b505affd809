#pragma once

#include <string>

// Shows the player a message that can't wait for a window. It appears over any scene, lets touches
// through, and closes automatically.
void ShowNotice(const std::string& text);
