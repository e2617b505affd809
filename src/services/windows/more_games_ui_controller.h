#pragma once

#include <vector>

#include "engine/ui/canvas.h"
#include "ui/base_ui_controller.h"

// The publisher's other games, a page for each.
class MoreGamesUIController : public BaseUIController {
 public:
  void Created() override;
  void Reset() override;

 private:
  void AddPage(Object& page);
  void ChangePage(int dPage);
  void UpdateButtons();

  std::vector<Ref<CanvasGroup>> _groups;
  int _currentPage = 0;
};
