#pragma once

#include <map>

#include "app/events/event.h"
#include "board/strategies/board_strategy.h"

struct MatchBoardData;

// Lets the level tiles of the area in play shine from time to time, so that the player sees what is
// left to clear, and shows the explosions of special chips.
class EffectsStrategy : public IBoardStrategy {
 public:
  void OnInit(MatchBoard& board) override;
  void Update(MatchBoard& board, float seconds) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int id, float, BoardPos at) override;

 private:
  void FindLevelTiles(MatchBoard& board);
  void StartShining(MatchBoard& board);
  void CalculateShineDelay(MatchBoard& board);
  void ShineLevelTiles(MatchBoard& board);

  std::map<int, CellList> _levelTiles;  // by area
  bool _shineEnabled = false, _shineUnlocked = false;
  float _shineTimer = 0, _shineDelay = 0;  // seconds
  EventListener _events;
};
