#include "levelflow/stuck/resurrect_window_ui_controller.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/lives.h"
#include "data/player_settings.h"
#include "ui/level_exits.h"
#include "ui/pieces/price.h"

using SCENE_ID = UIConsts::SCENE_ID;

namespace {

int BootsPrice() {
  return Catalogue().XMLPowerUpData.Get(PowerUpType::Boots).GemsCosts;
}

}  // namespace

void ResurrectWindowUIController::Created() {
  BaseUIController::Created();
  On("ResurrectButtonOnClick", [this] { HideAndTell({{"command", "resurrect"}}); });
  On("BuyResurrectButtonOnClick", [this] {
    EventData command{{"command", "buyresurrect"}};
    if (Player().Gem < BootsPrice()) command.Set("resurrect_patch", true);
    HideAndTell(command);
  });
  On("RetryButtonOnClick", [] {
    Player().ClearSavedLevel();
    EnterScene(SCENE_ID::VAZUR3);
  });
  On("ExitButtonOnClick", [] {
    Player().ClearSavedLevel();
    GameManager::Flow().SceneToTransit = SCENE_ID::VILLAGE;
    GameManager::Flow().TransitToScene(SCENE_ID::EMPTY_SCENE);
  });
}

void ResurrectWindowUIController::Enabled() {
  _events.On(EventManager::OnLivesCountChangedEvent, [this] { RefreshRetryButton(); });
}

bool ResurrectWindowUIController::OpenForm(const EventData&) {
  TryRescale();
  const bool isUnlocked = Player().PowerUpsState.Get(PowerUpType::Boots) > 0;
  const bool isCharged = Player().PowerUpCounter.Get(PowerUpType::Boots) > 0;
  Part("ResurrectLockedInfo")->SetActive(!isUnlocked);
  Part("ResurrectButton")->SetActive(isUnlocked && isCharged);
  Part("BuyResurrectButton")->SetActive(isUnlocked && !isCharged);
  ShowPrice(*Part<Label>("BootsPriceText"), BootsPrice(), Player().Gem);
  RefreshRetryButton();
  return true;
}

void ResurrectWindowUIController::RefreshRetryButton() {
  const Ref<CanvasGroup> button = Part<CanvasGroup>("RetryButton");
  button->SetAlpha(Player().Lives > 0 ? 1 : 0.4f);
  button->SetInteractable(Player().Lives > 0);
}

void ResurrectWindowUIController::HideAndTell(EventData command) {
  After(UIConsts::SHOW_TWEEN_TIME, [command = std::move(command)] {
    EventManager::OnEventFromResurrectWindowEvent.Call(command);
  });
  Hide();
}

void ResurrectWindowUIController::UseLife() {
  EventManager::OnEventFromResurrectWindowEvent.Call({{"command", "exitorretry_resurrect"}});
  TakeLife();
}
