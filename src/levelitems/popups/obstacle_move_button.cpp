#include "levelitems/popups/obstacle_move_button.h"

#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "engine/drawing/particles.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/controls.h"
#include "levelitems/hud_effects.h"
#include "ui/pieces/pulse.h"

namespace {

constexpr float HIDE_SHOW_BUTTON_TIME = 0.2f;

}  // namespace

Vec2 ObstacleMoveButton::ClampPositionIntoScreen(Vec2 position, Vec2 canvas) {
  const Vec2 reach = canvas / 2 - Vec2{250, 200};
  return {std::clamp(position.x, -reach.x, reach.x), std::clamp(position.y, -reach.y, reach.y)};
}

void ObstacleMoveButton::Created() {
  Get<Button>()->OnClick([this] { OnButtonClicked(); });
  _events.On(EventManager::OnShowObstacleMoveButtonEvent,
             [this](const EventData& data) { Show(data); });
  _events.On(EventManager::OnHideObstacleMoveButtonEvent, [this] { Hide(); });
}

void ObstacleMoveButton::Show(const EventData& data) {
  if (Player().LastLevelWinTrigger) return;
  _lastShownObstacleId = data.Get<int>("obstacleId");
  SetActive(true);
  GetObject().SetPosition(ClampPositionIntoScreen(PlaceIn(data), UICanvas()->Rect()->Size()));
  GetObject().GetInChildren<ParticleSystem>()->Play();
  StartPulse(&GetObject(), 1.1f);
  FadeGroupTo(&GetObject(), 1, HIDE_SHOW_BUTTON_TIME);
}

void ObstacleMoveButton::Hide() {
  _lastShownObstacleId = -1;
  StopPulse(&GetObject());
  FadeGroupTo(&GetObject(), 0, HIDE_SHOW_BUTTON_TIME).Then([this] { SetActive(false); });
}

void ObstacleMoveButton::OnButtonClicked() {
  if (Player().LastLevelWinTrigger || _lastShownObstacleId < 0) return;
  EventManager::OnObstacleMoveButtonClickedEvent.Call({{"obstacleId", _lastShownObstacleId}});
  ParticleSystem* sparks = GetObject().GetInChildren<ParticleSystem>();
  sparks->StopEmitting();
  sparks->Clear();
}
