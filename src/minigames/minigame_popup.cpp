#include "minigames/minigame_popup.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/match_prefabs_cache.h"
#include "engine/scene/scene_tree.h"

Ref<MinigamePopup> MinigamePopup::Make(std::string_view templateName) {
  const WindowCreator* creator = GameManager::Flow().UiCreator();
  const Object* original = MatchPrefabsCache::GetPrefab(templateName);
  if (!creator || !original) return nullptr;
  auto* popup = Scenes().Copy(*original, creator->currentCanvas.Get())->Get<MinigamePopup>();
  popup->TryRescale();
  popup->Show();
  return popup;
}

void MinigamePopup::Created() {
  BaseUIController::Created();
  FormID = FORM_ID::NONE;
  RootUIController = false;
}

void MinigamePopup::OnHided() {
  BaseUIController::OnHided();
  Scenes().Destroy(&GetObject());
}
