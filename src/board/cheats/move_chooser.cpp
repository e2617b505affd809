#include "board/cheats/move_chooser.h"

#include <algorithm>

#include "data/game_data.h"
#include "data/lists.h"
#include "data/user_data.h"

namespace {

constexpr BoardPos kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};

bool LacksTool(const UserData& player, const ObstacleUnlockingData& obstacle) {
  return obstacle.Required.starts_with("item") &&
         !Contains(player.ObstacleItems, GameData::GetInventoryItemFromString(obstacle.Item));
}

}  // namespace

bool CanOpen(MatchBoard& board, const ObstacleUnlockingData& obstacle) {
  const UserData& player = board.Player();
  if (obstacle.Unlocked || obstacle.Unlocking || LacksTool(player, obstacle)) return false;
  const auto [resource, amount] = obstacle.Price;
  const float owned = player.Resources.Get(resource) +
                      player.SavedActiveLevelData.BoardData.CollectedResources.Get(resource);
  return owned >= static_cast<float>(amount);
}

bool CanOpen(MatchBoard& board, const TreasureChest& chest) {
  return !chest.IsOpened &&
         (chest.Type == TreasureChestType::TCT_RevudeGame ||
          Contains(board.Player().ObstacleItems, ItemType::gold_treasure_chest_key));
}

MoveChooser::Choice MoveChooser::Choose(const Reach& canTouch) {
  const std::vector<int> ways = WaysToGoals();
  const CellList moves = Moves(canTouch);
  Choice choice;
  float best = 0;
  bool isStuck = true;
  for (std::size_t i = 0; i < moves.size(); i += 2) {
    const int way = std::min(ways[IndexOf(*moves[i])], ways[IndexOf(*moves[i + 1])]);
    const float bonus = moves[i]->IsGlowingChip() ? 1.0f : 0.0f;
    const float worth = bonus - static_cast<float>(way) + _random.Range(0.0f, 0.9f);
    isStuck &= way > 1;
    if (choice.from && worth <= best) continue;
    choice = {moves[i], moves[i + 1], {}};
    best = worth;
  }
  for (Cell& cell : _board.Cells()) {
    const bool isGoal = ways[IndexOf(cell)] == 0 && cell.TileType > TileType::TT_Normal_2;
    if (isStuck && isGoal && _board.IsCellInActiveRect(cell)) choice.outOfReach.push_back(&cell);
  }
  return choice;
}

// What can be swapped, two cells a move: matches, and special chips, which go off wherever they
// are moved to
CellList MoveChooser::Moves(const Reach& canTouch) {
  const BoardRect rect = _board.ActiveRect.Shrunk(2, 3, 1, 1);
  CellList moves = _board.MatchCore.GetCanMatch(rect);
  for (Cell& cell : _board.Cells()) {
    if (!cell.IsGlowingChip() || !rect.Contains(cell.BoardPos)) continue;
    for (BoardPos side : kSides) {
      Cell* beside = _board.GetCell(cell.BoardPos + side);
      if (MatchStrategy::CanSwap(&cell, beside)) moves.insert(moves.end(), {&cell, beside});
    }
  }
  CellList reached;
  for (std::size_t i = 0; i + 1 < moves.size(); i += 2) {
    if (canTouch && !(canTouch(*moves[i]) && canTouch(*moves[i + 1]))) continue;
    reached.insert(reached.end(), {moves[i], moves[i + 1]});
  }
  return reached;
}

// For each cell the steps to the nearest goal: the rock around a rune, ground that may hide a
// tool, or something that can be opened. Without any, whatever can be cleared and the veins.
std::vector<int> MoveChooser::WaysToGoals() {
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
  const auto isVein = [](const Cell& cell) { return cell.CellType == CellType::CT_ResourceVein; };
  const auto isWork = [&](const Cell& cell) {
    return cell.HasClearableTile() || IsBeside(cell, isVein);
  };
  addGoals([&](const Cell& cell) {
    return cell.TileType == TileType::TT_ItemRock || (needsATool && cell.CanContainItem()) ||
           (_aim == Aim::WholeMap && cell.HasClearableTile()) ||
           (cell.Enabled &&
            IsBeside(cell, [this](const Cell& other) { return WaitsToBeOpened(other); }));
  });
  if (open.empty()) addGoals(isWork);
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

// A closed obstacle whose tool the player has not found yet
bool MoveChooser::NeedsATool() {
  return std::ranges::any_of(_board.MatchBoardData().ObstaclesData, [&](const auto& entry) {
    return !entry.second.Unlocked && LacksTool(_board.Player(), entry.second);
  });
}

bool MoveChooser::IsBeside(const Cell& cell, const Reach& isIt) {
  return std::ranges::any_of(kSides, [&](BoardPos side) {
    const Cell* other = _board.GetCell(cell.BoardPos + side);
    return other && isIt(*other);
  });
}

bool MoveChooser::WaitsToBeOpened(const Cell& cell) {
  const MatchBoardData& data = _board.MatchBoardData();
  if (const auto* obstacle = data.ObstaclesData.Find(cell.Obstacleid))
    return CanOpen(_board, *obstacle);
  if (_aim != Aim::WholeMap || cell.CellType != CellType::CT_TreasureChest) return false;
  return std::ranges::any_of(data.TreasureChestsData, [&](const TreasureChest& chest) {
    return std::ranges::count(chest.Cells, &cell) > 0 && CanOpen(_board, chest);
  });
}

std::size_t MoveChooser::IndexOf(const Cell& cell) {
  return static_cast<std::size_t>(cell.BoardPos.y * _board.Cells().Width() + cell.BoardPos.x);
}
