#include "board/cheats/coded_player.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "data/game_data.h"
#include "data/user_data.h"

namespace {

constexpr BoardPos kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};

}  // namespace

CodedPlayer::Report CodedPlayer::Play() {
  while (_report.faults.empty() && Rest()) {
    if (_board.BoardState != GameBoardState::GBS_Normal) break;
    if (_board.MatchBoardData().MoveCount <= 0) break;
    if (!_hands.OpenSomething()) MakeMove();
  }
  _report.isWon = _board.BoardState == GameBoardState::GBS_Win;
  _report.why = WhatIsLeft();
  return std::move(_report);
}

// Lets everything fall and match that will. A board at rest has no holes.
bool CodedPlayer::Rest() {
  constexpr int kLongestCascade = 20 * 120;  // waits
  const auto isAtRest = [&] {
    return _board.RunningActions().empty() && _board.PowerUpWorker.RunningActions().empty() &&
           _board.RefreshType == RefreshType::RT_None;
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

bool CodedPlayer::Fault(const std::string& what) {
  _report.faults.push_back(fmt::format("after {} moves: {}", _report.moves, what));
  return false;
}

// What can be swapped, two cells a move: matches, and special chips, which go off wherever they
// are moved to
CellList CodedPlayer::Moves() {
  const BoardRect rect = _board.ActiveRect.Shrunk(2, 3, 1, 1);
  CellList moves = _board.MatchCore.GetCanMatch(rect);
  for (Cell& cell : _board.Cells()) {
    if (!cell.IsGlowingChip() || !rect.Contains(cell.BoardPos)) continue;
    for (BoardPos side : kSides) {
      Cell* beside = _board.GetCell(cell.BoardPos + side);
      if (MatchStrategy::CanSwap(&cell, beside)) moves.insert(moves.end(), {&cell, beside});
    }
  }
  return moves;
}

void CodedPlayer::MakeMove() {
  constexpr int kMostReshuffles = 5;
  const std::vector<int> ways = WaysToGoals();
  const auto wayOf = [&](const CellList& from, std::size_t move) {
    return std::min(ways[IndexOf(*from[move])], ways[IndexOf(*from[move + 1])]);
  };
  CellList moves = Moves();
  bool isStuck = true;  // no match reaches a goal
  for (std::size_t i = 0; i + 1 < moves.size(); i += 2) isStuck &= wayOf(moves, i) > 1;
  if (isStuck && StrikeGoal(ways)) return;

  for (int i = 0; i < kMostReshuffles && moves.empty(); ++i) {
    _hands.WaitForNewChips();
    if (!Rest()) return;
    moves = Moves();
  }
  if (moves.empty()) {
    Fault("there is no move around " + _board.CenterPos().ToString());
    return;
  }

  const auto worth = [&](std::size_t move) {
    const float bonus = moves[move]->IsGlowingChip() ? 1.0f : 0.0f;
    return bonus - static_cast<float>(wayOf(moves, move)) + _random.Range(0.0f, 0.9f);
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

bool CodedPlayer::StrikeGoal(const std::vector<int>& ways) {
  const auto isStruck = [&](const Cell& cell) {
    return ways[IndexOf(cell)] == 0 && _board.IsCellInActiveRect(cell) &&
           _hands.UsePowerUp(cell.BoardPos);
  };
  return std::ranges::any_of(_board.Cells(), isStruck);
}

std::size_t CodedPlayer::IndexOf(const Cell& cell) {
  return static_cast<std::size_t>(cell.BoardPos.y * _board.Cells().Width() + cell.BoardPos.x);
}

// A closed obstacle whose tool the player has not found yet
bool CodedPlayer::NeedsATool() {
  const std::vector<ItemType>& owned = _board.Player().ObstacleItems;
  return std::ranges::any_of(_board.MatchBoardData().ObstaclesData, [&](const auto& entry) {
    const ObstacleUnlockingData& obstacle = entry.second;
    return !obstacle.Unlocked && obstacle.Required.starts_with("item") &&
           std::ranges::count(owned, GameData::GetInventoryItemFromString(obstacle.Item)) == 0;
  });
}

bool CodedPlayer::IsBesideVein(const Cell& cell) {
  for (BoardPos side : kSides) {
    const Cell* other = _board.GetCell(cell.BoardPos + side);
    if (other && other->CellType == CellType::CT_ResourceVein) return true;
  }
  return false;
}

// For each cell the steps to the nearest goal: the rock around a rune, or ground that may hide a
// tool. Without any, whatever can be cleared and the veins.
std::vector<int> CodedPlayer::WaysToGoals() {
  constexpr int kFar = 1 << 20;
  const bool needsATool = NeedsATool();
  std::vector<int> ways(static_cast<std::size_t>(_board.Cells().Width() * _board.Cells().Height()),
                        kFar);
  std::vector<Cell*> open;
  const auto addGoals = [&](auto isGoal) {
    for (Cell& cell : _board.Cells()) {
      if (!cell.Visible || !isGoal(cell)) continue;
      ways[IndexOf(cell)] = 0;
      open.push_back(&cell);
    }
  };
  addGoals([&](const Cell& cell) {
    return cell.TileType == TileType::TT_ItemRock || (needsATool && cell.CanContainItem());
  });
  if (open.empty()) {
    addGoals([&](const Cell& cell) { return cell.HasClearableTile() || IsBesideVein(cell); });
  }
  for (std::size_t i = 0; i < open.size(); ++i) {
    for (BoardPos side : kSides) {
      Cell* next = _board.GetCell(open[i]->BoardPos + side);
      const bool isWay = next && next->Visible && (next->Enabled || next->IsBlocker());
      if (!isWay || ways[IndexOf(*next)] != kFar) continue;
      ways[IndexOf(*next)] = ways[IndexOf(*open[i])] + 1;
      open.push_back(next);
    }
  }
  return ways;
}

std::string CodedPlayer::WhatIsLeft() {
  const MatchBoardData& data = _board.MatchBoardData();
  const auto closed =
      std::ranges::count_if(data.ObstaclesData, [](const auto& o) { return !o.second.Unlocked; });
  const auto tiles = std::ranges::count_if(_board.Cells(), &Cell::HasClearableTile);
  return fmt::format("{} moves left, {} points, {} of {} runes, {} obstacles closed, {} tiles",
                     data.MoveCount, data.Scores.StarPoints,
                     data.BadgeStatistic.ItemsInStonesCollected,
                     data.BadgeStatistic.ItemsInStonesTotal, closed, tiles);
}
