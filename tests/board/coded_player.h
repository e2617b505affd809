#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "board/match_board.h"

// How the coded player touches a game and lets time pass. These hands play a board without a scene.
class BoardHands {
 public:
  explicit BoardHands(MatchBoard& playedBoard) : board(playedBoard) {}
  virtual ~BoardHands() = default;

  virtual void Wait() { board.Update(0.05f); }
  virtual void Drag(Cell& from, Cell& to) { board.SwapCell(&from, &to); }
  // The player has matched chips there: the picture follows.
  virtual void MoveOn(BoardPos at) { board.MoveCameraToPos(at, 0); }
  virtual void WaitForNewChips() { board.Reshuffle(); }  // no move is left
  // Pays for an obstacle, opens a chest or ends the level. False when nothing is left to open.
  virtual bool OpenSomething() { return false; }

  MatchBoard& board;
};

// Plays a level as a person does who takes a match that the board offers, prefers one that clears
// something, and walks on when there is nothing left to clear.
class CodedPlayer {
 public:
  struct Report {
    bool isWon = false;
    int moves = 0;
    std::string why;                  // it ended
    std::vector<std::string> faults;  // of the game
  };

  CodedPlayer(BoardHands& hands, std::uint64_t seed)
      : _hands(hands), _board(hands.board), _random(seed) {}

  Report Play() {
    while (_report.faults.empty() && Rest()) {
      if (_board.BoardState != GameBoardState::GBS_Normal) break;
      if (_board.MatchBoardData().MoveCount <= 0) break;
      if (!_hands.OpenSomething()) MakeMove();
    }
    _report.isWon = _board.BoardState == GameBoardState::GBS_Win;
    _report.why = WhatIsLeft();
    return std::move(_report);
  }

 private:
  // Lets everything fall and match that will. A board at rest has no holes.
  bool Rest() {
    constexpr int kLongestCascade = 20 * 120;  // waits
    const auto isAtRest = [&] {
      return _board.RunningActions().empty() && _board.RefreshType == RefreshType::RT_None;
    };
    const auto isOver = [&] {
      const GameBoardState state = _board.BoardState;
      return state == GameBoardState::GBS_Win || state == GameBoardState::GBS_Failed;
    };
    for (int i = 0; i < kLongestCascade && !isAtRest() && !isOver(); ++i) _hands.Wait();
    if (isOver()) return true;
    if (!isAtRest()) return Fault("the board never comes to rest");
    if (_board.FallCount != 0) return Fault("something counts as moving for ever");
    // Ice and chains may keep chips from coming down.
    const bool canHaveHoles = std::ranges::any_of(_board.Cells(), &Cell::IsHeld);
    for (const Cell& cell : _board.Cells()) {
      if (!cell.Enabled || !cell.Visible) continue;
      if (cell.Locked) return Fault(cell.BoardPos.ToString() + " stays locked");
      if (!cell.IsChip() && !canHaveHoles) {
        return Fault("the chip of " + cell.BoardPos.ToString() + " is lost");
      }
    }
    return true;
  }

  bool Fault(const std::string& what) {
    _report.faults.push_back(fmt::format("after {} moves: {}", _report.moves, what));
    return false;
  }

  // What can be swapped, two cells a move: matches, and special chips, which go off wherever they
  // are moved to
  CellList Moves() {
    const BoardRect rect = _board.ActiveRect.Shrunk(2, 3, 1, 1);
    CellList moves = _board.MatchCore.GetCanMatch(rect);
    for (Cell& cell : _board.Cells()) {
      if (!cell.IsGlowingChip() || !rect.Contains(cell.BoardPos)) continue;
      for (BoardPos side : {BoardPos{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
        Cell* beside = _board.GetCell(cell.BoardPos + side);
        if (MatchStrategy::CanSwap(&cell, beside)) moves.insert(moves.end(), {&cell, beside});
      }
    }
    return moves;
  }

  void MakeMove() {
    constexpr int kMostReshuffles = 5;
    CellList moves = Moves();
    for (int i = 0; i < kMostReshuffles && moves.empty(); ++i) {
      _hands.WaitForNewChips();
      if (!Rest()) return;
      moves = Moves();
    }
    if (moves.empty()) {
      Fault("there is no move around " + _board.CenterPos().ToString());
      return;
    }

    const BoardPos goal = NextGoal();
    const auto worth = [&](std::size_t move) {
      const float bonus = moves[move]->IsGlowingChip() ? 100.0f : 0.0f;
      return bonus - moves[move]->BoardPos.DistanceTo(goal) + _random.Range(0.0f, 4.0f);
    };
    std::size_t best = 0;
    for (std::size_t i = 2; i + 1 < moves.size(); i += 2) {
      if (worth(i) > worth(best)) best = i;
    }
    const int before = _board.MatchBoardData().MoveCount;
    const BoardPos at = moves[best]->BoardPos;
    _hands.Drag(*moves[best], *moves[best + 1]);
    if (!Rest()) return;
    ++_report.moves;
    if (_board.MatchBoardData().MoveCount >= before && !_board.MatchBoardData().InfiniteMoves) {
      Fault("the offered move at " + at.ToString() + " makes no match");
    }
    _hands.MoveOn(at);
  }

  // The nearest thing to clear in what is open
  BoardPos NextGoal() {
    const BoardPos here = _board.CenterPos();
    BoardPos nearest = here;
    float distance = 1e6f;
    for (const Cell& cell : _board.Cells()) {
      const bool isGoal =
          cell.HasClearableTile() || cell.TileType == TileType::TT_ItemRock || cell.IsHeld();
      if (!isGoal || !cell.Visible || cell.BoardPos.DistanceTo(here) >= distance) continue;
      nearest = cell.BoardPos;
      distance = nearest.DistanceTo(here);
    }
    return nearest;
  }

  std::string WhatIsLeft() {
    const MatchBoardData& data = _board.MatchBoardData();
    const auto closed =
        std::ranges::count_if(data.ObstaclesData, [](const auto& o) { return !o.second.Unlocked; });
    const auto tiles = std::ranges::count_if(_board.Cells(), &Cell::HasClearableTile);
    return fmt::format("{} moves left, {} points, {} of {} runes, {} obstacles closed, {} tiles",
                       data.MoveCount, data.Scores.StarPoints,
                       data.BadgeStatistic.ItemsInStonesCollected,
                       data.BadgeStatistic.ItemsInStonesTotal, closed, tiles);
  }

  BoardHands& _hands;
  MatchBoard& _board;
  Random _random;
  Report _report;
};
