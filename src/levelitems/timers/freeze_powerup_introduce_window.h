#pragma once

#include <functional>

#include "data/level_time.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/holds.h"

// Two phrases about the freezer, over the board. A tap anywhere continues.
class FreezePowerupIntroduceWindow : public BaseUIController {
 public:
  // Opens a window that destroys itself. The last tap calls `then`, which may be empty.
  static void Tell(int dialogue, std::function<void()> then);

  void Created() override;
  void Show() override;
  void Hide() override;

 private:
  void GoOn();

  int _currentDialogueNumber = -1;
  int _currentPhraseNumber = 0;  // the next one to show
  std::function<void()> _then;
  PopUpHold _listed;
  TimeStopHold _timeStop;
};
