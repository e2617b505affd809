#include "levelflow/finish/finish_level_anim.h"

#include "engine/ui/canvas.h"
#include "ui/base_ui_controller.h"

namespace {

constexpr float MOVE_SPEED = 0.5f;

}  // namespace

void FinishLevelAnim::Created() {
  _popup = Find("Popup");
  _finishButton = Find("FinishButton");
  _finishButton->SetActive(false);
  On("FinishButtonOnClick",
     [this] { After(0.1f, [] { OpenWindow(UIConsts::FORM_ID::FINISHLEVEL_WINDOW); }); });
}

void FinishLevelAnim::OnShowGoalAchievedPopup(const EventData& data) {
  if (data.Has("HideButton")) {
    _finishButton->Get<CanvasGroup>()->SetInteractable(false);
    FadeGroupTo(_finishButton.Get(), 0, 0.2f);
  } else if (data.Has("ShowButtonWothoutAnim")) {
    _popup->Get<CanvasGroup>()->SetAlpha(1);
    _finishButton->SetActive(true);
    _finishButton->SetScale(1);
  }
}

Routine FinishLevelAnim::Animate() {
  const Ref<Object> check = Find("PopupCheck");
  MoveAnchoredTo(_popup.Get(), {}, MOVE_SPEED).Curve(Ease::OutBack);
  FadeGroupTo(_popup.Get(), 1, MOVE_SPEED / 2);
  co_await Seconds(3);
  FadeGroupTo(Find("PopupBackAndText").Get(), 0, 1);
  MoveTo(check.Get(), _finishButton->Position(), 1).Curve(Ease::InOutBack);
  co_await Seconds(1);
  ScaleTo(check.Get(), {}, MOVE_SPEED).Curve(Ease::InBack);
  co_await Seconds(0.3f);
  _finishButton->SetActive(true);
  _finishButton->SetScale(0);
  ScaleTo(_finishButton.Get(), {1, 1}, MOVE_SPEED).Curve(Ease::OutBack);
  _popup->SetActive(false);
}
