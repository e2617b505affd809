#include "story/tips/rivevaru_popup_script.h"

#include "app/events/event_manager.h"

void RivevaruPopupScript::Started() {
  FormID = FORM_ID::NONE;
  Dynamic = true;
  On("RaycastBlockerOnClick", [this] { Hide(); });
  OnBack([this] { Hide(); });
  EventManager::OnStopWaypointArrow.Call({{"show", false}});
  Show();
}

void RivevaruPopupScript::OnHided() {
  BaseUIController::OnHided();
  EventManager::OnStopWaypointArrow.Call({{"show", true}});
}
