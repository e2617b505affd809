#include "board/cheats/move_chooser.h"

#include <algorithm>
#include <utility>

#include "board/rules/matches.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"

namespace {

constexpr BoardPos kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
constexpr int kFar = 1000;  // steps to a place that can't be reached

// What things are worth to the player, in cleared tiles
constexpr float kRock = 10, kGoal = 4, kTile = 1, kLayer = 0.5f, kLackingChip = 0.7f;
constexpr float kSpecialChip = 3, kStep = 1, kStirredCell = 0.3f;

bool LacksTool(const UserData& player, const ObstacleUnlockingData& obstacle) {
  return obstacle.NeedsTool() &&
         !Contains(player.ObstacleItems, GameData::GetInventoryItemFromString(obstacle.Item));
}

bool LacksPrice(const UserData& player, const ObstacleUnlockingData& obstacle) {
  const auto [resource, amount] = obstacle.Price;
  const float owned = player.Resources.Get(resource) +
                      player.SavedActiveLevelData.BoardData.CollectedResources.Get(resource);
  return amount > 0 && owned < static_cast<float>(amount);
}

int RunesLeft(MatchBoard& board) {
  const BadgeStatistic& goals = board.MatchBoardData().BadgeStatistic;
  return goals.ItemsInStonesTotal - goals.ItemsInStonesCollected;
}

bool IsRock(const Cell& cell) {
  return cell.TileType == TileType::TT_ItemRock && cell.CellType != CellType::CT_Rune;
}

// Without what the panels around the board cover
BoardRect PartInReach(const MatchBoard& board) {
  return board.ActiveRect.Shrunk(1, 2, 1, 1);
}

}  // namespace

bool CanOpen(MatchBoard& board, const ObstacleUnlockingData& obstacle) {
  return !obstacle.Unlocked && !obstacle.Unlocking && !LacksTool(board.Player(), obstacle) &&
         !LacksPrice(board.Player(), obstacle);
}

bool CanOpen(MatchBoard& board, const TreasureChest& chest) {
  return !chest.IsOpened &&
         (chest.Type == TreasureChestType::TCT_RevudeGame ||
          Contains(board.Player().ObstacleItems, ItemType::gold_treasure_chest_key));
}

// ---- Where it wants to go

MoveChooser::MoveChooser(MatchBoard& board, Random& random, Aim aim, const Memory* seen,
                         const Target* target)
    : _board(board), _random(random), _aim(aim), _seen(seen) {
  if (target && (target->place || target->chip)) _target = target;
  LookAtObstacles();
  FindGoals();
  _steps = StepsFrom(_goals);
}

void MoveChooser::FindGoals() {
  const std::vector<int> fromStart = StepsFrom({_board.GetCell(_board.StartingPoint())});
  const auto addGoals = [&](auto isGoal) {
    for (Cell& cell : _board.Cells()) {
      if (fromStart[IndexOf(cell)] < kFar && isGoal(cell)) _goals.push_back(&cell);
    }
    return !_goals.empty();
  };
  const bool hasPlace = _target && _target->place;
  if (hasPlace && addGoals([&](const Cell& c) { return _target->place(c) || IsRock(c); })) return;
  const bool isGreedy = _aim == Aim::WholeMap && HasMovesToSpare();
  for (const Wish wish : {Wish::Runes, Wish::Treasure, Wish::Everything}) {
    if (wish == Wish::Runes && isGreedy) continue;
    _wish = wish;
    if (addGoals([&](const Cell& cell) { return HasSeen(cell) && IsGoal(cell, wish); })) return;
    if (addGoals([&](const Cell& cell) { return !HasSeen(cell); })) return;
  }
}

bool MoveChooser::IsDone() const {
  constexpr int kLastMoves = 3;
  return !_target && RunesLeft(_board) <= 0 &&
         (_aim == Aim::Runes || _goals.empty() || _board.MatchBoardData().MoveCount <= kLastMoves);
}

void MoveChooser::LookAtObstacles() {
  const bool isRuneShutIn = !std::ranges::all_of(_board.itemsInRock, &Cell::Visible);
  _wantsObstacles = _target || isRuneShutIn || RunesLeft(_board) <= 0;
  for (const auto& [id, obstacle] : _board.MatchBoardData().ObstaclesData) {
    const auto isShown = [](const Cell* cell) { return cell->ShowsPart(CellPart::Geometry); };
    if (!_wantsObstacles || obstacle.Unlocked || std::ranges::none_of(obstacle.Cells, isShown)) {
      continue;
    }
    if (LacksTool(_board.Player(), obstacle)) _areasWithTools.insert(obstacle.UnlockedFromArea);
    if (LacksPrice(_board.Player(), obstacle)) _lacking.Add(obstacle.Price.resource);
  }
}

