/*
 * Serves cave levels with a depth marker moved by events, a lantern and a plant that rises when
 * collected. The meter and the lantern share KeepForCaves, which settles whether they stay.
 */
#include "hud/widgets/cave_widgets.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "board/level_board.h"
#include "board/match_board_data.h"
#include "engine/drawing/particles.h"
#include "engine/files/named_fields.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"

namespace {

void KeepForCaves(EventListener& events, Object& widget) {
  // Hidden until the level is ready, since its type is read only then.
  widget.SetActive(false);
  OnLevelReady(events, [&widget] {
    LevelData().LevelType == LevelType::Cave ? widget.SetActive(true) : Scenes().Destroy(&widget);
  });
}

}  // namespace

void CaveMeter::Fields(FieldVisitor& field) {
  FIELDS(_startMarkerY, _endMarkerY, _bottomCavePositionY, _marker);
}

void CaveMeter::Created() {
  KeepForCaves(_events, GetObject());
  UpdatePosition(0, false);
  _events.On(EventManager::OnCaveMarkerPositionChangedEvent, [this](const EventData& data) {
    if (data.Has("MoveToBotoom")) return MoveMarker(_bottomCavePositionY, 3);
    UpdatePosition(data.Get<float>("Position"), data.Get<bool>("Animated"));
  });
}

void CaveMeter::UpdatePosition(float percent, bool animated) {
  // The value is a share from 0 to 1: with a start of 200 and an end of -200, 0.25 gives 100.
  MoveMarker(Lerp(_startMarkerY, _endMarkerY, std::clamp(percent, 0.0f, 1.0f)),
             animated ? 1 : 0.01f);
}

void CaveMeter::MoveMarker(float y, float seconds) {
  // A new position replaces the running move instead of competing with it.
  CancelTweens(_marker.Get());
  MoveYTo(_marker.Get(), y, seconds);
}

void Lantern::Created() {
  KeepForCaves(_events, GetObject());
}

void CaveBottomAnimator::Fields(FieldVisitor& field) {
  FIELDS(_plant, _destructEffect);
}

void CaveBottomAnimator::Created() {
  On("PlayCollectPlantAnimation", [this] { PlayCollectPlantAnimation(); });
}

void CaveBottomAnimator::PlayCollectPlantAnimation() {
  for (ParticleSystem* debris : _destructEffect->GetAllInChildren<ParticleSystem>()) debris->Play();
  MusicManager::PlaySound("plant_break");
  // Both moves count from this first height, so the plant ends 0.5 above it, not 0.6.
  const float y = _plant->Position().y;
  MoveYTo(_plant.Get(), y + 0.1f, 0.1f).Curve(Ease::InOutSine).Then([plant = _plant, y] {
    MoveYTo(plant.Get(), y + 0.5f, 4).Curve(Ease::InOutSine);
  });
}
