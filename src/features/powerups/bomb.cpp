#include "features/powerups/bomb.h"

#include "board/match_board.h"
#include "data/user_data.h"
#include "features/powerups/remove_by_power_up.h"

namespace {

constexpr float kFallTime = 0.2f;
constexpr int kExplosion = 4;  // the large one

}  // namespace

Bomb::Bomb(BoardPos at, MatchBoard& board)
    : PowerUpsBase(PowerUpType::Bomb, kFallTime, at, board) {}

bool Bomb::CanGetCell(MatchBoard& board, const Cell* cell) {
  if (!cell || !board.IsCellInActiveRect(*cell) || cell->IsInClosedArea()) return false;
  return PowerUpsBase::CanGetCell(board, cell) || cell->CellType == CellType::CT_Rune ||
         cell->CellType == CellType::CT_Crate || cell->HasClearableTile();
}

CellList Bomb::GetCells(MatchBoard& board, BoardPos at) {
  CellList cells;
  for (int dx = -1; dx <= 1; ++dx) {
    for (int dy = -1; dy <= 1; ++dy) {
      Cell* cell = board.GetCell(at + BoardPos{dx, dy});
      if (CanGetCell(board, cell) && cell->CellType != CellType::CT_Rune) cells.push_back(cell);
    }
  }
  return cells;
}

void Bomb::Start() {
  constexpr float kEffectTime = 1;
  PowerUpsBase::Start();
  if (_board.LevelNumber() == 2) _board.Player().AddAnalyticsEvent("zz_002_035_bomb_used");
  _board.View().ShowEffect("BombFalls", *_board.GetCell(_pos), kEffectTime);
}

void Bomb::End() {
  constexpr float kSmokeTime = 2.3f;
  _board.SetBoardValue(BoardValueType::BVT_GlowChipExplosion, kExplosion, 0, _pos);
  _board.View().ShowEffect("BombBlast", *_board.GetCell(_pos), kSmokeTime);
  _board.View().Shake(0.07f, 0.4f);
  RemoveByPowerUp(_board, GetCells(_board, _pos),
                  {.points = MatchConsts::POINTS_FOR_BOMBAMPHORA_PER_PIECE,
                   .breaksAllIce = true,
                   .showsEffect = true,
                   .emptyTime = 0.6f});
  _board.SetBoardValue(BoardValueType::BVT_EndBonus, 1);
}
