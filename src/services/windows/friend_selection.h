#pragma once

#include <algorithm>
#include <vector>

// Which rows of a list are ticked, up to a limit.
struct FriendSelection {
  std::vector<bool> ticked;
  int most = -1;  // -1: no limit

  int Count() const { return static_cast<int>(std::ranges::count(ticked, true)); }
  bool IsAll() const { return !ticked.empty() && Count() == std::ssize(ticked); }

  // If only one row may be ticked, the tick moves and can't be removed.
  void Flip(std::size_t row) {
    if (most == 1) TickAll(false);
    ticked[row] = !ticked[row] && Count() != most;
  }
  void TickAll(bool on) {  // on: the first rows, up to the limit
    for (int row = 0; row < std::ssize(ticked); ++row) ticked[row] = on && (most < 0 || row < most);
  }
};
