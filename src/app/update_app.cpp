#include "app/update_app.h"

#include "app/consts.h"
#include "app/game_manager.h"
#include "engine/machine/platform.h"

void UpdateApp::Created() {
  On("GoToUpdatePage", [] { TheDevice().openPage(std::string(Consts::GAME_URL)); });
  On("ClickClose", [] { GameManager::Instance()->ContinueWithoutUpdate(); });
}
