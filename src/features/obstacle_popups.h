#pragma once

#include "board/match_board.h"

// What a tap on an obstacle brings up: the pop-up in which the player pays, or, once it is open, a
// button that leads to it. Both are windows elsewhere, which hear of it.
class ObstaclePopups {
 public:
  void SetBoard(MatchBoard& board) { _board = &board; }
  void Update(float seconds);
  void Press(BoardPos at);
  void Close();
  void Closed() { _isPopupVisible = false; }  // the window has hidden itself

  void Block(bool isBlocked) { _isBlocked = isBlocked; }  // while an obstacle gives way
  void KeepMoveButtonAway(float seconds) { _timeWithoutMoveButton = seconds; }

 private:
  void PressOpened(const Cell& cell, const ObstacleUnlockingData& obstacle);
  void Show(const ObstacleUnlockingData& obstacle);

  MatchBoard* _board = nullptr;
  int _pressedId = -1;  // its pop-up opens in a moment
  int _shownId = -1;
  float _pressTime = 0;
  float _timeWithoutMoveButton = 0;
  bool _isPopupVisible = false, _isMoveButtonVisible = false, _isBlocked = false;
};

// Null: no obstacle lies there.
ObstacleUnlockingData* FindObstacleAt(MatchBoard& board, BoardPos at);
