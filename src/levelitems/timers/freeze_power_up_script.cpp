#include "levelitems/timers/freeze_power_up_script.h"

#include "app/events/event_manager.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "engine/files/resources.h"
#include "levelitems/level_tips.h"
#include "levelitems/timers/freeze_animation.h"
#include "levelitems/timers/freeze_powerup_introduce_window.h"
#include "levelitems/timers/power_up_timer_prefab_scipt.h"
#include "ui/ui_button.h"

namespace {

using Tips = TutorialConsts;
using Dialogue = FreezePowerupIntroduceWindow;

constexpr int kIntroduction = 5, kAfterFirstUse = 6, kGift = 7;  // the story's dialogues
constexpr char kEnded[] = "endTimedAndMovesFreeze";

bool IsFrozen() {
  return TimedBonuses() && TimedBonuses()->timeAndMovesFreezed;
}

bool IsLevelHeld() {
  return Player().TimeStop || Player().TimeEnded;
}

void Confirm(const char* type) {
  OpenWindow(UIConsts::FORM_ID::CONFIRM_WINDOW, {{"type", type}, {"parameter", ""}});
}

}  // namespace

void FreezePowerUpScript::Created() {
  if (Player().CurrentLevelNumber < kFirstLevel) SetActive(false);
  On("PowerUpFreezeButtonOnClick", [this] { OnPowerupButtonClick(); });
  On("FreezeBuyButtonOnClick", [this] { OnBuyButtonClick(); });
  _events.On(EventManager::OnFreezePowerupUsingConfirmedEvent, [this] { Use(); });
  _events.On(EventManager::OnFreezePowerupCountUpdateNeeded, [this](const EventData& data) {
    UpdateInfo();
    if (data.Has(kEnded)) OnFirstFreezeEnded();
  });
  _events.On(EventManager::OnFreezerTimerUpdateNeeded, [this](const EventData& data) {
    if (!data.Has(kEnded)) StartCountdown();
  });
  _events.On(EventManager::OnFreezeIntroduceNeeded, [this] { Introduce(); });
}

// Keeps the record up to date, since the level may be saved at any moment.
void FreezePowerUpScript::Step(float) {
  if (IsFrozen() != _looksFrozen) UpdateInfo();
  FollowTip();
  if (IsFrozen() && _powerupTimer && !_powerupTimer->IsCompleted()) {
    TimedBonuses()->timeAndMovesFreezeTimeLeft = _powerupTimer->SecondsLeft();
  }
}

void FreezePowerUpScript::UpdateInfo() {
  const int count = Player().FreezePowerupCount;
  _looksFrozen = IsFrozen();
  Find("Count")->SetActive(count > 0);
  Find<Label>("Count")->SetText(std::to_string(count));
  Find("FreezeBuyButton")->SetActive(count <= 0);
  const Ref<UIButton> button = Find<UIButton>("PowerUpFreezeButton");
  _looksFrozen ? button->Disable() : button->Enable();

  const bool isReady = count > 0 && !_looksFrozen;
  const std::string look = isReady ? "art/items/offers/Enabled" : "art/items/offers/Disabled";
  button->Get<Image>()->SetSprite(Resources().GetSprite(look + "BackgroundSprite"));
  button->Find<Image>("Icon")->SetSprite(Resources().GetSprite(look + "FreezerSprite"));
}

// ---- Freezing

void FreezePowerUpScript::OnPowerupButtonClick() {
  if (Player().FreezePowerupCount <= 0 || IsFrozen() || IsLevelHeld() || !TimedBonuses()) return;
  if (IsTipShowing(Tips::TUTORIAL_90)) {
    Use();
  } else if (!Player().MatchBoardData()->SuperSaleInfiniteMoves) {
    Confirm("freeze_powerup_use");
  }
}

void FreezePowerUpScript::OnBuyButtonClick() {
  if (!IsLevelHeld()) OpenWindow(UIConsts::FORM_ID::BUY_FREEZER_WINDOW);
}

void FreezePowerUpScript::Use() {
  DoubleResouceTimer* freeze = TimedBonuses();
  if (!freeze || IsFrozen() || Player().FreezePowerupCount <= 0) return;
  --Player().FreezePowerupCount;
  freeze->timeAndMovesFreezeTimeLeft =
      static_cast<float>(QRemoteTuningVariables::FreezePowerupTime * 60);
  freeze->timeAndMovesFreezed = true;
  UpdateInfo();
  EventManager::OnFreezerTimerUpdateNeeded.Call();
}

// The badge appears after the snow.
void FreezePowerUpScript::StartCountdown() {
  const bool isCounted =
      (_powerupTimer && !_powerupTimer->IsCompleted()) || _timerToCome.IsRunning();
  if (isCounted || !TimedBonuses() || TimedBonuses()->timeAndMovesFreezeTimeLeft <= 0) return;
  FreezeAnimation* snow = GetObject().Parent()->GetInChildren<FreezeAnimation>();
  snow->PlayAnimation();
  _timerToCome = After(snow->Speed, [this] {
    if (!IsFrozen()) return;
    _powerupTimer = PowerUpTimerPrefabScipt::ShowPopUp(*GetObject().Parent(), TimedEffect::Freezer,
                                                       TimedBonuses()->timeAndMovesFreezeTimeLeft,
                                                       {0, 60}, {0, 130});
  });
}

// ---- The first freezers

// Called at the start of each level until the freezer's tip has been seen.
void FreezePowerUpScript::Introduce() {
  if (!IsActive()) return;
  Player().FreezePowerupCount = std::max(Player().FreezePowerupCount, 1);
  UpdateInfo();
  Dialogue::Tell(kIntroduction, [freezer = Ref(this)] {
    if (freezer) freezer->PointAtButton();
  });
}

// With tips off, `ShowTip` only marks the tip as seen.
void FreezePowerUpScript::PointAtButton() {
  const auto onClose = [freezer = Ref(this)] {
    if (freezer && IsFrozen()) Dialogue::Tell(kAfterFirstUse, {});
  };
  ShowTip(Tips::TUTORIAL_90,
          {.at = &GetObject(), .onClose = onClose, .onlyClickable = {{"PowerUpFreezeButton"}}});
}

// The tip blocks all other buttons, so it must close once there is nothing to freeze with.
void FreezePowerUpScript::FollowTip() {
  if (IsTipShowing(Tips::TUTORIAL_90) && (IsFrozen() || Player().FreezePowerupCount <= 0)) {
    CloseTip(Tips::TUTORIAL_90);
  }
}

// The player owns the gift from the start of the dialogue; the button counts it when it arrives.
void FreezePowerUpScript::OnFirstFreezeEnded() {
  if (WasTipSeen(Tips::TUTORIAL_FREE_FREEZER)) return;
  Player().SetTutorialShowed(Tips::TUTORIAL_FREE_FREEZER);
  ++Player().FreezePowerupCount;
  Dialogue::Tell(kGift, [] { Confirm("freeze_powerup_claim"); });
}
