#pragma once

#include <string>
#include <vector>

#include "data/board_records.h"

// Takes all chips off a map, one part after another, and lets the game refill it: at the start,
// with all areas open, and without crates, ice and chains. Returns the cells that stay empty.
// `text` is the content of the map's file.
std::vector<BoardPos> FindDryCells(const std::string& name, const std::string& text);
