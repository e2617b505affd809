#pragma once

#include "services/ranking/leader_board_list.h"
#include "ui/base_ui_controller.h"

// The ranking of the current level. A touch outside closes it.
class LeaderboardUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void Step(float seconds) override;

 private:
  Ref<LeaderBoardList> _leaderBoard;
  int _points = 0;  // as the list shows them
};
