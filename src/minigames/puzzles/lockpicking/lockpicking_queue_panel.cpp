/*
 * Listens for a new target and shows its two colours on two dials. Each dial turns away, the two
 * in opposite directions, changes its sprite at the end of that turn and then swings back to 0. A
 * colour is an index into the list of sprites.
 */
#include "minigames/puzzles/lockpicking/lockpicking_queue_panel.h"

#include "app/events/event_manager.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"

namespace minigames {

void LockpickingQueuePanel::Created() {
  _events.On(EventManager::OnRightMatchMinigameLockpickingEvent, [this](const EventData& target) {
    Turn("ColorA", target.Get<int>("element1"), 120);
    Turn("ColorB", target.Get<int>("element2"), -120);
  });
}

void LockpickingQueuePanel::Turn(std::string_view dial, int color, float degrees) {
  constexpr float kTime = 0.2f;
  Object* object = GetObject().Child(dial);
  CancelTweens(object);
  RotateTo(object, degrees, kTime).Then([this, object, color] {
    object->GetInChildren<Image>()->SetSprite(_pipes[static_cast<std::size_t>(color)]);
    RotateTo(object, 0, kTime);
  });
}

}  // namespace minigames
