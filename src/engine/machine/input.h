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

constexpr int kSwipe = 30;  // screen pixels; a press that goes further is meant as a swipe

// What the pointer's calls on a component are told.
struct PointerEvent {
  int id = 0;
  Vec2 position;       // screen pixels
  Vec2 delta;          // since the last call
  Vec2 start;          // where it went down
  double time = 0;     // when it did
  float farthest = 0;  // that it has been from there
  float wheel = 0;     // Scroll only
  Ref<Object> target;  // what lies under the pointer
};

// What the player does in this frame.
class Input {
 public:
  const std::vector<Touch>& Touches() const { return _touches; }
  // The first touch, for all that needs only one.
  bool Pressed() const;   // went down in this frame
  bool Held() const;      // is down
  bool Released() const;  // went up in this frame
  Vec2 Position() const { return _position; }
  float Wheel() const { return _wheel; }

  void SetMultiTouch(bool on) { _multiTouch = on; }  // off: only the first finger counts
  bool IsOverUI() const { return _overUI; }          // the pointer lies on a user-interface element
  // On while something lies over everything: a touch that begins then is for that alone, and who
  // looks for any touch doesn't hear of it.
  void SetCovered(bool on) { _covered = on; }

  // The back key (Escape) is answered once a press: of the owners that are running, the one that
  // appeared last is asked first, and the first answer of true ends it. An owner that sends the
  // game to the background, or that only swallows the key, answers true as well.
  using BackAnswer = std::function<bool()>;
  void OnBack(Ref<Component> owner, BackAnswer answer);

  bool KeyPressed(std::string_view name) const;  // "A", "F1", "Return", as on the keyboard
  bool KeyHeld(std::string_view name) const;

  // ---- Fed by the platform or by a script. Held moves a touch; where nothing is down, the
  // pointer.
  void FeedTouch(int id, Touch::Phase phase, Vec2 position);
  void FeedKey(std::string name, bool down);
  void FeedText(std::string text);  // typed characters
  void FeedWheel(float amount) { _nextWheel += amount; }
  const std::string& TypedText() const { return _typed; }

  void BeginFrame();  // what was fed since becomes this frame's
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
  bool _covered = false, _isOnCover = false;  // now, and as the first touch began
};

Input& GameInput();
