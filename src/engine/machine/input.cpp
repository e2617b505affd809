#include "engine/machine/input.h"

#include <algorithm>

namespace {

template <class List>
bool Contains(const List& list, std::string_view name) {
  return std::find(list.begin(), list.end(), name) != list.end();
}

const Touch* FindTouch(const std::vector<Touch>& touches, int id) {
  const auto found = std::find_if(touches.begin(), touches.end(),
                                  [id](const Touch& touch) { return touch.id == id; });
  return found == touches.end() ? nullptr : &*found;
}

}  // namespace

Input& GameInput() {
  static Input input;
  return input;
}

bool Input::IsIn(Touch::Phase phase) const {
  const Touch* touch = FindTouch(_touches, 0);
  return touch && !_isOnCover && touch->phase == phase;
}

bool Input::Pressed() const {
  return IsIn(Touch::Phase::Began);
}

bool Input::Held() const {
  return Pressed() || IsIn(Touch::Phase::Held);
}

bool Input::Released() const {
  return IsIn(Touch::Phase::Ended);
}

bool Input::KeyPressed(std::string_view name) const {
  return Contains(_pressedKeys, name);
}

bool Input::KeyHeld(std::string_view name) const {
  return Contains(_heldKeys, name);
}

void Input::OnBack(Ref<Component> owner, BackAnswer answer) {
  _answerers.push_back({std::move(owner), std::move(answer)});
}

void Input::FeedTouch(int id, Touch::Phase phase, Vec2 position) {
  _fed.push_back({id, phase, position, {}});
}

void Input::FeedKey(std::string name, bool down) {
  _fedKeys.push_back({std::move(name), down});
}

void Input::FeedText(std::string text) {
  _fedText += text;
}

void Input::BeginFrame() {
  std::erase_if(_touches, [](const Touch& touch) { return touch.phase == Touch::Phase::Ended; });
  for (Touch& touch : _touches) {
    const bool counts = _multiTouch || &touch == &_touches.front();
    touch.phase = counts ? Touch::Phase::Held : Touch::Phase::Ended;
    touch.delta = {};
  }

  // An event that its touch can't take in this frame waits for the next one, as do the touch's
  // later events.
  std::vector<Touch> later;
  for (const Touch& fed : _fed) {
    if (FindTouch(later, fed.id) || !TakeTouch(fed)) later.push_back(fed);
  }
  _fed = std::move(later);
  if (const Touch* first = FindTouch(_touches, 0)) _position = first->position;

  _wheel = std::exchange(_nextWheel, 0.0f);
  _typed = std::exchange(_fedText, {});
  TakeKeys();
  SortAnswerers();
  if (KeyPressed("Escape")) AnswerBack();
}

// A touch never begins and ends in the same frame, so that a quick tap isn't missed.
bool Input::TakeTouch(const Touch& fed) {
  Touch* touch = const_cast<Touch*>(FindTouch(_touches, fed.id));
  if (touch) {
    if (touch->phase != Touch::Phase::Held) return false;
    touch->delta += fed.position - touch->position;
    touch->position = fed.position;
    if (fed.phase == Touch::Phase::Ended) touch->phase = Touch::Phase::Ended;
  } else if (fed.phase == Touch::Phase::Began) {
    if (_multiTouch || _touches.empty()) _touches.push_back(fed);
    if (fed.id == 0) _isOnCover = _covered;
  } else if (fed.id == 0) {
    _position = fed.position;
  }
  return true;
}

void Input::TakeKeys() {
  _pressedKeys.clear();
  for (FedKey& key : std::exchange(_fedKeys, {})) {
    if (!key.down) {
      std::erase(_heldKeys, key.name);
    } else if (!KeyHeld(key.name)) {  // ignores the repeats of a held key
      _pressedKeys.push_back(key.name);
      _heldKeys.push_back(std::move(key.name));
    }
  }
}

// A window that was hidden and is shown again counts as new: it is on top of the others.
void Input::SortAnswerers() {
  std::erase_if(_answerers, [](const Answerer& answerer) { return !answerer.owner; });
  const auto appeared =
      std::stable_partition(_answerers.begin(), _answerers.end(),
                            [](const Answerer& a) { return a.running || !a.owner->IsRunning(); });
  for (auto it = _answerers.begin(); it != appeared; ++it) it->running = it->owner->IsRunning();
  for (auto it = appeared; it != _answerers.end(); ++it) it->running = true;
}

void Input::AnswerBack() {
  const std::vector<Answerer> asked = _answerers;  // a handler may add or destroy others
  for (auto it = asked.rbegin(); it != asked.rend(); ++it) {
    if (it->owner && it->owner->IsRunning() && it->answer()) return;
  }
}

void Input::Clear() {
  *this = Input();
}
