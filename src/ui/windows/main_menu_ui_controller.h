#pragma once

#include "ui/base_ui_controller.h"

// The screen before the village: greets the player, and leads to the game, the options and the
// other players. Until there is a first player it asks for one.
class MainMenuUIController : public BaseUIController {
 public:
  void Created() override;
  void Started() override;
  void Destroyed() override;
  void ReInit() override;
  void Show() override { ShowAtOnce(); }
  void Hide() override { HideAtOnce(); }

 private:
  void ButtonPlayOnClick();
  void OpenNewUserWindow();
  void RefreshUserButton();
  void EvenOutCaptions();

  EventListener _events;
};

// Enters the village, and counts the first time in this run of the game.
void EnterTheGame();
