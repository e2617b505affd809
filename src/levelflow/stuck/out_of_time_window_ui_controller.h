#pragma once

#include "levelflow/stuck/level_extension.h"
#include "ui/base_ui_controller.h"

// Stops a level that has run out of moves or time, and offers more of them, a new attempt, or the
// way home. With all runes found the level may be finished here.
class OutOfTimeWindowUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;

 protected:
  void OnShowed() override;

 private:
  void OnChoice(std::string_view button, std::function<void()> choose);
  void ShowOffers();
  void Extend(PaidWith payment);
  void WatchAd();
  void GiveUp(UIConsts::SCENE_ID scene);
  void ResetLevelAndTransitToScene(UIConsts::SCENE_ID scene);

  EventListener _events;
  Ref<Object> _layout;
  bool _isAsking = false;  // open, and nothing has been chosen yet
  int _tryindex = 0;       // adverts asked for since it opened
};
