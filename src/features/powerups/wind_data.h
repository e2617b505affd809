#pragma once

// How a chip shakes, see `BoardView::ChipTrembles`.
struct CellTremble {
  float Strength = 0, Seconds = 0;
};

// A gust of wind on a chip.
struct WindData {
  float Timer = 0;  // seconds
  CellTremble Tremble;
};
