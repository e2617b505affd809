#pragma once

#include "ui/base_pop_up_controller.h"
#include "ui/base_ui_controller.h"

class AutosizedPopup;

// Says for two seconds that the board is being reshuffled.
class ReshuffleAnimationController : public BaseUIController {
 public:
  void Show() override;
};

// A bubble that stays pinned over a place of the board.
class CautionPopUpUIController : public BasePopUpController {
 public:
  void Created() override;
  void LateStep(float) override;
  void Show(Vec2 world) override;
  void Hide() override;

 private:
  Ref<AutosizedPopup> _popup;
  bool _showing = false;
  Vec2 _startPos;
  EventListener _events;
};

// A sign for cleared level tiles. It waits above the screen.
class ClearedTilesNotification : public Component {
 public:
  static constexpr float MOVE_OFFSET = 100;

  void Started() override {
    GetObject().SetPosition(GetObject().Position() + Vec2{0, MOVE_OFFSET});
  }
};
