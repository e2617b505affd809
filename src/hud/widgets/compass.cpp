/*
 * Turns an arrow towards the nearest of the given places, seen from the main camera. An event
 * points it once, gives Step a list to follow for three seconds, or sets _spin; following goes
 * before spinning.
 */
#include "hud/widgets/compass.h"

#include "app/events/event_manager.h"
#include "board/board_types.h"
#include "data/player_settings.h"
#include "engine/drawing/camera.h"
#include "engine/scene/object.h"

void Compass::Created() {
  _arrow = Find("Arrow");
  SetActive(Player().UpgradeCompass);
  _events.On(EventManager::OnCompasArrowEvent,
             [this](const EventData& data) { OncompassArrowEvent(data); });
  _events.On(EventManager::OnCompasArrowSpin,
             [this](const EventData& data) { _spin = data.Get<bool>("spin", _spin); });
}

void Compass::OncompassArrowEvent(const EventData& data) {
  constexpr float kFollowTime = 3;
  if (!data.Has("cell")) return;
  if (data.Has("moveInUpdate") && data.Has("runesPositions")) {
    _followed = data.Get<std::vector<Vec2>>("runesPositions");
    _followTime = kFollowTime;
  } else if (!_spin) {
    PointToNearest({WorldPosOf(data.Get<BoardPos>("cell"))});
  }
}

void Compass::Step(float seconds) {
  constexpr float kSpinSpeed = 600;  // degrees a second
  // An empty list must not reach PointToNearest, which dereferences the result of min_element.
  if (_followTime > 0 && !_followed.empty()) {
    _followTime -= seconds;
    PointToNearest(_followed);
  } else if (_spin) {
    _arrow->SetRotation(std::fmod(_arrow->Rotation() - kSpinSpeed * seconds, 360.0f));
  }
}

void Compass::PointToNearest(const std::vector<Vec2>& runes) {
  const Vec2 here = Camera::Main()->GetObject().WorldPosition();
  const Vec2 way = *std::ranges::min_element(runes, {}, [here](Vec2 rune) {
    return Distance(rune, here);
  }) - here;
  // The angle from atan2 starts at the right, the arrow's at the top: a rune straight above gives
  // 90 - 90 = 0.
  _arrow->SetRotation(std::atan2(way.y, way.x) * 180 / kPi - 90);
}
