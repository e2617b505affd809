#include "features/powerups/morning_star.h"

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "features/powerups/board_mouse_power_up_state.h"
#include "features/powerups/remove_by_power_up.h"

namespace {

constexpr float kSwingTime = 0.08f;  // until it hits

void SmashCell(MatchBoard& board, Cell& cell) {
  constexpr float kEffectTime = 1;
  BoardView& view = board.View();
  view.Shake(0.03f, 0.2f);
  view.ScreenWave(cell, 0.01f);
  view.ShowEffect("Bulava_particle", cell, kEffectTime);
  view.PlaySound("morningstar_hit");

  cell.Locked = false;
  const bool isSpecial = cell.IsGlowingChip();
  if (isSpecial) {
    board.AddScorePoints(cell, MatchConsts::POINTS_FOR_POWERUP_PER_PIECE);
    board.BlowSpecialChip(cell);
  }
  RemoveByPowerUp(board, isSpecial ? CellList() : CellList{&cell},
                  {.points = MatchConsts::POINTS_FOR_POWERUP_PER_PIECE,
                   .showsEffect = true,
                   .checksCrates = true});
}

}  // namespace

MorningStar::MorningStar(BoardPos at, MatchBoard& board)
    : LastingPowerUp(PowerUpType::Morningstar, at, board) {}

bool MorningStar::CanGetCell(MatchBoard& board, const Cell* cell) {
  if (!cell || !board.IsCellInActiveRect(*cell) || cell->IsInClosedArea()) return false;
  const bool isFree = cell->Enabled && !cell->ChipAttributes.Has(CellAttribute::CA_DontMove);
  return cell->CellType == CellType::CT_Crate ||
         (isFree && cell->TileType != TileType::TT_None && !cell->IsBlocker());
}

CellList MorningStar::GetCells(MatchBoard& board, BoardPos at) {
  Cell* cell = board.GetCell(at);
  const bool isTaken = CanGetCell(board, cell) && cell->CellType != CellType::CT_Rune;
  return isTaken ? CellList{cell} : CellList();
}

void MorningStar::Start() {
  LastingPowerUp::Start();
  EventManager::OnMorningstarCounterShowEvent.Call();
  EventManager::OnMorningstarCounterUpdateEvent.Call();
}

void MorningStar::Break() {
  _isBroken = true;
  std::erase(_board.activePowerUps, _type);
  SetComplete();
}

void MorningStar::End() {
  std::erase(_board.activePowerUps, _type);
  EventManager::OnMorningstarCounterHideEvent.Call();
  if (!_isBroken) ReportUse();
  // The next touch is meant for the chips again.
  if (_board.ActivePowerUp == _type) BoardMousePowerUpState::ReturnToMatchingState(_board);
}

bool MorningStar::OnMouseDown(Cell& cell) {
  const bool isCrate = cell.CellType == CellType::CT_Crate;
  if (cell.Locked || (!cell.IsChip() && !isCrate)) return true;  // nothing to hit yet
  cell.Locked = true;
  EventManager::OnPlaySmashAnim.Call();
  _board.AddParalelAction(std::make_shared<ExecuteAction>(
      [&board = _board, &cell] { SmashCell(board, cell); }, kSwingTime));
  return true;
}
