#include "page_space.h"

#include <algorithm>

std::optional<PageSpace::Place> PageSpace::Add(int width, int height) {
  std::optional<Place> best;
  for (size_t first = 0; first < _steps.size(); ++first) {
    const int x = _steps[first].x;
    if (x + width > _side) break;
    int y = 0;
    for (size_t i = first; i < _steps.size() && _steps[i].x < x + width; ++i) {
      y = std::max(y, _steps[i].y);
    }
    if (y + height <= _side && (!best || y < best->y)) best = Place{x, y};
  }
  if (!best) return best;

  const int end = best->x + width;
  std::vector<Step> steps;
  for (const Step& step : _steps) {
    const int stepEnd = step.x + step.width;
    if (step.x < best->x || step.x >= end) {
      steps.push_back(step);
    } else {
      if (step.x == best->x) steps.push_back({best->x, best->y + height, width});
      if (stepEnd > end) steps.push_back({end, step.y, stepEnd - end});
    }
  }
  _steps = std::move(steps);
  return best;
}
