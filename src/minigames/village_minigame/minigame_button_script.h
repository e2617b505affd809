#pragma once

#include "app/events/event.h"
#include "engine/scene/object.h"

class MinigamePopup;

// The village's button for the puzzle whose turn it is. The gems panel shows and hides it.
class MinigameButtonScript : public Component {
 public:
  void Created() override;
  void Started() override;

 private:
  void MinigameButtonOnClick();
  void ShowMinigameStartWindow();

  Ref<MinigamePopup> _startWindow;
  EventListener _events;
};
