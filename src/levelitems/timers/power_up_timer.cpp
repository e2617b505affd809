#include "levelitems/timers/power_up_timer.h"

#include "app/events/event_manager.h"
#include "data/board_records.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"

namespace {

constexpr float kPowerUpTime = 15;

Vec2 PlaceOfBadge(std::size_t index) {
  return {-220, -96 * static_cast<float>(index)};
}

bool IsBonus(TimedEffect effect) {
  return effect >= TimedEffect::StoppedClock && effect <= TimedEffect::DoubleGold;
}

}  // namespace

void PowerUpTimer::Enabled() {
  _events.On(EventManager::OnZoomPowerupUseEvent,
             [this] { InstantiatePrefab(TimedEffect::Zoom, kPowerUpTime); });
  _events.On(EventManager::OnWindPowerupUseEvent,
             [this] { InstantiatePrefab(TimedEffect::Wind, kPowerUpTime); });
  _events.On(EventManager::OnMorningstarCounterShowEvent,
             [this] { InstantiatePrefab(TimedEffect::Morningstar, kPowerUpTime); });
  _events.On(EventManager::OnDoubleResourceEvent, [this] { ShowBonus(); });
  _events.On(EventManager::OnMorningstarCounterHideEvent, [this] {  // it may be interrupted
    CloseGaps();
    for (const auto& badge : _timerList) {
      if (badge->Effect() == TimedEffect::Morningstar) badge->Leave();
    }
  });
}

void PowerUpTimer::ShowBonus() {
  const DoubleResouceTimer* bonus = TimedBonuses();
  if (!bonus || bonus->timeLeft <= 0) return;
  if (!bonus->isPowerUpRefillTimer) {
    return InstantiatePrefab(TimedEffect::StoppedClock, bonus->timeLeft);
  }
  switch (bonus->resourceType) {
    case ResourceType::Wood:
      return InstantiatePrefab(TimedEffect::DoubleWood, bonus->timeLeft);
    case ResourceType::Stone:
      return InstantiatePrefab(TimedEffect::DoubleStone, bonus->timeLeft);
    case ResourceType::Gold:
      return InstantiatePrefab(TimedEffect::DoubleGold, bonus->timeLeft);
    default:
      return;
  }
}

void PowerUpTimer::InstantiatePrefab(TimedEffect effect, float seconds) {
  CloseGaps();
  const Vec2 place = PlaceOfBadge(_timerList.size());
  _timerList.emplace_back(
      PowerUpTimerPrefabScipt::ShowPopUp(GetObject(), effect, seconds, {0, place.y}, place));
}

// Keeps the record up to date, since the level may be saved at any moment.
void PowerUpTimer::LateStep(float) {
  CloseGaps();
  DoubleResouceTimer* bonus = TimedBonuses();
  for (const auto& badge : _timerList) {
    if (bonus && bonus->timeLeft > 0 && IsBonus(badge->Effect())) {
      bonus->timeLeft = badge->SecondsLeft();
    }
  }
}

void PowerUpTimer::CloseGaps() {
  const auto isOver = [](const auto& badge) { return !badge || badge->IsCompleted(); };
  if (std::erase_if(_timerList, isOver) == 0) return;
  constexpr float kRiseTime = 0.5f;
  for (std::size_t i = 0; i < _timerList.size(); ++i) {
    MoveTo(&_timerList[i]->GetObject(), PlaceOfBadge(i), kRiseTime).Curve(Ease::InOutSine);
  }
}
