#include "features/powerups/timed_power_ups.h"

#include "app/events/event_manager.h"
#include "board/match_board.h"

namespace {

constexpr float kBootsTime = 0.6f;

void ShowInTheMiddle(MatchBoard& board, std::string_view effect, float seconds) {
  if (const Cell* cell = board.GetCell(board.CenterPos())) {
    board.View().ShowEffect(effect, *cell, seconds);
  }
}

}  // namespace

// ---- Boots

Boots::Boots(BoardPos at, MatchBoard& board)
    : PowerUpsBase(PowerUpType::Boots, kBootsTime, at, board) {}

void Boots::Start() {
  constexpr float kEffectTime = 1.2f;
  PowerUpsBase::Start();
  _board.View().PlaySound("use_boots_power-up");
  ShowInTheMiddle(_board, "BootsJump", kEffectTime);
}

// ---- Wind

Wind::Wind(BoardPos at, MatchBoard& board) : LastingPowerUp(PowerUpType::Wind, at, board) {}

void Wind::Start() {
  constexpr float kFaster = 1.4f;
  LastingPowerUp::Start();
  _board.MatchBoardData().BoardMoveAdditionalSpeed = kFaster;
  EventManager::OnWindPowerupUseEvent.Call({{"UsePowerUpEffect", true}});
}

void Wind::Update(float seconds) {
  constexpr float kBetweenGusts = 2.4f, kGustTime = 3;
  LastingPowerUp::Update(seconds);
  if (_time < _nextGust || _time + kGustTime > _endTime) return;
  _nextGust += kBetweenGusts;
  ShowInTheMiddle(_board, "WindGust", kGustTime);
}

void Wind::End() {
  _board.MatchBoardData().BoardMoveAdditionalSpeed = 1;
  std::erase(_board.activePowerUps, _type);
  ReportUse();
}

// ---- Zoom

Zoom::Zoom(BoardPos at, MatchBoard& board) : LastingPowerUp(PowerUpType::Zoom, at, board) {}

void Zoom::Start() {
  LastingPowerUp::Start();
  _board.Camera().KeepZoomedOut(true);
  _board.View().PlaySound("zoom");
  EventManager::OnZoomPowerupUseEvent.Call({{"UsePowerUpEffect", true}});
}

void Zoom::End() {
  _board.Camera().KeepZoomedOut(false);
  std::erase(_board.activePowerUps, _type);
  ReportUse();
}
