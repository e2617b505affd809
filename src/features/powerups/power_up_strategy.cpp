#include "features/powerups/power_up_strategy.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "features/powerups/board_mouse_power_up_state.h"
#include "features/powerups/power_ups_base.h"

namespace {

bool IsRunning(const MatchBoard& board, PowerUpType type) {
  return std::ranges::find(board.activePowerUps, type) != board.activePowerUps.end();
}

void Arm(MatchBoard& board, PowerUpType type, bool isDragged) {
  PowerUpsBase::AttachPowerUpCursor(type);
  board.IsPowerupDragging = isDragged;
  board.ActivePowerUp = type;
  if (const auto state = board.MouseState) state->OnDestroy();
  board.MouseState = std::make_shared<BoardMousePowerUpState>(board);
}

// Makes the bar show it again.
void GiveBack(PowerUpType type) {
  EventManager::OnPowerUpDropedOnFieldEvent.Call({{"type", type}});
}

void ReturnPowerUp(MatchBoard& board) {
  const PowerUpType type = board.ActivePowerUp;
  const bool isSmashing = type == PowerUpType::Morningstar && IsRunning(board, type);
  if (type == PowerUpType::None || isSmashing) return;
  BoardMousePowerUpState::ReturnToMatchingState(board);
  GiveBack(type);
}

}  // namespace

void PowerUpStrategy::OnInit(MatchBoard& board) {
  // Taps are reported late: a quick finger may already be dragging the power-up.
  _events.On(EventManager::OnPowerUpSelectedEvent, [&board](const EventData& data) {
    if (board.ActivePowerUp != PowerUpType::None) return;
    Arm(board, data.Get<PowerUpType>("type"), false);
  });
  _events.On(EventManager::OnPowerUpClickedEvent,
             [&board](const EventData& data) { Click(board, data.Get<PowerUpType>("type")); });
}

void PowerUpStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) {
  const bool isOver =
      type == BoardValueType::BVT_OnUIClicked || type == BoardValueType::BVT_ReturnPowerUp;
  if (isOver) ReturnPowerUp(board);
}

void PowerUpStrategy::Click(MatchBoard& board, PowerUpType type) {
  // Right after tapping a power-up, players may drag out that one or another.
  ReturnPowerUp(board);
  const PowerUpData data = Catalogue().XMLPowerUpData.Get(type);
  if (board.ActivePowerUp != PowerUpType::None && data.AttachIconToCursor) return;

  std::shared_ptr<PowerUpsBase> powerUp;
  if (data.RunWithoutClick && !IsRunning(board, type)) {
    powerUp = PowerUpsBase::Create(type, {}, board);
    if (!powerUp) return GiveBack(type);  // its charge is kept
  }
  if (data.AttachIconToCursor) Arm(board, type, true);
  if (!powerUp) return;
  PowerUpsBase::Spend(type, board);
  board.PowerUpWorker.AddParalelAction(powerUp);
}
