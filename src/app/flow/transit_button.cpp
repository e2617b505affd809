#include "app/flow/transit_button.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "engine/scene/object.h"
#include "engine/ui/controls.h"

void TransitButton::Created() {
  Button* button = Get<Button>();
  if (!button) return;
  button->OnClick([this] {
    Get<Button>()->SetInteractable(false);  // once is enough
    GameFlow& flow = GameManager::Flow();
    const bool isLevel = flow.GetCurrentScene() == UIConsts::SCENE_ID::VAZUR3;
    isLevel ? flow.LeaveLevel(_scene) : flow.TransitToScene(_scene);
  });
}
