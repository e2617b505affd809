#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class ResourceMillPopupUIController;

// Opens the mill, and glows while the mill can still convert something today.
class WindMillButtonScript : public Component {
 public:
  void Created() override;
  void Started() override { Run(WatchTheDay()); }

 private:
  Routine WatchTheDay();
  void ShowSunburst(bool state);
  void WindMillButtonOnClick();

  bool _sunburstCurrentState = true;
  Ref<ResourceMillPopupUIController> _window;
  EventListener _events;
};
