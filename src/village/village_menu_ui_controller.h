#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

// The village's menu bar: options, the bag, and the daily tasks with their mark for a new one.
class VillageMenuUIController : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;

  void CheckNewDailyTask();
  Object* NewMark() const { return _textNew.Get(); }

  bool ignoreMouseClick = false;  // a press while the bar is away does not open the daily tasks

 private:
  void ButtonInventoryOnClick();
  void ButtonEyeBallOnClick();
  void ShowNewMark();

  Ref<Object> _textNew, _drWindow;
  Vec2 _startPosText;
  EventListener _events;
};
