#pragma once

#include <string_view>

#include "app/events/event.h"
#include "ui/base_pop_up_controller.h"
#include "ui/pieces/holds.h"

class UIButton;

// Base of the pop-ups of obstacles and chests. They spring up where the player has touched the
// board, and have one button.
class BoardPopUp : public BasePopUpController {
 public:
  void Destroyed() override { _events.Clear(); }
  void Show(Vec2 position) override;
  void Hide() override;

 protected:
  // The board and the pop-up both close it by calling `closing`, so that each is notified.
  void SetUp(std::string_view panel, std::string_view button, Event& closing);
  void ShowButton(std::string_view key, bool usable);

  Ref<UIButton> _buttonOk;
  EventListener _events;

 private:
  Ref<Object> _panel;
  PopUpHold _listed;
};
