#pragma once

#include "engine/scene/object.h"

class MiniGameUIController;

namespace minigames {

// Base of the board of every minigame. It sits on the root of the template
// "Prefabs/Bundles/<kind>minigame", which the host window places in its frame and keeps for the
// next game of that kind.
class MinigameBase : public Component {
 public:
  // For the host: forgets the previous game and loads a level. Returns false if it can't.
  bool Begin(int level);
  bool IsCompleted() const { return _completed; }

  virtual void RestartMinigame() {}
  virtual void SkipMinigame() { _skipped = true; }
  virtual void OnClose() {}
  virtual void OnPause(bool /*paused*/) {}

 protected:
  virtual bool ReloadFromData(int level) = 0;

  // Ends the game, and celebrates after `lastMove` seconds. Only the first call counts.
  void OnWinMinigame(float lastMove = 0);
  // The window isn't sliding, nothing covers the board, and the game isn't over.
  bool CanPlay() const;
  MiniGameUIController& Host() const;

  bool _completed = false;  // the host then ignores its buttons
  bool _skipped = false;
};

}  // namespace minigames
