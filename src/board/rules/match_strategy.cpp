/*
 * Drives the board's rules: takes matched chips, refills what they leave, and watches for a board
 * without moves. CheckBoard makes one pass, in which CheckMatch fills `taken` and queues the steps
 * that remove those chips, and then the gravity functions move and add others. Special chips come
 * in through the board's JustSwapedCells, whether a swap or a delayed blast put them there. Update
 * runs apart from this on two clocks, which CheckBoard sets back when something was taken.
 */
#include "board/rules/match_strategy.h"

#include <algorithm>
#include <cstdlib>

#include "board/camera/panels.h"
#include "board/match_board.h"
#include "board/rules/gravity.h"
#include "board/rules/matches.h"
#include "board/rules/move_search.h"
#include "board/rules/special_chips.h"
#include "board/steps/fly_step.h"
#include "board/steps/take_steps.h"
#include "data/user_data.h"

namespace {

constexpr int kLevelsWithFourColours = 2;
// Negative, so that the wait before the next search for moves is 1.5 seconds longer than after a
// reset to zero.
constexpr float kHintTimeAfterJump = -1.5f;
constexpr float kFinishBlastDelay = 0.05f;
constexpr std::size_t kSmallestSpecial = 4;  // chips that make a special one

bool IsAnySwapped(const MatchBoard& board, const CellList& cells) {
  return std::ranges::find_first_of(cells, board.JustSwapedCells) != cells.end();
}

// Depends on the order of the TileType values: whatever comes after TT_Normal_2 counts as a tile
// to take.
bool HasOpenTile(const Cell& cell) {
  return cell.TileType > TileType::TT_Normal_2 && !cell.IsHeld();
}

// The part in play without its outermost rows and columns
template <class T>
CellList InnerCells(MatchBoard& board, T isWanted) {
  CellList found;
  const BoardRect rect = board.ActiveRect;
  // Both ends are left out: with a first row of 2 and a bottom of 8, this visits rows 3 to 7.
  for (int y = rect.FirstRow() + 1; y < static_cast<int>(rect.bottom); ++y) {
    for (int x = rect.FirstColumn() + 1; x < static_cast<int>(rect.right); ++x) {
      Cell* cell = board.GetCell(x, y);
      if (cell && isWanted(*cell)) found.push_back(cell);
    }
  }
  return found;
}

CellList SpecialChips(MatchBoard& board) {
  return InnerCells(board, [](const Cell& cell) { return cell.IsGlowingChip(); });
}

// Moves out of a finger's reach must not prevent a new deal.
bool IsInReach(MatchBoard& board, const Cell& cell) {
  const BoardCamera& camera = board.Camera();
  return !cell.IsInClosedArea() &&
         IsClearOfPanels(camera.WorldToScreen(WorldPosOf(cell.BoardPos)), camera.ScreenSize());
}

}  // namespace

MatchStrategy::MatchStrategy(MatchBoard& board, Random& random) : _board(board), _random(random) {}

// Matches come first, so that the check for room and the falls see the board after CheckMatch has
// dealt with them.
void MatchStrategy::CheckBoard(CellList& taken) {
  CheckMatch(taken);
  const bool hasRoom = HasRoomForChips(_board);
  const bool fell = hasRoom && CheckFallStraightDown(_board);
  if (hasRoom) CheckNewChip(_board);
  FillEmptyCellsOutsideActiveRect(_board);
  // A cell that was just filled above the part in play may have a hole below it.
  if (hasRoom && !fell && !CheckFallStraightDown(_board)) CheckFallDiagonal(_board);
  // FallCount covers falls, entering chips and swaps from their Start to their End, so the sides
  // wait until none of these is running.
  if (hasRoom && _board.FallCount == 0) FillSides(_board);
  if (!taken.empty()) _stateTime = _hintTimer = 0;
}

CellList MatchStrategy::GetMachedCells() const {
  return FindRuns(_board.Cells(), _board.ActiveRect);
}

// The order matters. Swapped special chips must be in the list before BlowSpecialChips, which goes
// through it, and scoring comes last because GroupRuns leaves out the cells that a blast has
// already paid for.
void MatchStrategy::CheckMatch(CellList& taken) {
  taken = GetMachedCells();
  TakeSwappedSpecials(taken);
  BlowSpecialChips(_board, taken);
  const bool isMatch = !taken.empty();  // before chips that fly together leave the list
  ScoreAndMakeSpecials(taken);
  for (Cell* cell : taken) {
    if (HasOpenTile(*cell)) _board.AddParalelAction(std::make_shared<GetTileAction>(_board, *cell));
    _board.AddParalelAction(std::make_shared<GetCellAction>(_board, CellList{cell}));
  }
  if (isMatch) _board.Tutorials.MatchTaken();
}

