#include "features/powerups/remove_by_power_up.h"

#include "board/match_board.h"
#include "board/rules/special_chips.h"
#include "board/steps/take_steps.h"

namespace {

void Claim(MatchBoard& board, Cell& cell, const PowerUpRemoval& how) {
  const bool hasGround = cell.TileType >= TileType::TT_Ground && !cell.IsHeld();
  if (how.takesGround && hasGround) {
    board.AddParalelAction(std::make_shared<GetTileAction>(board, cell));
  }
  cell.Locked = false;
  if (how.breaksAllIce && cell.IsIce()) cell.RemoveIceWithBomb = true;
  if (cell.IsGem()) {
    board.SetBoardValue(BoardValueType::BVT_CollectPortalGem, 0, 0, cell.BoardPos);
  }
  if (how.points != 0) board.AddScorePoints(cell, how.points);
}

}  // namespace

void RemoveByPowerUp(MatchBoard& board, CellList cells, const PowerUpRemoval& how) {
  for (Cell* cell : cells) Claim(board, *cell, how);
  BlowSpecialChips(board, cells);
  for (Cell* cell : cells) cell->DestroyedWithBombOrPowerup = Cell::PowerupBlast;
  board.OnMatch(RefreshType::RT_None, {}, cells);
  board.AddParalelAction(std::make_shared<GetCellAction>(board, cells, how.showsEffect))
      ->SetDuration(how.emptyTime);
  if (!how.checksCrates) return;
  for (const Cell* cell : cells) {
    board.SetBoardValue(BoardValueType::BVT_CheckCrate, 0, 0, cell->BoardPos);
  }
}
