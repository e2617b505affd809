/*
 * Plays the bag's pictures forwards and backwards through a cycle of four states. OpenBag starts
 * it, and Step moves _frame, waits out _timeToClose and returns to Closed.
 */
#include "hud/widgets/bag_opener.h"

#include "app/events/event_manager.h"
#include "engine/files/resources.h"
#include "engine/machine/input.h"
#include "engine/scene/object.h"
#include "engine/ui/image.h"

void BagOpener::Fields(FieldVisitor& field) {
  field("Frames", _frames);
  field("Speed", _speed);
}

void BagOpener::Created() {
  _events.On(EventManager::OnNeedAddItemToBagEvent,
             [this](const EventData& data) { OpenBag(data.Get<float>("time")); });
}

void BagOpener::OpenBag(float seconds) {
  // A closing bag turns round at its present picture; an open one only stays open longer.
  if (_state != BagState::Opened) _state = BagState::Opening;
  _timeToClose = std::max(_timeToClose, seconds);
}

void BagOpener::Step(float seconds) {
  if (GameInput().KeyPressed("T")) OpenBag(0);
  const auto last = static_cast<float>(_frames.size() - 1);
  switch (_state) {
    case BagState::Closed:
      return;
    case BagState::Opening:
      // At 0.025 seconds a picture, a step of 0.05 advances two. The clamp makes the comparison
      // with last exact.
      _frame = std::min(_frame + seconds / _speed, last);
      if (_frame == last) _state = BagState::Opened;
      break;
    case BagState::Opened:
      _timeToClose = std::max(_timeToClose - seconds, 0.0f);
      if (_timeToClose == 0) _state = BagState::Closing;
      break;
    case BagState::Closing:
      _frame = std::max(_frame - seconds / _speed, 0.0f);
      if (_frame == 0) _state = BagState::Closed;
      break;
  }
  Get<Image>()->SetSprite(_frames[static_cast<std::size_t>(_frame)]);
}
