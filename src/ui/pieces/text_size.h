#pragma once

#include <vector>

class Label;

// Gives one-line captions in a row the largest size at which all of them fit.
void ShareTextSize(const std::vector<Label*>& captions);
