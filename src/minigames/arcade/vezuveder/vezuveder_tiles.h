#pragma once

#include <vector>

#include "engine/scene/object.h"
#include "minigames/arcade/vezuveder/vezuveder_game.h"

// The tiles on the screen. All are created at the start and reused.
class VezuvederTiles {
 public:
  static constexpr float MOVE_TWEEN_DURATION = 0.2f, CREATE_TWEEN_DURATION = 0.2f;
  static SpriteRef BuildingPicture(int level);  // none past the last building

  void Create(Object& field);
  void Clear();

  void Add(BoardPos cell, int level);
  void Slide(const VezuvederGame::Slide& slide);
  void Merge(const VezuvederGame::Slide& slide, int level);  // when that slide has ended

 private:
  minigames::Grid<Ref<Object>> _onField, _merging;  // `_merging` by the cell that they move to
  std::vector<Ref<Object>> _pool;
};