// Locked special chips are passed over. One that waits for its chained blast is locked, and comes
// through here after BlowBomb has unlocked it.
void MatchStrategy::TakeSwappedSpecials(CellList& taken) {
  CellList specials;
  for (Cell* cell : _board.JustSwapedCells) {
    if (!cell->IsGlowingChip() || cell->Locked) continue;
    AddUniqueCell(taken, *cell);
    // The mark keeps the effect from showing twice for one chip. It also keeps the chip out of
    // GroupRuns and stops a blast from hitting it again.
    if (!cell->ChipAttributes.Has(CellAttribute::CA_SpecialChecked)) {
      cell->ChipAttributes.Add(CellAttribute::CA_SpecialChecked);
      _board.View().ShowEffect("ChipExplosion_3", *cell, 0.6f);
    }
    AddUniqueCell(specials, *cell);
  }
  // Combining removes cells from JustSwapedCells, so it has to wait until the loop over that list
  // has ended.
  CombineSpecialChips(_board, specials);
}

void MatchStrategy::ScoreAndMakeSpecials(CellList& taken) {
  // A cheap test on the whole list; MakeSpecialChip tests each run again. Two runs of 3 give 6
  // cells and pass here, but neither is long enough there.
  const bool canMake = taken.size() >= kSmallestSpecial && _board.LevelNumber() > 1;
  for (const CellList& run : GroupRuns(taken)) {
    ++_board.MatchBoardData().Vazur3;
    // The points appear at the middle entry of the run, which is index 2 for a run of 5.
    _board.AddScorePoints(*run[run.size() / 2], PointsForMatch(run));
    if (canMake) MakeSpecialChip(taken, run);
  }
}

// Only a match that the player's own swap made gives a special chip.
void MatchStrategy::MakeSpecialChip(CellList& taken, const CellList& run) {
  if (run.size() < kSmallestSpecial || !IsAnySwapped(_board, run)) return;
  for (Cell* cell : run) {
    if (HasOpenTile(*cell)) _board.AddParalelAction(std::make_shared<GetTileAction>(_board, *cell));
    // CheckMatch queues a GetCellAction for whatever stays in `taken`. These chips fly together
    // instead, so they must leave the list, and their tiles are handled here because CheckMatch no
    // longer sees them.
    std::erase(taken, cell);
  }
  FlyChipsTogether(_board, run);
}

// Null is allowed and gives false. The static move search relies on this test too, so a stricter
// rule here also removes hints and possible moves.
bool MatchStrategy::CanSelect(const Cell* cell) {
  return cell && cell->Enabled && cell->Visible && !cell->Locked && cell->IsChip() &&
         !cell->IsHeld() && !cell->ChipAttributes.Has(CellAttribute::CA_DontMove) &&
         !cell->TileAttributes.Has(CellAttribute::CA_DontMove);
}

bool MatchStrategy::CanSwap(const Cell* cell1, const Cell* cell2) {
  if (!CanSelect(cell1) || !CanSelect(cell2)) return false;
  const BoardPos step = cell1->BoardPos - cell2->BoardPos;
  // Neighbours share a side: (3, 4) and (3, 5) give 0 + 1 = 1, a diagonal gives 2, and a cell with
  // itself gives 0.
  return std::abs(step.x) + std::abs(step.y) == 1;
}

CellList MatchStrategy::GetCanMatch(const BoardRect& rect) const {
  return FindMoves(_board.Cells(), rect);
}

CellList MatchStrategy::FindMoveInReach() const {
  const CellList moves = FindMoves(_board.Cells(), _board.ActiveRect);
  // FindMoves returns a flat list in which entries i and i + 1 belong together, hence the step of
  // two. The first pair with both ends in reach wins.
  for (std::size_t i = 0; i < moves.size(); i += 2) {
    if (IsInReach(_board, *moves[i]) && IsInReach(_board, *moves[i + 1])) {
      return {moves[i], moves[i + 1]};
    }
  }
  return {};
}

bool MatchStrategy::IsFieldContainsBombsOrAmphoras() const {
  return !SpecialChips(_board).empty();
}

bool MatchStrategy::IsFieldContainsPortalGems() const {
  return !InnerCells(_board, [](const Cell& cell) { return cell.IsGem(); }).empty();
}

