#include "hud/level_board.h"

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