// Whether there are plenty of moves for the runes that are left.
bool MoveChooser::HasMovesToSpare() const {
  const MatchBoardData& data = _board.MatchBoardData();
  const int runes = data.BadgeStatistic.ItemsInStonesTotal, left = RunesLeft(_board);
  return left <= 0 || 10 * data.MoveCount * runes > data.MovesLimit * (2 * runes + 6 * left);
}

bool MoveChooser::IsGoal(const Cell& cell, Wish wish) const {
  if (IsRock(cell)) return true;
  const bool mayHideSomething = cell.GlowEffect && cell.CanContainItem();
  if (mayHideSomething && (wish >= Wish::Treasure || _areasWithTools.contains(cell.AreaIndex)))
    return true;
  if (wish == Wish::Everything && cell.HasClearableTile()) return true;
  return std::ranges::any_of(kSides, [&](BoardPos side) {
    const Cell* beside = _board.GetCell(cell.BoardPos + side);
    return beside && !beside->Enabled && WaitsToBeOpened(*beside, wish);
  });
}

// For a cell of an obstacle, a vein or a chest
bool MoveChooser::WaitsToBeOpened(const Cell& cell, Wish wish) const {
  const MatchBoardData& data = _board.MatchBoardData();
  if (const ResourceVein* vein = VeinAt(cell)) {
    return wish >= Wish::Treasure || _lacking.Has(vein->Type);
  }
  if (cell.CellType == CellType::CT_Obstacle) {
    const auto* obstacle = data.ObstaclesData.Find(cell.Obstacleid);
    return _wantsObstacles && obstacle && CanOpen(_board, *obstacle);
  }
  if (wish == Wish::Runes || cell.CellType != CellType::CT_TreasureChest) return false;
  return std::ranges::any_of(data.TreasureChestsData, [&](const TreasureChest& chest) {
    return std::ranges::count(chest.Cells, &cell) > 0 && CanOpen(_board, chest);
  });
}

// Over open land and through crates
std::vector<int> MoveChooser::StepsFrom(CellList cells) const {
  std::vector<int> steps(static_cast<std::size_t>(_board.Cells().Width() * _board.Cells().Height()),
                         kFar);
  std::erase(cells, nullptr);
  for (const Cell* cell : cells) steps[IndexOf(*cell)] = 0;
  for (std::size_t i = 0; i < cells.size(); ++i) {
    for (const BoardPos side : kSides) {
      Cell* next = _board.GetCell(cells[i]->BoardPos + side);
      const bool isWay = next && next->Visible && (next->Enabled || next->IsBlocker());
      if (!isWay || steps[IndexOf(*next)] != kFar) continue;
      steps[IndexOf(*next)] = steps[IndexOf(*cells[i])] + 1;
      cells.push_back(next);
    }
  }
  return steps;
}

// ---- Which move brings it there

MoveChooser::Choice MoveChooser::Choose(const Reach& canTouch, float whim) {
  struct Move {
    Cell *from, *to;
    float gain, worth;
  };
  std::vector<Move> moves;
  const BoardRect rect = PartInReach(_board);
  for (Cell& from : _board.Cells()) {
    if (!rect.Contains(from.BoardPos)) continue;
    for (const BoardPos side : {BoardPos{1, 0}, BoardPos{0, 1}}) {
      Cell* to = _board.GetCell(from.BoardPos + side);
      if (!MatchStrategy::CanSwap(&from, to) || !rect.Contains(to->BoardPos)) continue;
      const CellList taken = Taken(from, *to);
      if (taken.empty()) continue;
      const bool spendsSpecial = from.IsGlowingChip() || to->IsGlowingChip();
      const float special = spendsSpecial ? -kSpecialChip : taken.size() > 3 ? kSpecialChip : 0;
      const float gain = Gain(taken), liking = _random.Range(0.0f, whim);
      moves.push_back({&from, to, gain, gain + special + Promise(taken) + liking});
    }
  }
  std::ranges::stable_sort(moves, std::greater(), &Move::worth);
  for (const Move& move : moves) {
    if (canTouch && !(canTouch(*move.from) && canTouch(*move.to))) continue;
    // The view follows the first chip, so the one nearer to the goal comes first.
    const bool isTurned = StepsToGoal(*move.to) < StepsToGoal(*move.from);
    return {isTurned ? move.to : move.from, isTurned ? move.from : move.to,
            BetterForPowerUp(move.gain)};
  }
  return {nullptr, nullptr, BetterForPowerUp(0)};
}

// The cells that the swap clears at once; none if it isn't a move
CellList MoveChooser::Taken(Cell& from, Cell& to) const {
  CellList taken;
  for (const auto& [at, partner] : {std::pair(&from, &to), std::pair(&to, &from)}) {
    partner->IsGlowingChip() ? AddBlast(at->BoardPos, partner->ChipType, taken)
                             : AddRuns(*at, *partner, taken);
  }
  return taken;
}

