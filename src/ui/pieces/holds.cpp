/*
 * Pairs a name added to the flow's list with its removal.
 */
#include "ui/pieces/holds.h"

#include <utility>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"

void PopUpHold::Take(std::string name) {
  Release();
  _name = std::move(name);
  GameManager::Flow().AddActivePopUpToList(_name);
}

void PopUpHold::Release() {
  // Clearing the name first makes a second release do nothing.
  const std::string name = std::exchange(_name, {});
  const GameManager* game = name.empty() ? nullptr : GameManager::Instance();
  // A hold may outlive the game manager.
  if (game && game->IsInitialized()) GameManager::Flow().RemoveActivePopUpFromList(name);
}
