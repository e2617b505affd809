#include "levelitems/timers/power_up_timer_prefab_scipt.h"

#include <fmt/format.h>

#include <array>

#include "app/events/event_manager.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/player_settings.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace {

constexpr float SHOW_HIDE_SPEED = 0.2f;

// In the order of TimedEffect
constexpr std::array<std::string_view, 8> kIcons = {
    "art/board/powerups/Zoom",
    "art/board/powerups/Wind",
    "art/board/powerups/Morningstar",
    "art/items/offers/stopped_clock",
    "art/items/Wood",
    "art/items/Stone",
    "art/items/Gold",
    "art/items/offers/EnabledFreezerSprite",
};

bool IsDoubling(TimedEffect effect) {
  return effect >= TimedEffect::DoubleWood && effect <= TimedEffect::DoubleGold;
}

}  // namespace

DoubleResouceTimer* TimedBonuses() {
  const auto& level = Player().MatchBoardData();
  return level ? &level->doubleResouceTimerData : nullptr;
}

bool CountdownSeconds::Advance(float seconds) {
  sinceLast += seconds;
  if (sinceLast <= 1) return false;
  sinceLast -= 1;
  left -= 1;
  return true;
}

std::string CountdownSeconds::Text() const {
  const int whole = static_cast<int>(left);
  return whole > 0 ? fmt::format("{:02}:{:02}", whole / 60 % 60, whole % 60) : "";
}

// ---- The badge

PowerUpTimerPrefabScipt* PowerUpTimerPrefabScipt::ShowPopUp(Object& parent, TimedEffect effect,
                                                            float seconds, Vec2 from, Vec2 to) {
  Object* object = Scenes().Make("Prefabs/UI/level_items/PowerUpTimerPrefab", &parent);
  auto* badge = object->Get<PowerUpTimerPrefabScipt>();
  badge->_effect = effect;
  badge->_countdown.left = seconds;
  badge->_cameFrom = from;
  badge->_counterText->SetText(badge->_countdown.Text());
  badge->Find<Image>("Image")->SetSprite(
      Resources().GetSprite(kIcons[static_cast<std::size_t>(effect)]));
  badge->Find("x2")->SetActive(IsDoubling(effect));
  object->SetPosition(from);
  MoveTo(object, to, SHOW_HIDE_SPEED).Curve(Ease::OutBack);
  return badge;
}

void PowerUpTimerPrefabScipt::Created() {
  _counterText = Find<Label>("CounterText");
  _events.On(EventManager::OnQuickRestartLevelPressed, [this] { Leave(); });
}

void PowerUpTimerPrefabScipt::Step(float seconds) {
  if (_completed || !LevelBoard() || LevelBoard()->IsHeld()) return;
  if (_countdown.Advance(seconds)) _counterText->SetText(_countdown.Text());
  if (_countdown.left > 0) return;
  Leave();
  EndEffect();
}

// The board ends its own power-ups.
void PowerUpTimerPrefabScipt::EndEffect() const {
  DoubleResouceTimer* bonus = TimedBonuses();
  if (!bonus) return;
  if (IsDoubling(_effect)) {
    bonus->timeLeft = 0;
    bonus->isPowerUpRefillTimer = false;
  } else if (_effect == TimedEffect::StoppedClock) {
    bonus->timeLeft = 0;
    bonus->timeFreezed = false;
    EventManager::OnDoubleResourceEvent.Call({{"endforzeneffect", true}});
  } else if (_effect == TimedEffect::Freezer) {
    bonus->timeAndMovesFreezeTimeLeft = 0;
    bonus->timeAndMovesFreezed = false;
    const EventData end{{"endTimedAndMovesFreeze", true}};
    EventManager::OnFreezePowerupCountUpdateNeeded.Call(end);
    EventManager::OnFreezerTimerUpdateNeeded.Call(end);
  }
}

void PowerUpTimerPrefabScipt::Leave() {
  constexpr float kSlideTime = 0.3f;
  _completed = true;
  MoveXTo(&GetObject(), _cameFrom.x, kSlideTime);
  FadeGroupTo(&GetObject(), 0, SHOW_HIDE_SPEED);
  Scenes().Destroy(&GetObject(), kSlideTime);
}
