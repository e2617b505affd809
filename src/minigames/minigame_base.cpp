#include "minigames/minigame_base.h"

#include <utility>

#include "app/audio/music_manager.h"
#include "minigames/mini_game_ui_controller.h"

namespace minigames {

bool MinigameBase::Begin(int level) {
  _completed = _skipped = false;
  return ReloadFromData(level);
}

void MinigameBase::OnWinMinigame(float lastMove) {
  constexpr float kCheerTime = 1.6f;
  if (std::exchange(_completed, true)) return;
  Host().OnWinMinigame(lastMove + kCheerTime);
  After(lastMove, [this] {
    if (!_skipped) MusicManager::PlaySound("revude_completed");
    Host().CompletedNotification();
  });
}

bool MinigameBase::CanPlay() const {
  return !_completed && Host().IsBoardFree();
}

MiniGameUIController& MinigameBase::Host() const {
  return *GetObject().GetInParents<MiniGameUIController>();
}

}  // namespace minigames
