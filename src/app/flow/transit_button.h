#pragma once

#include "app/ui_consts.h"
#include "engine/scene/component.h"

// Makes the button on its object lead to another scene. A level in progress is saved.
class TransitButton : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override { field("Scene", _scene); }

 private:
  UIConsts::SCENE_ID _scene = UIConsts::SCENE_ID::NONE;
};
