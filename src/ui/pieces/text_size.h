#pragma once

#include <vector>

class Label;

// Gives captions of one line, which stand in a row, the largest size at which each has room.
void ShareTextSize(const std::vector<Label*>& captions);
