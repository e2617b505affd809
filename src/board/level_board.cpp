#include "board/level_board.h"

#include "app/events/event_manager.h"
#include "board/match_manager.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"

MatchBoard* LevelBoard() {
  static Ref<MatchManager> manager;
  if (!manager) manager = Scenes().FindComponent<MatchManager>();
  return manager ? manager->GetGameBoard() : nullptr;
}

MatchBoardData& LevelData() {
  static MatchBoardData blank;
  return Player().MatchBoardData() ? *Player().MatchBoardData() : blank;
}

void OnLevelReady(EventListener& listener, std::function<void()> call) {
  listener.On(EventManager::OnHideLoaderEvent, [call = std::move(call)] {
    if (LevelBoard()) call();
  });
}
