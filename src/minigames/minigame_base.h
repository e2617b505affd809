#pragma once

#include "engine/scene/object.h"

class MiniGameUIController;

namespace minigames {

// Base of the board of every minigame. It sits on the root of the template
// "Prefabs/Bundles/<kind>minigame", which the host window places in its frame and keeps for the
// next game of that kind.
class MinigameBase : public Component {
 public:
  // For the host: forgets the last game and loads a level. False when that can't be played.
  bool Begin(int level);
  bool IsCompleted() const { return _completed; }

  virtual void RestartMinigame() {}
  virtual void SkipMinigame() { _skipped = true; }
  virtual void OnClose() {}
  virtual void OnPause(bool /*paused*/) {}

 protected:
  virtual bool ReloadFromData(int level) = 0;

  // Ends the game, and cheers when its last move has been seen. Once in a game.
  void OnWinMinigame(float lastMove = 0);
  // The window rests, nothing covers the board, and the game is not over.
  bool CanPlay() const;
  MiniGameUIController& Host() const;

  bool _completed = false;  // the host's buttons are dead meanwhile
  bool _skipped = false;
};

}  // namespace minigames
