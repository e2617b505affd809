#pragma once

#include "board/level_board.h"
#include "board/match_board.h"
#include "engine/scene/component.h"

// Lets the last few level tiles light up now and then, so that the player finds them.
class LastLevelTilesParticleSpawner : public Component {
 public:
  static constexpr float TIME_TO_REPEAT_EFFECT = 7;

  void Step(float seconds) override {
    MatchBoard* board = LevelBoard();
    if (!board || !board->MatchBoardData().AddedLastLevelTilesHint) return;
    _timer += seconds;
    if (_timer < TIME_TO_REPEAT_EFFECT) return;
    _timer = 0;
    for (const Cell& cell : board->Cells()) {
      if (cell.TileType != TileType::TT_LevelTile) continue;
      board->View().ShowEffect("LastLevelTileEffect", cell, TIME_TO_REPEAT_EFFECT / 2);
    }
  }

 private:
  float _timer = TIME_TO_REPEAT_EFFECT;
};
