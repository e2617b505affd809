#include "minigames/minigame_base.h"

#include "app/audio/music_manager.h"
#include "minigames/mini_game_ui_controller.h"

namespace minigames {

bool MinigameBase::Begin(int level) {
  _hostWin.Stop();
  _completed = _skipped = false;
  return ReloadFromData(level);
}

void MinigameBase::OnWinMinigame() {
  constexpr float kCheerTime = 1.6f;
  if (_hostWin.IsRunning()) return;
  _completed = true;
  if (!_skipped) MusicManager::PlaySound("revude_completed");
  Host().CompletedNotification();
  _hostWin = After(kCheerTime, [this] { Host().OnWinMinigame(); });
}

bool MinigameBase::CanPlay() const {
  return !_completed && Host().IsBoardFree();
}

MiniGameUIController& MinigameBase::Host() const {
  return *GetObject().GetInParents<MiniGameUIController>();
}

}  // namespace minigames
