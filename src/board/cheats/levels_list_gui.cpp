#include "board/cheats/levels_list_gui.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/level/level_files.h"
#include "data/player_settings.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"

using SCENE_ID = UIConsts::SCENE_ID;

void LevelsListGUI::Started() {
  for (int level = 1; level <= LevelFiles().GetLevelsAmount(); ++level) {
    Object* button = Scenes().Make("Prefabs/Tools/LevelBtn", &GetObject());
    if (!button) return;
    button->SetName("LevelBtn_" + std::to_string(level));
    button->GetInChildren<Label>()->SetText(std::to_string(level));
    button->Get<Button>()->OnClick([level] { OnLevelClick(level); });
  }
}

void LevelsListGUI::OnLevelClick(int iLevel) {
  Player().CurrentLevelNumber = iLevel;
  Player().ClearSavedLevel();
  GameManager::Flow().SceneToTransit = SCENE_ID::VAZUR3;
  GameManager::Flow().TransitToScene(SCENE_ID::VAZUR3);
}
