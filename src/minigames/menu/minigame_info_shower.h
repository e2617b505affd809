#pragma once

#include <string_view>

#include "engine/scene/object.h"
#include "engine/time/tween.h"

// A note that fades in and out. Its buttons are ignored while it does.
class MinigameInfoShower : public Component {
 public:
  void Created() override { HidePopupForce(); }

  void ButtonInfoOnClick();
  void CloseInfoOnClick();
  void ShowPopup() { FadeTo(1); }
  void HidePopup() { FadeTo(0); }
  void ShowPopupForce() { JumpTo(1); }
  void HidePopupForce() { JumpTo(0); }
  void SetText(std::string_view text);

 private:
  void FadeTo(float alpha);
  void JumpTo(float alpha);

  Tween _fade;
};
