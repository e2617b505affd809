#pragma once

#include <string>

// Tells the player something that no window can wait for. It lies over any scene, keeps no touches
// from what is below, and goes by itself.
void ShowNotice(const std::string& text);