void MatchStrategy::BlowAllBombsBeforeFinish() {
  CellList specials = SpecialChips(_board);
  _random.Shuffle(specials);
  float delay = 0;
  // The blasts start at 0, 0.05, 0.1 seconds and so on, in shuffled order. BlowBomb looks again
  // when its turn comes, so a chip that is no longer special by then is passed over.
  for (Cell* cell : specials) {
    _board.AddParalelAction(
        std::make_shared<ExecuteAction>([this, cell] { BlowBomb(_board, *cell); }, delay));
    delay += kFinishBlastDelay;
  }
}

int MatchStrategy::GetFreqChipId() {
  const bool hasFour = _board.LevelNumber() <= kLevelsWithFourColours;
  // The upper bound is one lower on levels 1 and 2, which leaves out one colour there.
  return _random.Range(1, MatchConsts::MaxChipsCount + (hasFour ? 0 : 1));
}

// Draws again while the chip is unwanted, but at most `redraws` times, and then keeps the last
// draw even if it is unwanted. So this ends even when no colour fits, and callers can't rely on
// the result avoiding a match. With 0 redraws the first draw stands.
template <class T>
int MatchStrategy::PickChip(int redraws, T isTaken) {
  int chip = GetFreqChipId();
  for (int i = 0; i < redraws && isTaken(chip); ++i) chip = GetFreqChipId();
  return chip;
}

// Refusing a single equal neighbour is stricter than a run of three requires. The cells to the
// right and below are not looked at.
int MatchStrategy::GetNextChipId(BoardPos at) {
  return PickChip(10, [&](int chip) {
    return (at.x >= 2 && chip == _board.GetCellId(at.x - 1, at.y)) ||
           (at.y >= 2 && chip == _board.GetCellId(at.x, at.y - 1));
  });
}

// If only one colour avoids a match, the same chip would come every time, and could slide into a
// match again and again. So now and then any colour may come.
int MatchStrategy::GetExcistingNextChipId(BoardPos at) {
  const int redraws = _random.Range(0, 6) == 0 ? 0 : 20;
  return PickChip(redraws, [&](int chip) {
    return (at.x >= 2 && chip == _board.GetCellId(at.x - 1, at.y)) ||
           (at.y >= 2 && chip == _board.GetCellId(at.x, at.y - 1)) ||
           chip == _board.GetCellId(at.x + 1, at.y) || chip == _board.GetCellId(at.x, at.y + 1);
  });
}

void MatchStrategy::InitChipAsFalling(Cell& cell) {
  // Cells with any other value keep what they have. The marker is cleared before SetChip puts the
  // real chip in.
  if (cell.ChipType != MatchConsts::ChipAvailableValue) return;
  cell.ChipType = 0;
  _board.SetChip(cell, GetNextChipId(cell.BoardPos));
}

// While the board is paused, not in its normal state or not being checked, both clocks stand
// still.
void MatchStrategy::Update(float seconds) {
  if (_board.PauseType != BoardPauseType::BPT_None || !_checkMoreMove ||
      _board.BoardState != GameBoardState::GBS_Normal) {
    return;
  }
  // During falls the rest time starts over at the length of this frame, but _hintTimer runs on.
  _stateTime = _board.FallCount > 0 ? seconds : _stateTime + seconds;
  _hintTimer += seconds;
  if (_stateTime <= MatchConsts::HintTime || !_board.Tutorials.IsFirstMatchOver()) return;

  _stateTime = 0;
  const auto isInReach = [this](const Cell* special) { return IsInReach(_board, *special); };
  const CellList move = FindMoveInReach();
  // A special chip in reach counts as a way to go on, because it goes off when swapped, without a
  // run. If there is only such a chip, no hint is shown, since hints need a move.
  if (move.empty() && std::ranges::none_of(SpecialChips(_board), isInReach)) {
    // While the board is held nothing is announced. _stateTime is already back at zero, so the
    // search comes again after another HintTime at rest.
    if (!_board.IsHeld()) NoMoreMove();
    _hintTimer = 0;
  } else if (_hintTimer > MatchConsts::CheckMatchTime) {
    _hintTimer = 0;
    if (!move.empty()) _board.View().SwapHinted(*move[0], *move[1], MatchConsts::HintTime);
  }
}

void MatchStrategy::NoMoreMove() {
  _board.View().PlaySound("no_more_moves");
  _board.SetBoardValue(BoardValueType::BVT_NoMoreMove);
}

void MatchStrategy::DelayHint() {
  _stateTime = kHintTimeAfterJump;
  _hintTimer = 0;
}
