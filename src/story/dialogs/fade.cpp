#include "story/dialogs/fade.h"

#include "app/helpers.h"
#include "engine/scene/object.h"
#include "engine/ui/label.h"

Tween FadeIn(Object& group, float seconds) {
  CancelTweens(&group);
  return Helpers::FadeInCanvasGroup(*group.Get<CanvasGroup>(), seconds, FadeTime::Remaining);
}

Tween FadeOut(Object& group, float seconds) {
  CancelTweens(&group);
  return Helpers::FadeOutCanvasGroup(*group.Get<CanvasGroup>(), seconds, FadeTime::Remaining);
}

void HideAtOnce(Object& group) {
  CancelTweens(&group);
  group.Get<CanvasGroup>()->SetAlpha(0);
}

Routine ChangeText(Ref<Object> group, Ref<Label> label, std::string text) {
  FadeOut(*group, FADE_TEXT_SPEED);
  co_await Seconds(FADE_TEXT_SPEED);
  label->SetText(text);
  if (!text.empty() && text != "\n") FadeIn(*group, FADE_TEXT_SPEED);
}

void Mirror(Object& object) {
  object.SetScale({-object.Scale().x, object.Scale().y});
}
