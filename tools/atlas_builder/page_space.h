#pragma once

#include <optional>
#include <vector>

// Finds room for rectangles on a page, each as high up as it fits.
class PageSpace {
 public:
  struct Place {
    int x, y;
  };

  explicit PageSpace(int side) : _side(side), _steps{{0, 0, side}} {}

  std::optional<Place> Add(int width, int height);

 private:
  // The lower edge of the placed rectangles, as steps from left to right.
  struct Step {
    int x, y, width;
  };

  int _side;
  std::vector<Step> _steps;
};
