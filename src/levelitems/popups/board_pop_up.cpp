#include "levelitems/popups/board_pop_up.h"

#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/tween.h"
#include "story/tips/tips.h"
#include "ui/ui_button.h"

void BoardPopUp::SetUp(std::string_view panel, std::string_view button, Event& closing) {
  BasePopUpController::Created();
  _panel = Find(panel);
  _buttonOk = Find<UIButton>(button);
  GetObject().Rect()->SetSize(_panel->Rect()->Size());
  SetActive(false);

  _events.On(closing, [this] {
    if (IsActive()) Hide();
  });
  // The required items may arrive while it is open.
  for (Event* gain :
       {&EventManager::OnObstacleItemCollectedEvent, &EventManager::OnResourceCollectedEvent}) {
    _events.On(*gain, [this] {
      if (IsActive()) ReInit();
    });
  }
  On("ButtonCloseOnClick", [&closing] { closing.Call(); });
  GameInput().OnBack(this, [&closing] {
    HasTutorialFader() ? GameManager::Instance()->MinimizeApp(true) : closing.Call();
    return true;
  });
}

void BoardPopUp::Show(Vec2 position) {
  constexpr float kSpringTime = 0.2f;
  SetActive(true);
  _listed.Take(Name());
  GetObject().Rect()->SetAnchoredPosition(UiCorrect(position));
  GetObject().MoveToFront();
  CancelTweens(_panel.Get());
  _panel->SetScale(0.7f);
  ScaleTo(_panel.Get(), {1, 1}, kSpringTime).Curve(Ease::OutBack);
  StandIn(kSpringTime);
}

void BoardPopUp::Hide() {
  _listed.Release();
  SetActive(false);
}

void BoardPopUp::ShowButton(std::string_view key, bool usable) {
  _buttonOk->SetLabel(Localer::GetText(key));
  usable ? _buttonOk->Enable() : _buttonOk->Disable();
}
