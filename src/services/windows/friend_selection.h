#pragma once

#include <algorithm>
#include <vector>

// Which rows of a list are ticked, where only so many may be.
struct FriendSelection {
  std::vector<bool> ticked;
  int most = -1;  // -1: all

  int Count() const { return static_cast<int>(std::ranges::count(ticked, true)); }
  bool IsAll() const { return !ticked.empty() && Count() == std::ssize(ticked); }

  // With room for one, a tick moves and can't be taken away.
  void Flip(std::size_t row) {
    if (most == 1) TickAll(false);
    ticked[row] = !ticked[row] && Count() != most;
  }
  void TickAll(bool on) {  // the first ones, as far as they may be
    for (int row = 0; row < std::ssize(ticked); ++row) ticked[row] = on && (most < 0 || row < most);
  }
};
