#include "features/powerups/power_ups_base.h"

#include <array>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/user_data.h"
#include "features/powerups/bomb.h"
#include "features/powerups/lightning.h"
#include "features/powerups/morning_star.h"
#include "features/powerups/timed_power_ups.h"
#include "features/powerups/tornado.h"

namespace {

struct PowerUpKind {
  PowerUpType type;
  std::shared_ptr<PowerUpsBase> (*make)(BoardPos at, MatchBoard& board);
  // Only for those that are aimed
  bool (*canAimAt)(MatchBoard& board, const Cell* cell) = nullptr;
  CellList (*cellsTakenAt)(MatchBoard& board, BoardPos at) = nullptr;
};

template <class T>
std::shared_ptr<PowerUpsBase> Make(BoardPos at, MatchBoard& board) {
  return std::make_shared<T>(at, board);
}

constexpr std::array<PowerUpKind, 7> kKinds = {{
    {PowerUpType::Bomb, Make<Bomb>, Bomb::CanGetCell, Bomb::GetCells},
    {PowerUpType::Boots, Make<Boots>},
    {PowerUpType::Lightning, Make<Lightning>, Lightning::CanGetCell, Lightning::GetCells},
    {PowerUpType::Wind, Make<Wind>},
    {PowerUpType::Zoom, Make<Zoom>},
    {PowerUpType::Tornado, Make<Tornado>, Bomb::CanGetCell, Tornado::GetCells},
    {PowerUpType::Morningstar, Make<MorningStar>, MorningStar::CanGetCell, MorningStar::GetCells},
}};

const PowerUpKind* KindOf(PowerUpType type) {
  const auto found = std::ranges::find(kKinds, type, &PowerUpKind::type);
  return found == kKinds.end() ? nullptr : &*found;
}

std::string_view CursorOf(PowerUpType type) {
  for (const EnumName& name : NamesOf(type)) {
    if (name.value == static_cast<int>(type)) return name.name;
  }
  return {};
}

}  // namespace

std::shared_ptr<PowerUpsBase> PowerUpsBase::Create(PowerUpType type, BoardPos at,
                                                   MatchBoard& board) {
  const PowerUpKind* kind = KindOf(type);
  const bool canStart = kind && board.PauseType == BoardPauseType::BPT_None;
  return canStart ? kind->make(at, board) : nullptr;
}

bool PowerUpsBase::CanAimAt(PowerUpType type, MatchBoard& board, const Cell* cell) {
  const PowerUpKind* kind = KindOf(type);
  return kind && kind->canAimAt && kind->canAimAt(board, cell);
}

CellList PowerUpsBase::CellsTakenAt(PowerUpType type, MatchBoard& board, BoardPos at) {
  const PowerUpKind* kind = KindOf(type);
  return kind && kind->cellsTakenAt ? kind->cellsTakenAt(board, at) : CellList();
}

bool PowerUpsBase::CanGetCell(MatchBoard& board, const Cell* cell) {
  return cell && cell->Enabled && cell->IsChip() && !cell->Locked &&
         !cell->ChipAttributes.Has(CellAttribute::CA_DontMove) && board.IsCellInActiveRect(*cell);
}

void PowerUpsBase::Spend(PowerUpType type, MatchBoard& board) {
  board.Player().PowerUpCounter[type] = 0;
  EventManager::OnPowerUpChangedEvent.Call();
  board.Player().PowerUpMeter[type] = 0;
  EventManager::OnRepaintPowerUpsMeter.Call();
}

void PowerUpsBase::AttachPowerUpCursor(PowerUpType type) {
  EventData cursor{{"cursor", CursorOf(type)}, {"powerup", true}};
  if (type == PowerUpType::Morningstar) cursor.Set("hide_original", true);
  EventManager::OnSetVazur3Cursor.Call(cursor);
}

void PowerUpsBase::DetachPowerUpCursor(PowerUpType type) {
  EventData cursor{{"cursor", CursorOf(type)}};
  if (type == PowerUpType::Morningstar) cursor.Set("show_original", true);
  EventManager::OnRemoveVazur3Cursor.Call(cursor);
}

void PowerUpsBase::Start() {
  _board.MatchBoardData().UsedPowerupsHistory.push_back(_type);
  _board.CountForDailyQuest(DailyQuestType::Use_X_PowerUps);
  _board.SetBoardValue(BoardValueType::BVT_PowerUpUsed, static_cast<int>(_type));
}

void PowerUpsBase::ReportUse() const {
  EventManager::OnPowerUpUsedEvent.Call({{"type", _type}});
}

void LastingPowerUp::Start() {
  PowerUpsBase::Start();
  _board.activePowerUps.push_back(_type);
}

void LastingPowerUp::Update(float seconds) {
  if (!_board.IsHeld()) PowerUpsBase::Update(seconds);
}
