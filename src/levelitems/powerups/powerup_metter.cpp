#include "levelitems/powerups/powerup_metter.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/ui_consts.h"
#include "board/view/match_anim_fabrik.h"
#include "data/player_settings.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"
#include "features/item_kinds.h"
#include "levelitems/hud_effects.h"
#include "levelitems/level_tips.h"
#include "levelitems/match_helper_tools.h"
#include "levelitems/powerups/power_up_charges.h"
#include "story/attention.h"

namespace {

constexpr float kSlideTime = 0.5f, kArrowFadeTime = 0.25f;
constexpr float kBelowScreen = -200;
constexpr char kTip[] = "9";

}  // namespace

void PowerupMetter::Created() {
  _meter = Find("Meter");
  _button = Find("Button");
  _arrow = Find("arrow_tutor_B");
  _liquid = Find<Image>("Liquid");
  Find<Image>("BottleIcon")->SetSprite(MatchAnimFabrik::GetChipSprite(kPowerUpChip));
  On("ButtonOnClick", [this] { OnFreePowerUpButtonClicked(); });
}

void PowerupMetter::Started() {
  if (!IsAnyPowerupUnlocked(Player())) return SetActive(false);
  _events.On(EventManager::OnResourceCollectedEvent, [this](const EventData& data) {
    const bool isBlue = data.Get<ResourceType>("type") == ResourceType::Powerup;
    if (isBlue && data.Has("count")) Pour(data.Get<int>("count"));
  });
  _events.On(EventManager::OnShowAddResourceEffect, [this](const EventData& data) {
    if (!_isFull) FlyChipEffect(data, kPowerUpChip, GetObject());
  });
  _events.On(EventManager::OnOpenFormNeededEvent, [this](const EventData& data) {
    if (data.Get<UIConsts::FORM_ID>("form") != UIConsts::FORM_ID::FINISHLEVEL_WINDOW) return;
    _button->Send("Disable");
  });
  _events.On(EventManager::OnAddPowerUpFromMeterEvent,
             [this](const EventData& data) { AddPowerup(data.Get<PowerUpType>("type")); });
  Pour(0);
}

// ---- Filling

// The player's record keeps the amount.
void PowerupMetter::Pour(int drops) {
  constexpr float CHANGE_SPEED = 0.05f, MAX_TIME = 1;
  float& to = Player().BluePotionsMeter;
  to = std::clamp(to + static_cast<float>(drops), 0.0f, static_cast<float>(MAX_FILLER_VALUE));
  const auto from = static_cast<float>(_currentCount);
  _fill.Cancel();
  _fill =
      ChangeValue(&GetObject(), from, to, std::min(std::abs(to - from) * CHANGE_SPEED, MAX_TIME),
                  [this](float points) { UpdateMask(static_cast<int>(points)); });
}

void PowerupMetter::UpdateMask(int points) {
  _currentCount = points;
  _liquid->SetFillShare(static_cast<float>(_currentCount) / MAX_FILLER_VALUE);
  if (_isFull || _currentCount < MAX_FILLER_VALUE) return;
  MusicManager::PlaySound("rewarding chime 31");
  ShowButton(true);
  Run(TeachOnce());
}

// Either the bottle or the button is above the screen's lower edge.
void PowerupMetter::ShowButton(bool shown) {
  _isFull = shown;
  for (Object* part : {_meter.Get(), _button.Get()}) {
    const bool comes = (part == _button.Get()) == shown;
    CancelTweens(part);
    part->SetActive(true);
    MoveAnchoredYTo(part, comes ? 0 : kBelowScreen, kSlideTime)
        .Curve(comes ? Ease::OutBack : Ease::InSine)
        .Then([part, comes] { part->SetActive(comes); });
  }
}

// ---- The free power-up

// The button stays if there is nothing to charge.
void PowerupMetter::OnFreePowerUpButtonClicked() {
  if (!_isFull) return;
  EventData click;
  if (_arrow->IsActive()) click.Set("tutor9", true);
  HideArrow();
  EventManager::OnFreePowerUpClickedEvent.Call(click);
  std::vector<PowerUpType> unfilled = MatchHelperTools::GetUnfilledPowerups();
  if (unfilled.empty()) return;
  GameRandom().Shuffle(unfilled);
  EventManager::OnAddPowerUpFromMeterEvent.Call({{"type", unfilled.front()}});
}

void PowerupMetter::AddPowerup(PowerUpType type) {
  MusicManager::PlaySound("rewarding chime 28");
  GiveCharge(type);
  Player().BluePotionsMeter = 0;
  _currentCount = MAX_FILLER_VALUE - 1;
  ShowButton(false);
  Pour(0);
}

// Only this button closes the tip's window, so it must be drawn above it.
void PowerupMetter::LateStep(float) {
  const bool isTaught =
      _arrow->IsActive() && GameManager::Flow().IsWindowOpened(UIConsts::FORM_ID::TUTOR);
  Get<Canvas>()->SetOwnSorting(isTaught);
}

// If the bottle was full before the level, waits for the banner and the offer just after it.
Routine PowerupMetter::TeachOnce() {
  if (WasTipSeen(kTip)) co_return;
  const auto isCalm = [] { return WhatIsOnScreen() < Attention::Lesson; };
  if (!isCalm()) {
    co_await Until(isCalm);
    co_await Seconds(0.5f);
    co_await Until(isCalm);
  }
  if (_isFull) ShowArrow();
}

void PowerupMetter::ShowArrow() {
  if (!Player().Tutorials) return Player().SetTutorialShowed(kTip);
  GameManager::Instance()->ShowTutorial(kTip, false);
  _arrow->SetActive(true);
  FadeGroupTo(_arrow.Get(), 1, kArrowFadeTime);
  MoveAnchoredYTo(_arrow.Get(), 170, 0.45f).Curve(Ease::InOutSine).PingPong(-1);
}

void PowerupMetter::HideArrow() {
  if (!_arrow->IsActive()) return;
  GameManager::Instance()->HideTutorial("");
  CancelTweens(_arrow.Get());
  FadeGroupTo(_arrow.Get(), 0, kArrowFadeTime).Then([this] { _arrow->SetActive(false); });
}
