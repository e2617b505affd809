#include "ui/windows/new_user_window_ui_controller.h"

#include "app/consts.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/services.h"
#include "data/player_settings.h"
#include "data/stand_in.h"
#include "engine/basics/log.h"
#include "ui/windows/main_menu_ui_controller.h"

void NewUserWindowUIController::Created() {
  BaseUIController::Created();
  _buttonOk = Part<UIButton>("NewUserButtonOk");
  _buttonOkForce = Part<UIButton>("NewUserButtonOkForce");
  _buttonCancel = Part<UIButton>("NewUserButtonCancel");
  _avatarPicker = Part<AvatarPicker>("AvatarPicker");
  _input = Part<InputField>("NewUserWindowFon/InputField");
  _notAvailableText = Part("NewUserWindowFon/NotAvailableText");
  _input->SetLimit(MapConsts::USER_NAME_MAX_LENGTH);
  _input->OnChange([this](const std::string& name) {
    IsAvailableName(name) ? OkButton().Enable() : OkButton().Disable();
  });
  On("NewUserButtonOkOnClick", [this] { AddUser(); });
  On("NewUserButtonOkForceOnClick", [this] { AddUser(); });
  On("NewUserButtonCancelOnClick", [this] { Cancel(); });
  OnBack([this] { _isForce ? GameManager::Instance()->MinimizeApp(true) : Cancel(); });
}

bool NewUserWindowUIController::OpenForm(const EventData& request) {
  TryRescale();
  _isForce = request.Get<bool>("isforce");
  SetFormOrderOverUIEffects(true, 1);
  Refill();
  return true;
}

void NewUserWindowUIController::Refill() {
  _buttonOk->SetActive(!_isForce);
  _buttonCancel->SetActive(!_isForce);
  _buttonOkForce->SetActive(_isForce);
  OkButton().Disable();
  _notAvailableText->SetActive(false);
  _avatarPicker->ResetPicker();
  _input->SetText("");
  _input->Focus();
}

bool NewUserWindowUIController::IsAvailableName(const std::string& name) {
  const bool isTaken = name != kStandIn && Settings().Users.Contains(name);
  _notAvailableText->SetActive(isTaken);
  return name.find_first_not_of(' ') != name.npos && name != kStandIn && !isTaken;
}

void NewUserWindowUIController::Step(float) {
  if (GameInput().Released() && !IsSliding())
    _input->Focus();  // there is nothing else to type into
  if (GameInput().KeyPressed("Return") && OkButton().IsReady()) OkButton().OnClick();
}

void NewUserWindowUIController::Cancel() {
  Hide();
  OpenWindow(FORM_ID::USER_SELECTION_WINDOW);
}

void NewUserWindowUIController::AddUser() {
  const std::string name = _input->Text();
  if (!IsAvailableName(name)) return;
  Hide();
  QPlayerSettings& settings = Settings();
  settings.AddUser(name, false);
  settings.ChangeUser(name);
  Player().AvatarId = _avatarPicker->AvatarId();
  if (!settings.Users.Contains(kStandIn)) {
    LogInfo("profile_create_extra");
    TheServices().analytics->Report("profile_create_extra");
  }
  settings.RemoveUser(kStandIn);
  settings.Save();
  EventManager::OnUserChangedEvent.Call();
  EnterTheGame();
}
