#pragma once

#include <string>

#include "engine/scene/component.h"

class Label;

// A speech bubble that fades in with its text. It starts hidden.
class DialogBubble : public Component {
 public:
  static constexpr float CHANGE_BUBBLE_SPEED = 0.3f;

  void Created() override;

  Routine ShowText(std::string text);  // the previous text fades out first
  void ShowBubble();
  void HideBubble();
  void HideBubbleForce();
  void Flip();  // moves its tail to the other side
  bool IsShowing() const { return _isShowing; }

 private:
  Ref<Label> _text;
  bool _isShowing = false;
};
