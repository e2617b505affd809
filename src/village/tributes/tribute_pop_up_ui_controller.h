#pragma once

#include "app/events/event.h"
#include "app/flow/game_flow.h"
#include "engine/scene/component.h"
#include "ui/pieces/holds.h"

// Lists what the due tribute asks for and what it brings, over the button that sends it.
class TributePopUpUIController : public Component {
 public:
  void Enabled() override;
  void Disabled() override { _events.Clear(); }
  void Started() override;
  void Step(float seconds) override;

  void Toggle() { _state == State::Hidden ? Show() : Hide(); }
  void Hide();
  void Reinit();  // the list

 private:
  enum class State { Hidden, Shown, Forced };  // Forced: only sending hides it

  void Show();
  void ShowReward();
  void RefreshSendButton();

  State _state = State::Hidden;
  PopUpHold _hold;
  ClickHold _clicks;
  EventListener _events;
};
