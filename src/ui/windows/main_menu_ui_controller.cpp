#include "ui/windows/main_menu_ui_controller.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "data/stand_in.h"
#include "engine/machine/input.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/label.h"
#include "ui/components/avatar_picker.h"
#include "ui/pieces/text_size.h"
#include "ui/ui_button.h"

namespace {

constexpr Vec2 kOutOfSight{0, -300};  // of the panel at the lower edge

bool IsFirstPlayerMissing() {
  return Player().Name == kStandIn;
}

}  // namespace

void EnterTheGame() {
  if (std::exchange(GameManager::Instance()->ColdStart, false)) ++Player().EnterTheGameAmount;
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VILLAGE);
}

void MainMenuUIController::Created() {
  BaseUIController::Created();
  GameInput().SetMultiTouch(true);
  _events.On(EventManager::OnUserChangedEvent, [this] { RefreshUserButton(); });
  _events.On(EventManager::OnMainLoginTypeWindowClosed, [this](const EventData& data) {
    if (data.Get<std::string>("Result") != "FB") After(0.5f, [this] { OpenNewUserWindow(); });
  });
  _events.On(EventManager::OnLocalizationLoadedEvent, [this] {
    After(0, [this] { EvenOutCaptions(); });  // once they have their new texts
  });
  On("ButtonPlayOnClick", [this] { ButtonPlayOnClick(); });
  On("ButtonOptionsOnClick", [] {
    if (!IsFirstPlayerMissing()) OpenWindow(FORM_ID::OPTIONS_WINDOW, {{"scene", "mainmenu"}});
  });
  On("ButtonExitOnClick", [] {
    if (!IsFirstPlayerMissing()) OpenWindow(FORM_ID::USER_SELECTION_WINDOW);
  });
  On("ButtonMoreGamesOnClick", [] { OpenWindow(FORM_ID::MORE_GAMES); });
  On("UserButtonOnClick", [] {});
  On("ButtonFacebookOnClick", [] {});
}

void MainMenuUIController::Destroyed() {
  GameInput().SetMultiTouch(false);
}

void MainMenuUIController::Started() {
  ReInit();
  EvenOutCaptions();
  if (IsFirstPlayerMissing()) {
    After(1, [this] { OpenNewUserWindow(); });
    Part("BottomPanelController")->MakeRect().SetAnchoredPosition(kOutOfSight);
  }
  // Saves when the player returns here, but not at the game's start.
  if (!std::exchange(GameManager::Instance()->MainMenuFirstStart, false)) Settings().Save();
}

void MainMenuUIController::ReInit() {
  Part("ButtonResetSettings")->SetActive(false);
  RefreshUserButton();
}

void MainMenuUIController::RefreshUserButton() {
  const Ref<UIButton> button = Part<UIButton>("UserButton");
  button->SetActive(!IsFirstPlayerMissing());
  button->SetLabel(Localer::GetText("WelcomeUser", Player().Name));
  ShowFace(button->GetObject(), Player().AvatarId);
}

void MainMenuUIController::EvenOutCaptions() {
  ShareTextSize({Part<Label>("ButtonMoreGames/Label").Get(), Part<Label>("ButtonExit/Label").Get(),
                 Part<Label>("ButtonOptions/Label").Get()});
}

void MainMenuUIController::ButtonPlayOnClick() {
  if (!IsFirstPlayerMissing()) EnterTheGame();
}

void MainMenuUIController::OpenNewUserWindow() {
  OpenWindow(FORM_ID::NEW_USER_WINDOW, {{"isforce", true}});
}
