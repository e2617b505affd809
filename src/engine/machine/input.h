#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/basics/math.h"
#include "engine/scene/component.h"

// One finger on the glass, or the mouse button held down. Points are pixels from the lower left
// corner.
struct Touch {
  enum class Phase { Began, Held, Ended };
  int id = 0;  // 0: the mouse or the first finger
  Phase phase = Phase::Began;
  Vec2 position, delta;
};

constexpr int kSwipe = 30;  // screen pixels; a press that moves further is a swipe

// Passed to the pointer methods of a component.
struct PointerEvent {
  int id = 0;
  Vec2 position;       // screen pixels
  Vec2 delta;          // since the last call
  Vec2 start;          // where the press began
  double time = 0;     // when it began
  float farthest = 0;  // greatest distance from `start` so far
  float wheel = 0;     // Scroll only
  Ref<Object> target;  // the object under the pointer
};

// What the player does in this frame.
class Input {
 public:
  const std::vector<Touch>& Touches() const { return _touches; }
  // The first touch, for code that needs only one.
  bool Pressed() const;   // went down in this frame
  bool Held() const;      // is down
  bool Released() const;  // went up in this frame
  Vec2 Position() const { return _position; }
  float Wheel() const { return _wheel; }

  void SetMultiTouch(bool on) { _multiTouch = on; }  // off: only the first finger counts
  bool IsOverUI() const { return _overUI; }          // the pointer is on a user-interface element
  // On while something covers the whole game: a touch that begins then is meant for the cover, so
  // `Pressed`, `Held` and `Released` ignore it.
  void SetCovered(bool on) { _covered = on; }

  // Registers a handler for the back key (Escape). Each press calls the handlers whose owners are
  // running, the latest shown first, until one returns true. One that only swallows the key returns
  // true as well.
  using BackAnswer = std::function<bool()>;
  void OnBack(Ref<Component> owner, BackAnswer answer);

  bool KeyPressed(std::string_view name) const;  // "A", "F1", "Return", as on the keyboard
  bool KeyHeld(std::string_view name) const;

  // ---- Fed by the platform or a script. Held moves a touch, or the pointer if nothing is
  // down.
  void FeedTouch(int id, Touch::Phase phase, Vec2 position);
  void FeedKey(std::string name, bool down);
  void FeedText(std::string text);  // typed characters
  void FeedWheel(float amount) { _nextWheel += amount; }
  const std::string& TypedText() const { return _typed; }

  void BeginFrame();  // takes over what was fed since the last frame
  void SetOverUI(bool over) { _overUI = over; }
  void Clear();

 private:
  struct Answerer {
    Ref<Component> owner;
    BackAnswer answer;
    bool running = false;
  };
  struct FedKey {
    std::string name;
    bool down = false;
  };
  bool TakeTouch(const Touch& fed);
  bool IsIn(Touch::Phase phase) const;
  void TakeKeys();
  void SortAnswerers();
  void AnswerBack();

  std::vector<Touch> _touches, _fed;
  std::vector<std::string> _pressedKeys, _heldKeys;
  std::vector<FedKey> _fedKeys;
  std::vector<Answerer> _answerers;
  std::string _typed, _fedText;
  Vec2 _position;
  float _wheel = 0, _nextWheel = 0;
  bool _multiTouch = true, _overUI = false;
  bool _covered = false, _isOnCover = false;  // now, and when the first touch began
};

Input& GameInput();
