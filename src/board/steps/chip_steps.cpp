/*
 * Timed steps that bring chips from cell to cell or in from outside. The moving steps lock their
 * cells and raise the board's FallCount in Start, and undo both in End before they ask for a
 * refresh, which lets the rules look at the result. The two halves must stay balanced, because
 * MatchStrategy fills the sides and measures rest time by FallCount. A chip that lands gets a
 * short squash, which neither locks nor counts, so it can be taken meanwhile.
 */
#include "board/steps/chip_steps.h"

#include <utility>

#include "board/match_board.h"

namespace {

class SqueezeChipAction : public TimedStep {
 public:
  SqueezeChipAction(MatchBoard& board, Cell& cell)
      : TimedStep(MatchConsts::SquashTime), _board(board), _cell(cell) {}

  void Start() override { _board.View().ChipLands(_cell); }
  // Ends early when the chip has been taken out of the cell.
  void Update(float seconds) override { _cell.IsChip() ? TimedStep::Update(seconds) : Break(); }
  void Break() override { SetComplete(); }
  void End() override {
    // A later landing may have put its own step here, which must stay.
    if (_cell.FallingAction.get() == this) _cell.FallingAction = nullptr;
    _board.SetMustRefresh(RefreshType::RT_Normal);
  }

 private:
  MatchBoard& _board;
  Cell& _cell;
};

// Only the chip and its attributes travel; ice, chains and tiles belong to the cell. The source is
// left empty.
void MoveChip(Cell& from, Cell& to) {
  to.ChipType = std::exchange(from.ChipType, 0);
  to.ChipAttributes = std::exchange(from.ChipAttributes, {});
}

}  // namespace

void LandChip(MatchBoard& board, Cell& cell) {
  // No new steps are started on a board that is being unloaded.
  if (board.BoardState == GameBoardState::GBS_Unloading) return;
  auto squash = std::make_shared<SqueezeChipAction>(board, cell);
  cell.FallingAction = squash;
  board.AddParalelAction(squash);
}

FallCellAction::FallCellAction(MatchBoard& board, Cell& from, Cell& to)
    : TimedStep(MatchConsts::FallTime), _board(board), _from(from), _to(to) {}

void FallCellAction::Start() {
  // The chip changes cells at the start, so the source is free for the next chip while the fall is
  // still being shown. The target stays locked until End, so that nothing can match in mid-air.
  MoveChip(_from, _to);
  _to.Locked = _to.FallingIntoThisCell = true;
  ++_board.FallCount;
  _board.View().ChipFalls(_from, _to);
}

void FallCellAction::End() {
  --_board.FallCount;
  _to.Locked = _to.FallingIntoThisCell = false;
  // A gem gets no squash; its arrival makes the board check the gems instead.
  if (_to.IsGem()) {
    _board.SetBoardValue(BoardValueType::BVT_CheckGems);
  } else {
    LandChip(_board, _to);
  }
  _board.SetMustRefresh(RefreshType::RT_Normal);
}

NewCellAction::NewCellAction(MatchBoard& board, int chip, Cell& cell, float height, bool fadesIn)
    : TimedStep(MatchConsts::FallTime),
      _board(board),
      _chip(chip),
      _cell(cell),
      _height(height),
      _fadesIn(fadesIn) {
  // The pointer is taken out of the cell first. The local copy keeps the step alive while it is
  // being broken off.
  if (const auto squash = std::exchange(cell.FallingAction, nullptr)) squash->Break();
}

void NewCellAction::Start() {
  _cell.Locked = true;
  _board.SetChip(_cell, _chip);
  // Each new chip makes up for one that was removed, and the count doesn't go below zero.
  if (_board.RemovedChipsCount > 0) --_board.RemovedChipsCount;
  ++_board.FallCount;
  _board.View().ChipDropsIn(_cell, _height, _fadesIn);
}

void NewCellAction::End() {
  --_board.FallCount;
  _cell.Locked = false;
  LandChip(_board, _cell);
  _board.SetMustRefresh(RefreshType::RT_Normal);
}

// A swap that makes nothing goes there and back, so it lasts two times SwapTime.
CCellSwapAction::CCellSwapAction(MatchBoard& board, Cell& cell1, Cell& cell2, bool andBack)
    : TimedStep(MatchConsts::SwapTime * (andBack ? 2 : 1)),
      _board(board),
      _cell1(cell1),
      _cell2(cell2),
      _andBack(andBack) {}

void CCellSwapAction::Start() {
  ++_board.FallCount;
  _cell1.Locked = _cell2.Locked = true;
  _board.View().ChipsSwap(_cell1, _cell2, _andBack);
}

void CCellSwapAction::End() {
  --_board.FallCount;
  _cell1.Locked = _cell2.Locked = false;
  // When the chips went back, the cells were never changed, so there is nothing to exchange.
  if (!_andBack) Exchange();
  _board.SetMustRefresh(RefreshType::RT_Humman);
}

void CCellSwapAction::Exchange() {
  // `JustSwapedCells` follows a special chip to its new cell.
  if (_cell1.IsGlowingChip() != _cell2.IsGlowingChip()) {
    // Runs before the chips change places, because the old cell is recognised by the special chip
    // still in it. If both or neither are special, the list needs no change.
    Cell &from = _cell1.IsGlowingChip() ? _cell1 : _cell2, &to = &from == &_cell1 ? _cell2 : _cell1;
    _board.RemoveFromJustSwaped(from);
    _board.JustSwapedCells.push_back(&to);
  }
  std::swap(_cell1.ChipType, _cell2.ChipType);
  std::swap(_cell1.ChipAttributes, _cell2.ChipAttributes);
  _board.View().ChipsExchanged(_cell1, _cell2);
  _board.ResetCascadeCounter();
  if (_cell1.IsGem() || _cell2.IsGem()) _board.SetBoardValue(BoardValueType::BVT_CheckGems);
}
