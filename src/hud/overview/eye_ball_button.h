#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class Image;

// Opens the window that reveals the map, and blinks while the player can afford a reveal.
class EyeBallButton : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;
  void PointerEnter(const PointerEvent&) override { _isOver = true; }
  void PointerExit(const PointerEvent&) override { _isOver = false; }

  bool IsBlinking() const;

 private:
  void EyeBallOnClick();

  Ref<Image> _eyeHighlightedImage;
  float _blinkTime = 0;
  bool _isOver = false;
  EventListener _events;
};
