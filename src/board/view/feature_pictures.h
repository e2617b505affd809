#pragma once

#include <map>

#include "app/qaction.h"
#include "board/match_board_data.h"
#include "board/view/board_effects.h"

// Pictures above the cells: padlocks, obstacles that give way, finds, and whatever flies to a vein.
class FeaturePictures {
 public:
  FeaturePictures(PicturePool& pool, BoardEffects& effects) : _pool(pool), _effects(effects) {}
  void Step(float seconds) { _worker.UpdateActions(seconds); }

  void ShowPadlock(const ObstacleUnlockingData& obstacle);
  void BlinkPadlock(const ObstacleUnlockingData& obstacle);
  Object* GiveWay(const ObstacleUnlockingData& obstacle);            // returns the tool, or null
  void ShowBlow(const ObstacleUnlockingData& obstacle, Vec2 place);  // relative to its middle
  void ShowPortalGems(const ObstacleUnlockingData& portal, int gems, int slots);
  void RaiseItem(const Cell& cell, ItemType item, float seconds);
  void FlyToVein(const ResourceVein& vein, const Cell& from, float seconds);

 private:
  PicturePool& _pool;
  BoardEffects& _effects;
  QActionWorker _worker;
  std::map<int, Ref<Object>> _padlocks;  // by their obstacle's id
  std::map<int, std::vector<Ref<Object>>> _portalGems;
};
