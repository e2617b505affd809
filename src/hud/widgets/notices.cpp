/*
 * Controls two notices: one hides itself after a fixed time, the other is shown and hidden by
 * events.
 */
#include "hud/widgets/notices.h"

#include "app/events/event_manager.h"
#include "engine/scene/rect_layout.h"
#include "levelitems/hud_effects.h"
#include "ui/components/autosized_popup.h"

void ReshuffleAnimationController::Show() {
  constexpr float kShowTime = 2;
  BaseUIController::Show();
  After(kShowTime, [this] { Hide(); });
}

void CautionPopUpUIController::Created() {
  constexpr Vec2 kAboveCell{0, 0.45f};
  BasePopUpController::Created();
  _popup = Find<AutosizedPopup>("CautionPopUpFon");
  _popup->IsLocked = true;
  _popup->SetText("Hud.Caution");
  _events.On(EventManager::OnShowCautionPopupEvent,
             [this, kAboveCell](const EventData& data) { Show(PlaceIn(data) + kAboveCell); });
  _events.On(EventManager::OnHideCautionPopupEvent, [this] { Hide(); });
}

void CautionPopUpUIController::Show(Vec2 world) {
  _showing = true;
  _startPos = world;
  _popup->ShowPopup();
}

void CautionPopUpUIController::LateStep(float) {
  // Set again at every late step, so the bubble keeps its place in the world when the view moves.
  if (_showing) GetObject().SetWorldPosition(_startPos);
}

void CautionPopUpUIController::Hide() {
  // Cleared first, or LateStep would pull the bubble back from START_POSITION.
  _showing = false;
  _popup->HidePopup();
  GetObject().Rect()->SetAnchoredPosition(UIConsts::START_POSITION);
}