// The runs through a cell once it has its partner's chip
void MoveChooser::AddRuns(Cell& at, const Cell& partner, CellList& taken) const {
  if (partner.IsGem() || partner.ChipType == at.ChipType) return;
  const auto length = [&](BoardPos side) {
    int chips = 0;
    for (;; ++chips) {
      const Cell* next = _board.GetCell(at.BoardPos + side * (chips + 1));
      if (!CanGet(next) || next == &partner || next->ChipType != partner.ChipType ||
          !_board.IsCellInActiveRect(*next)) {
        return chips;
      }
    }
  };
  for (const BoardPos along : {BoardPos{1, 0}, BoardPos{0, 1}}) {
    const int before = length(along * -1), after = length(along);
    for (int i = -before; i <= after && before + after >= 2; ++i) {
      AddUniqueCell(taken, *_board.GetCell(at.BoardPos + along * i));
    }
  }
}

void MoveChooser::AddBlast(BoardPos at, int special, CellList& taken) const {
  for (int i = 0; i < 9; ++i) {
    const BoardPos way{i % 3 - 1, i / 3 - 1};
    Cell* cell = _board.GetCell(at + way);
    const bool isReached = special == MatchConsts::SCT_Bomb || way.x == 0 || way.y == 0;
    if (isReached && cell && cell->Visible && (cell->Enabled || cell->IsBlocker())) {
      AddUniqueCell(taken, *cell);
    }
  }
}

// The worth of a cell's ground, and of what holds its chip
float MoveChooser::WorthOf(const Cell& cell) const {
  const bool isGoal = StepsToGoal(cell) == 0;
  const float tile = IsRock(cell) ? kRock : !cell.HasClearableTile() ? 0 : isGoal ? kGoal : kTile;
  return cell.IsHeld() ? kLayer + tile / 2 : tile;
}

// A match also breaks the crates and mines the veins beside it.
float MoveChooser::Gain(const CellList& taken) const {
  float gain = 0;
  for (const Cell* cell : taken) {
    gain += WorthOf(*cell);
    if (cell->IsChip() && _lacking.Has(ResourceType{cell->ChipType - 1})) gain += kLackingChip;
    if (_target && _target->chip) gain += _target->chip(*cell);
    for (const BoardPos side : kSides) {
      const Cell* beside = _board.GetCell(cell->BoardPos + side);
      if (!beside || !cell->Enabled) continue;
      if (beside->IsBlocker()) gain += WorthOf(*beside);
      if (VeinAt(*beside)) gain += WaitsToBeOpened(*beside, _wish) ? kGoal : kTile;
    }
  }
  return gain;
}

// A move is better the nearer it is to a goal, and the more new chips it drops around one.
float MoveChooser::Promise(const CellList& taken) const {
  int steps = kFar, stirred = 0;
  for (const Cell* cell : taken) {
    steps = std::min(steps, StepsToGoal(*cell));
    for (const Cell* above = cell; CanGet(above) && _board.IsCellInActiveRect(*above);
         above = _board.GetCell(above->BoardPos - BoardPos{0, 1})) {
      stirred += StepsToGoal(*above) <= 1;
    }
  }
  constexpr int kEnough = 8;
  return kStirredCell * static_cast<float>(std::min(stirred, kEnough)) -
         kStep * static_cast<float>(steps);
}

CellList MoveChooser::BetterForPowerUp(float gain) const {
  std::vector<std::pair<float, Cell*>> blasts;
  const BoardRect rect = PartInReach(_board);
  for (Cell& cell : _board.Cells()) {
    if (!rect.Contains(cell.BoardPos) || !cell.Visible) continue;
    CellList taken;
    AddBlast(cell.BoardPos, MatchConsts::SCT_Bomb, taken);
    float worth = 0;
    for (const Cell* hit : taken) worth += StepsToGoal(*hit) == 0 ? WorthOf(*hit) : 0;
    if (worth >= kRock && worth > 2 * gain) blasts.emplace_back(worth, &cell);
  }
  std::ranges::stable_sort(blasts, std::greater(), &std::pair<float, Cell*>::first);
  CellList places;
  for (const auto& [worth, cell] : blasts) places.push_back(cell);
  return places;
}

// Null if there is none, or if it is used up
const ResourceVein* MoveChooser::VeinAt(const Cell& cell) const {
  if (cell.CellType != CellType::CT_ResourceVein) return nullptr;
  for (const ResourceVein& vein : _board.MatchBoardData().ResourceVeinsData) {
    if (!vein.IsEmpty() && std::ranges::count(vein.Cells, &cell) > 0) return &vein;
  }
  return nullptr;
}

std::size_t MoveChooser::IndexOf(const Cell& cell) const {
  return static_cast<std::size_t>(cell.BoardPos.y * _board.Cells().Width() + cell.BoardPos.x);
}
