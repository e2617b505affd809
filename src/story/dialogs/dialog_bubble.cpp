#include "story/dialogs/dialog_bubble.h"

#include "engine/ui/label.h"
#include "story/dialogs/fade.h"

void DialogBubble::Created() {
  _text = Find<Label>("Text");
  HideBubbleForce();
}

Routine DialogBubble::ShowText(std::string text) {
  const Ref<DialogBubble> self = this;  // the routine may outlive the bubble
  if (_isShowing) {
    HideBubble();
    co_await Seconds(CHANGE_BUBBLE_SPEED);
    if (!self) co_return;
  }
  _text->SetText(text);
  ShowBubble();
  co_await Seconds(CHANGE_BUBBLE_SPEED);
}

void DialogBubble::ShowBubble() {
  FadeIn(GetObject(), CHANGE_BUBBLE_SPEED);
  _isShowing = true;
}

void DialogBubble::HideBubble() {
  FadeOut(GetObject(), CHANGE_BUBBLE_SPEED);
  _isShowing = false;
}

void DialogBubble::HideBubbleForce() {
  HideAtOnce(GetObject());
  _isShowing = false;
}

void DialogBubble::Flip() {
  Mirror(GetObject());
  Mirror(_text->GetObject());
}
