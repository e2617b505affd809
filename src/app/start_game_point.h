#pragma once

#include "app/ui_consts.h"
#include "engine/scene/component.h"

// Sits on the loading screen, starts everything, and then enters the first real scene.
class StartGamePoint : public Component {
 public:
  void Created() override;
  void Started() override;
  void Fields(FieldVisitor& field) override;

 private:
  Routine LeaveWhenReady();

  UIConsts::SCENE_ID _startingScene = UIConsts::SCENE_ID::NONE;  // NONE: stay here
};
