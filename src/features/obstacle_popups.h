#pragma once

#include "board/match_board.h"

// Handles taps on obstacles. A closed one brings up the pop-up in which the player pays, an open
// one a button that leads across. Events open both windows, which are in other folders.
class ObstaclePopups {
 public:
  void SetBoard(MatchBoard& board) { _board = &board; }
  void Update(float seconds);
  void Press(BoardPos at);
  void Close();
  void Closed() { _isPopupVisible = false; }  // when the window has hidden itself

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

// Null if there is no obstacle.
ObstacleUnlockingData* FindObstacleAt(MatchBoard& board, BoardPos at);
