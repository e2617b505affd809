#pragma once

#include <string>

// A place in the flow's list of what is open on the screen, held by a window as its member: let go
// at the latest when the window is destroyed. Taking or releasing twice does nothing.
class PopUpHold {
 public:
  PopUpHold() = default;
  PopUpHold(const PopUpHold&) = delete;
  PopUpHold& operator=(const PopUpHold&) = delete;
  ~PopUpHold() { Release(); }

  void Take(std::string name);
  void Release();

 private:
  std::string _name;
};
