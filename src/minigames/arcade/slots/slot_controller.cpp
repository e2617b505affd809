#include "minigames/arcade/slots/slot_controller.h"

#include "app/audio/music_manager.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/tween.h"

void SlotController::Fields(FieldVisitor& field) {
  field("MaxSpeed", _drive.maxSpeed);
  field("MinSpeed", _drive.minSpeed);
  field("SpinTime", _drive.spinTime);
}

void SlotController::Created() {
  _icons = Find("Icons");
  _drive.itemHeight = IconObject(SlotIcon::Seven).Rect()->Size().y;
  _reel = SlotReel(_drive, GameRandom().Range(0, kSlotIcons));
  PlaceIcons();
}

void SlotController::Step(float seconds) {
  constexpr float kJolt = 26;
  if (!_reel.IsSpinning()) return;
  _reel.Advance(seconds);
  PlaceIcons();
  if (_reel.IsSpinning()) return;
  MusicManager::PlaySound("slow_machine_slot_stop");
  MoveYTo(_icons.Get(), -kJolt, 0.09f).Curve(Ease::OutQuad).PingPong(2);
}

void SlotController::ShowGlow(bool isOn) {
  IconObject(_reel.Winner()).Child("Glow")->SetActive(isOn);
}

Object& SlotController::IconObject(SlotIcon icon) const {
  return *_icons->Child(static_cast<std::size_t>(icon));
}

void SlotController::PlaceIcons() {
  for (int i = 0; i < kSlotIcons; ++i) {
    const auto icon = static_cast<SlotIcon>(i);
    Object& object = IconObject(icon);
    object.SetPosition({0, _reel.HeightOf(icon)});
    object.Child("Picture")->SetActive(!_reel.IsBlurred());
    object.Child("Streak")->SetActive(_reel.IsBlurred());
  }
}
