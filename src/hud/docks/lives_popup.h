#pragma once

#include "engine/scene/component.h"

// A small panel beside the lives with one button. A touch anywhere else closes it.
class LivesPopup : public Component {
 public:
  void Created() override { Show(false, 0); }
  void Step(float) override;

  bool IsShowing() const { return _isShowing; }
  void ShowPopup() { Show(true, SHOW_HIDE_SPEED); }
  void HidePopup() { Show(false, SHOW_HIDE_SPEED); }
  void ShowForce() { Show(true, 0); }
  void HideForce() { Show(false, 0); }

 private:
  static constexpr float SHOW_HIDE_SPEED = 0.2f;  // seconds for a whole fade

  void Show(bool on, float seconds);
  void UpdateButton();

  bool _isShowing = false;
};

// Refills the lives for a phoenix feather. The dock opens it only while the player has one.
class LivesFeatherPopup : public LivesPopup {
 public:
  void Created() override;

 private:
  void FeatherButtonOnClick();
};

class LivesAskPopup : public LivesPopup {
 public:
  void Created() override {
    LivesPopup::Created();
    On("LiveButtonOnClick", [this] { HidePopup(); });
  }
};

// Disappears after three seconds.
class PhoenixFeatherEffect : public Component {
 public:
  void Started() override;
};
