#pragma once

#include <string>

// An entry in the flow's list of open windows and pop-ups. A window holds it as a member, so
// that it is released when the window is destroyed. Taking or releasing it twice is harmless.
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
