#pragma once

#include "app/ui_consts.h"
#include "engine/scene/scene_tree.h"

// Says briefly that the wagon can't leave, then destroys itself.
class WheelBrokenPopupScript : public Component {
 public:
  void ShowPopup() {
    MoveAnchoredTo(&GetObject(), UIConsts::STOP_POSITION, UIConsts::SHOW_TWEEN_TIME)
        .Curve(UIConsts::SHOW_EASE)
        .Then([this] { After(3, [this] { HidePopup(); }); });
  }

 private:
  void HidePopup() {
    MoveAnchoredTo(&GetObject(), UIConsts::START_POSITION, UIConsts::HIDE_TWEEN_TIME)
        .Curve(UIConsts::HIDE_EASE)
        .Then([this] { Scenes().Destroy(&GetObject()); });
  }
};
