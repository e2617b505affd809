#include "board/cheats/coded_player.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "app/events/event_manager.h"
#include "board/camera/board_camera_mover.h"

void BoardHands::MoveOn(BoardPos at) {
  CameraDrift drift;
  drift.Push(board.CenterPos(), at);
  board.Camera().MoveTo(board.Camera().Position() + drift.impulse / (1 - drift._step), 0, {});
  board.CameraMovedToBoard(false);
}

CodedPlayer::Report CodedPlayer::Play() {
  EventListener events;
  events.On(EventManager::OnAddScorePoints,
            [this](const EventData& data) { _report.points += data.Get<int>("points"); });
  while (_report.faults.empty() && Rest()) {
    if (_board.BoardState != GameBoardState::GBS_Normal) break;
    if (_board.MatchBoardData().MoveCount <= 0) break;
    if (!_hands.OpenSomething()) MakeMove();
  }
  _report.isWon = _board.BoardState == GameBoardState::GBS_Win;
  _report.why = WhatIsLeft();
  return std::move(_report);
}

// Waits until nothing falls or matches. A board at rest must have no holes.
bool CodedPlayer::Rest() {
  constexpr int kLongestCascade = 20 * 120;  // waits
  const auto isAtRest = [&] {
    return _board.RunningActions().empty() && _board.PowerUpWorker.RunningActions().empty() &&
           _board.RefreshType == RefreshType::RT_None && !_board.MatchBoardData().IsChestWorks &&
           std::ranges::none_of(_board.MatchBoardData().ObstaclesData,
                                [](const auto& entry) { return entry.second.Unlocking; });
  };
  const auto isOver = [&] {
    const GameBoardState state = _board.BoardState;
    return state == GameBoardState::GBS_Win || state == GameBoardState::GBS_Failed;
  };
  for (int i = 0; i < kLongestCascade && !isAtRest() && !isOver(); ++i) _hands.Wait();
  if (isOver()) return true;
  if (!isAtRest()) return Fault("the board never comes to rest");
  if (_board.FallCount != 0) return Fault("something still counts as moving");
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

bool CodedPlayer::Fault(const std::string& what) {
  _report.faults.push_back(fmt::format("after {} moves: {}", _report.moves, what));
  return false;
}

void CodedPlayer::LookAround() {
  for (const Cell& cell : _board.Cells()) {
    if (cell.Visible && _board.IsCellInActiveRect(cell)) _seen.insert(&cell);
  }
}

void CodedPlayer::MakeMove() {
  constexpr int kMostReshuffles = 5, kMovesForAWhim = 3;
  constexpr float kOnlyWhim = 10000;
  const bool isOrdinary = _skill == Skill::Ordinary;
  if (isOrdinary) LookAround();
  MoveChooser head(_board, _random, _aim, isOrdinary ? &_seen : nullptr, _target);
  if (head.IsDone() && _hands.Finish()) return;
  const bool isWhim = isOrdinary && _report.moves % kMovesForAWhim == kMovesForAWhim - 1;
  MoveChooser::Choice move = isWhim ? head.Choose({}, kOnlyWhim) : head.Choose();
  const auto isStruck = [this](const Cell* goal) { return _hands.UsePowerUp(goal->BoardPos); };
  if (std::ranges::any_of(move.outOfReach, isStruck)) return;

  for (int i = 0; i < kMostReshuffles && !move.from; ++i) {
    _hands.WaitForNewChips();
    if (!Rest()) return;
    move = head.Choose();
  }
  if (!move.from) {
    Fault("there is no move around " + _board.CenterPos().ToString());
    return;
  }

  const int before = _board.MatchBoardData().MovesUsed;
  const BoardPos at = move.from->BoardPos;
  _hands.Drag(*move.from, *move.to);
  if (!Rest()) return;
  ++_report.moves;
  if (_board.MatchBoardData().MovesUsed == before) {
    Fault("the offered move at " + at.ToString() + " makes no match");
  }
  _hands.MoveOn(at);
}

std::string CodedPlayer::WhatIsLeft() {
  const MatchBoardData& data = _board.MatchBoardData();
  const auto closed =
      std::ranges::count_if(data.ObstaclesData, [](const auto& o) { return !o.second.Unlocked; });
  const auto tiles = std::ranges::count_if(_board.Cells(), &Cell::HasClearableTile);
  return fmt::format("{} moves left, {} of {} runes, {} obstacles closed, {} tiles", data.MoveCount,
                     data.BadgeStatistic.ItemsInStonesCollected,
                     data.BadgeStatistic.ItemsInStonesTotal, closed, tiles);
}
