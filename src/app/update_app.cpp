/*
 * Wires the update card's two buttons: one opens the game's page, the other, like the back action,
 * goes on without the update.
 */
#include "app/update_app.h"

#include "app/consts.h"
#include "app/game_manager.h"
#include "engine/machine/platform.h"

void UpdateApp::Created() {
  TopCard::Created();
  Find<Button>("ButtonUpdate")->OnClick(GoToUpdatePage);
  Find<Button>("ButtonLater")->OnClick(ClickClose);
}

void UpdateApp::GoToUpdatePage() {
  TheDevice().openPage(std::string(Consts::GAME_URL));
}

void UpdateApp::ClickClose() {
  GameManager::Instance()->ContinueWithoutUpdate();
}
