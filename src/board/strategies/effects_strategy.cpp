#include "board/strategies/effects_strategy.h"

#include <algorithm>
#include <array>

#include "app/events/event_manager.h"
#include "board/match_board.h"

namespace {

constexpr float kShortestShineDelay = 4, kShineDelayPerTile = 2;
constexpr float kDiagonalsPerSecond = 15;

struct Explosion {
  int id;
  std::string_view effect;
  float wave, shake, shakeTime;
};
constexpr std::array<Explosion, 2> kExplosions = {{
    {3, "CrossBomb", 0.015f, 0.02f, 0.2f},
    {4, "Bomb", 0.03f, 0.03f, 0.3f},
}};

void Explode(MatchBoard& board, int id, const Cell& at) {
  constexpr float kEffectTime = 1;
  for (const Explosion& explosion : kExplosions) {
    if (explosion.id != id) continue;
    BoardView& view = board.View();
    view.PlaySound("bomb");
    view.ShowEffect(explosion.effect, at, kEffectTime);
    view.ScreenWave(at, explosion.wave);
    view.Shake(explosion.shake, explosion.shakeTime);
  }
}

}  // namespace

void EffectsStrategy::OnInit(MatchBoard& board) {
  _events.On(EventManager::OnStartLevelAnimationFinishedEvent, [this, &board] {
    if (_shineEnabled) StartShining(board);
  });
  if (board.MatchBoardData().LevelType != LevelType::Normal) return;
  _shineEnabled = true;
  FindLevelTiles(board);
}

void EffectsStrategy::FindLevelTiles(MatchBoard& board) {
  _levelTiles.clear();
  for (Cell& cell : board.Cells()) {
    if (cell.AreaIndex >= 0 && cell.TileType == TileType::TT_LevelTile) {
      _levelTiles[cell.AreaIndex].push_back(&cell);
    }
  }
}

void EffectsStrategy::Update(MatchBoard& board, float seconds) {
  if (!_shineEnabled || !_shineUnlocked) return;
  _shineTimer += seconds;
  if (_shineTimer >= _shineDelay) ShineLevelTiles(board);
}

void EffectsStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int id, float,
                                 BoardPos at) {
  Cell* cell = board.GetCell(at);
  if (type == BoardValueType::BVT_RestoreLevel) FindLevelTiles(board);
  if (type == BoardValueType::BVT_ShineLevelTiles) StartShining(board);
  if (type == BoardValueType::BVT_GlowChipExplosion && cell) Explode(board, id, *cell);
  if (type == BoardValueType::BVT_TileGet && _shineEnabled && cell) {
    std::erase(_levelTiles[cell->AreaIndex], cell);
    CalculateShineDelay(board);
  }
}

void EffectsStrategy::StartShining(MatchBoard& board) {
  _shineUnlocked = true;
  CalculateShineDelay(board);
  _shineTimer = _shineDelay;  // the first glint comes at once
}

void EffectsStrategy::CalculateShineDelay(MatchBoard& board) {
  const auto tiles = _levelTiles.find(board.MatchBoardData().ActiveArea);
  if (tiles == _levelTiles.end()) return;
  const float count = static_cast<float>(tiles->second.size());
  _shineDelay = std::max(kShortestShineDelay, kShineDelayPerTile * count);
}

// The glint runs over the area from its upper left corner.
void EffectsStrategy::ShineLevelTiles(MatchBoard& board) {
  _shineTimer = 0;
  const int active = board.MatchBoardData().ActiveArea;
  const FieldAreaData* area = board.MatchBoardData().AreaData.Find(active);
  const auto tiles = _levelTiles.find(active);
  if (!area || tiles == _levelTiles.end()) return;
  for (const Cell* cell : tiles->second) {
    const BoardPos way = cell->BoardPos - area->BoundRectTL;
    board.View().TileShines(*cell, static_cast<float>(way.x + way.y) / kDiagonalsPerSecond);
  }
}
