/*
 * Decides what bombs and amphoras take and how they set each other off. BlowSpecialChips lets each
 * special chip in the list hit the cells around it; ordinary cells join the list and are paid for
 * at once. A special chip that is hit is only marked, locked and scheduled. When its delay is
 * over, BlowBomb puts it into JustSwapedCells, from where MatchStrategy takes it in the next pass.
 */
#include "board/rules/special_chips.h"

#include <cstdlib>

#include "board/match_board.h"
#include "board/rules/matches.h"
#include "board/steps/line_steps.h"

namespace {

constexpr float kChainDelay = 0.2f;  // seconds between special chips that set each other off

// The square around a bomb, the plus around an amphora
bool IsInBlast(int special, int dx, int dy) {
  // A bomb reaches all 9 cells of the square. Anything else reaches the 5 cells where dx or dy is
  // 0.
  return special == MatchConsts::SCT_Bomb || dx == 0 || dy == 0;
}

bool CanBlast(const Cell* cell) {
  if (!cell || cell->IsInClosedArea()) return false;
  // A moving special chip can't be hit: it would have left the cell before it went off.
  const bool hasGround = cell->CellType == CellType::CT_Crate || cell->HasClearableTile();
  // A cell without a chip can be hit too if there is a crate or a tile to clear. A special chip
  // gets no such exception and has to be free.
  const bool canTake = CanGet(cell) || (hasGround && !cell->IsGlowingChip());
  // Marked cells are already claimed or set to go off. This also spares the centre of the blast,
  // which TakeSwappedSpecials has marked.
  return canTake && !cell->ChipAttributes.Has(CellAttribute::CA_SpecialChecked);
}

int PointsForBlast(const Cell& cell) {
  int points = MatchConsts::POINTS_FOR_BOMBAMPHORA_PER_PIECE;
  if (cell.HasClearableTile() && !cell.IsHeld()) points += MatchConsts::POINTS_FOR_BLOCKER;
  // Each layer of ice pays: 2 layers add two times POINTS_FOR_CRACK_ICE.
  return points + cell.Ice * MatchConsts::POINTS_FOR_CRACK_ICE;
}

void Claim(MatchBoard& board, Cell& cell) {
  board.AddScorePoints(cell, PointsForBlast(cell));
  cell.DestroyedWithBombOrPowerup =
      board.IsPowerUpStriking() ? Cell::PowerupBlast : Cell::BombBlast;
  cell.RemoveIceWithBomb = cell.IsIce();
  // Keeps other blasts away from the cell, and keeps GroupRuns from paying for it again as part of
  // a run.
  cell.ChipAttributes.Add(CellAttribute::CA_SpecialChecked);
  if (cell.IsGem()) {
    board.SetBoardValue(BoardValueType::BVT_CollectPortalGem, 0, 0, cell.BoardPos);
  }
}

class Blast {
 public:
  Blast(MatchBoard& board, CellList& taken) : _board(board), _taken(taken) {}

  void GoOff(const Cell& special) {
    for (int dx = -1; dx <= 1; ++dx) {
      for (int dy = -1; dy <= 1; ++dy) {
        if (!IsInBlast(special.ChipType, dx, dy)) continue;
        Cell* cell = _board.GetCell(special.BoardPos + BoardPos{dx, dy});
        if (CanBlast(cell)) Hit(*cell);
      }
    }
    const int explosion = special.ChipType == MatchConsts::SCT_Bomb ? 4 : 3;
    _board.SetBoardValue(BoardValueType::BVT_GlowChipExplosion, explosion, 0, special.BoardPos);
  }

 private:
  void Hit(Cell& cell) {
    if (!cell.IsGlowingChip()) {
      // A cell that is in the list because of a match is not claimed, so it stays in its run and
      // is scored there.
      if (AddUniqueCell(_taken, cell)) Claim(_board, cell);
      return;
    }
    SetOff(cell);
    if (_board.IsPowerUpStriking()) return;
    _board.CountForDailyQuest(DailyQuestType::Destroy_X_ExplosivesViaOtherCreatedExplosives);
  }

  void SetOff(Cell& special) {
    // The count goes on through all blasts of one pass, so the chips that are reached go off after
    // 0.2, 0.4, 0.6 seconds.
    const float delay = kChainDelay * static_cast<float>(++_chained);
    special.ChipAttributes.Add(CellAttribute::CA_SpecialChecked);
    // Until BlowBomb unlocks it, the chip can't be selected, and TakeSwappedSpecials passes it
    // over.
    special.Locked = true;
    // Captures the board and the cell but not `this`, because the Blast is a local object that is
    // gone when the delay ends.
    _board.AddParalelAction(std::make_shared<ExecuteAction>(
        [&board = _board, &special] { BlowBomb(board, special); }, delay));
  }

  MatchBoard& _board;
  CellList& _taken;
  int _chained = 0;
};

}  // namespace

void CombineSpecialChips(MatchBoard& board, const CellList& swapped) {
  // TakeSwappedSpecials calls this on every pass, mostly with too few chips to combine.
  if (swapped.size() < 2) return;
  Cell &first = *swapped[0], &second = *swapped[1];
  board.RemoveFromJustSwaped(first);
  board.RemoveFromJustSwaped(second);
  board.View().PlaySound("combo_whoosh");
  board.CountForDailyQuest(DailyQuestType::SwapBombsOrAmphorasTogether_X_Times);

  // Cells with the same x lie above each other, so the line follows the direction of the swap.
  const BlowLineType line =
      first.BoardPos.x == second.BoardPos.x ? BlowLineType::Vertical : BlowLineType::Horizontal;
  // Two bombs clear a triple line; a pair with an amphora clears a single one.
  const bool areBombs =
      first.ChipType == MatchConsts::SCT_Bomb && first.ChipType == second.ChipType;
  areBombs ? BlastTripleLine(board, first, line) : BlastLine(board, first, line);
}

bool BlowSpecialChips(MatchBoard& board, CellList& taken) {
  Blast blast(board, taken);
  bool anyWentOff = false;
  // Goes through a copy, because GoOff adds to `taken` and would invalidate the iteration. Nothing
  // is missed, as the cells it adds hold no special chips.
  for (const Cell* cell : CellList(taken)) {
    if (!cell->IsGlowingChip()) continue;
    blast.GoOff(*cell);
    anyWentOff = true;
  }
  return anyWentOff;
}

void BlowBomb(MatchBoard& board, Cell& bomb) {
  // The chip may have gone or changed during the delay before this call.
  if (!bomb.IsGlowingChip()) return;
  // Without this, TakeSwappedSpecials would skip the chip in the next pass.
  bomb.Locked = false;
  AddUniqueCell(board.JustSwapedCells, bomb);
  board.SetSelectCell(nullptr);
  board.SetMustRefresh(RefreshType::RT_Normal);
}
