#pragma once

#include <string>
#include <vector>

#include "board/cheats/move_chooser.h"
#include "board/match_board.h"

// How the coded player touches a game and lets time pass. This base plays a board without a scene.
class BoardHands {
 public:
  explicit BoardHands(MatchBoard& playedBoard) : board(playedBoard) {}
  virtual ~BoardHands() = default;

  virtual void Wait() { board.Update(0.05f); }
  virtual void Drag(Cell& from, Cell& to) { board.SwapCell(&from, &to); }
  virtual void MoveOn(BoardPos at);                      // the view follows a match
  virtual void WaitForNewChips() { board.Reshuffle(); }  // no move is left
  // Pays for an obstacle or opens a chest. Returns false if there is nothing to open.
  virtual bool OpenSomething() { return false; }
  virtual bool Finish() { return false; }                     // returns false to play on
  virtual bool UsePowerUp(BoardPos /*at*/) { return false; }  // false if none is charged

  MatchBoard& board;
};

// Plays a level to its end with the moves of a MoveChooser, and notes what goes wrong on the board.
class CodedPlayer {
 public:
  // Ordinary players make every third move at random, and must first find out what there is to do.
  enum class Skill { Best, Ordinary };
  struct Report {
    bool isWon = false;
    int moves = 0, points = 0;
    std::string why;                  // how far the level got
    std::vector<std::string> faults;  // of the game
  };

  CodedPlayer(BoardHands& hands, std::uint64_t seed, MoveChooser::Aim aim = MoveChooser::Aim::Runes,
              Skill skill = Skill::Best, const MoveChooser::Target* target = nullptr)
      : _hands(hands),
        _board(hands.board),
        _random(seed),
        _aim(aim),
        _skill(skill),
        _target(target) {}

  Report Play();

 private:
  bool Rest();
  bool Fault(const std::string& what);
  void LookAround();
  void MakeMove();
  std::string WhatIsLeft();

  BoardHands& _hands;
  MatchBoard& _board;
  Random _random;
  MoveChooser::Aim _aim;
  Skill _skill;
  const MoveChooser::Target* _target;
  MoveChooser::Memory _seen;
  Report _report;
};
