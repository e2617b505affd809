#pragma once

#include "services/ranking/leader_board_list.h"
#include "ui/base_ui_controller.h"

// The ranking of the level that is being played. A touch beside it closes it.
class LeaderboardUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void Step(float seconds) override;

 private:
  Ref<LeaderBoardList> _leaderBoard;
  int _points = 0;  // that the list shows
};
