/*
 * Asks a question whose texts and callbacks come with each request. A button without a text is
 * hidden, and a Yes with the watch-advert text turns the window into an offer, which changes the
 * caption's place, the touch beside the window and the way Yes closes it. OpenForm sets all this
 * anew for each request.
 */
#include "ui/windows/confirm_window_big_ui_controller.h"

#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"

void ConfirmWindowBigUIController::Created() {
  BaseUIController::Created();
  On("ButtonBigYesOnClick", [this] { ButtonBigYesOnClick(); });
  On("ButtonBigNoOnClick", [this] { ButtonBigNoOnClick(); });
  On("RaycastBlockerOnClick", [this] {
    if (!_isAdvertOffer) ButtonBigYesOnClick();
  });
  _buttonYes = Part<UIButton>("ButtonBigYes");
  _buttonNo = Part<UIButton>("ButtonBigNo");
  _caption = Part<Label>("ConfirmWindowBigFon/CaptionText");
  _gemIcon = Part("ConfirmWindowBigFon/gemIcon");
  // Kept as they were at first, so that repeated offers don't narrow and shift the caption further
  // each time.
  _captionPosition = _caption->GetObject().Position();
  _captionSize = _caption->GetObject().Rect()->Size();
  OnBack([this] { AnswerBack(); });
}

bool ConfirmWindowBigUIController::OpenForm(const EventData& request) {
  TryRescale();
  const auto textYes = request.Get<std::string>("textYes");
  _callbackYes = request.Get<std::function<void()>>("callbackYes");
  _callbackNo = request.Get<std::function<void()>>("callbackNo");
  _isAnswered = false;
  _buttonYes->AllowInteractableAfterAntiClick = true;
  _caption->SetText(request.Get<std::string>("caption"));
  ShowButton(*_buttonYes, textYes);
  ShowButton(*_buttonNo, request.Get<std::string>("textNo"));
  // Yes is opposite No, or in the middle if it is alone.
  const Vec2 other = _buttonNo->GetObject().Position();
  // With No at x = -150, Yes goes to 150.
  _buttonYes->GetObject().SetPosition({_buttonNo->GetObject().IsActive() ? -other.x : 0, other.y});
  ShowAsOffer(!textYes.empty() && textYes == Localer::GetText("ShopItemNameWatchAd"));
  return true;
}

void ConfirmWindowBigUIController::ShowButton(UIButton& button, const std::string& text) {
  button.SetActive(!text.empty());
  button.SetLabel(text);
  button.Enable();
}

// The offer shows its gems left of the text.
void ConfirmWindowBigUIController::ShowAsOffer(bool isOffer) {
  _isAdvertOffer = isOffer;
  _gemIcon->SetActive(isOffer);
  const float iconWidth = isOffer ? _gemIcon->Rect()->Size().x : 0;
  Object& caption = _caption->GetObject();
  // An icon 60 wide makes the caption 60 narrower and moves it 30 to the right, which keeps the
  // right edge of a centred caption in place.
  caption.Rect()->SetSize(_captionSize - Vec2{iconWidth, 0});
  caption.SetPosition(_captionPosition + Vec2{iconWidth / 2, 0});
}

void ConfirmWindowBigUIController::ButtonBigYesOnClick() {
  if (_isAdvertOffer) {
    // An accepted offer stays open for another second. The flag keeps a second Yes, or a No, from
    // being answered meanwhile.
    if (std::exchange(_isAnswered, true)) return;
    _buttonYes->AllowInteractableAfterAntiClick = false;
    After(1, [this] { Hide(); });
  } else {
    Hide();
  }
  if (_callbackYes) _callbackYes();
}

void ConfirmWindowBigUIController::ButtonBigNoOnClick() {
  if (_isAnswered) return;
  Hide();
  if (_callbackNo) _callbackNo();
}

// Back counts as No only while that button is shown. Otherwise the app is minimized and the
// question stays unanswered.
void ConfirmWindowBigUIController::AnswerBack() {
  if (_buttonNo->GetObject().IsActive()) {
    ButtonBigNoOnClick();
  } else {
    GameManager::Instance()->MinimizeApp(true);
  }
}
