#pragma once

#include "app/ui_consts.h"
#include "engine/scene/component.h"

// Starts everything, under the loading screen that it sits on, and leads to the first real scene.
class StartGamePoint : public Component {
 public:
  void Created() override;
  void Started() override;
  void Fields(FieldVisitor& field) override;

 private:
  Routine LeaveWhenReady();

  UIConsts::SCENE_ID _startingScene = UIConsts::SCENE_ID::NONE;  // NONE: stay here
};
