#pragma once

#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "ui/base_ui_controller.h"

// Says briefly that the wagon can't leave, then destroys itself.
class WheelBrokenPopupScript : public Component {
 public:
  void ShowPopup() {
    GetObject().Rect()->SetAnchoredPosition(PlaceOutside(GetObject()));
    MoveAnchoredTo(&GetObject(), UIConsts::STOP_POSITION, UIConsts::SHOW_TWEEN_TIME)
        .Curve(UIConsts::SHOW_EASE)
        .Then([this] { After(3, [this] { HidePopup(); }); });
  }

 private:
  void HidePopup() {
    MoveAnchoredTo(&GetObject(), PlaceOutside(GetObject()), UIConsts::HIDE_TWEEN_TIME)
        .Curve(UIConsts::HIDE_EASE)
        .Then([this] { Scenes().Destroy(&GetObject()); });
  }
};
