#include "minigames/arcade/slots/slot_machine_controller.h"

#include <algorithm>
#include <utility>

#include "app/audio/music_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/drawing/particles.h"
#include "engine/machine/audio.h"
#include "engine/machine/platform.h"
#include "engine/time/tween.h"
#include "engine/ui/label.h"
#include "minigames/arcade/slots/slot_controller.h"
#include "minigames/arcade/slots/slots_reward_window_ui_controller.h"
#include "minigames/arcade/slots_rewarded_ad_ui_controller.h"
#include "services/vostrel_analytics_wrapper.h"
#include "story/tips/tips.h"
#include "ui/ui_button.h"

namespace {

void FinishLeverLesson() {
  constexpr std::string_view kLeverTip = TutorialConsts::TUTORIAL_58;
  UserData& player = Player();
  if (!player.IsTutorialShowed(kLeverTip)) {
    MarkTipSeenForGood(kLeverTip);
    CloseTip(kLeverTip);
  }
  if (std::ranges::count(player.AnalyticEvents, "zz_002_090_tap_slots") > 0) {
    player.AddAnalyticsEvent("zz_002_100_pull_lever");
  }
}

std::string NextSpinText(std::int64_t ticks) {
  if (ticks <= 0) return Localer::GetText(Player().RewardedAdSpin ? "SM_ExtraSpin" : "SM_TakeSpin");
  const std::int64_t seconds = ticks / kTicksPerSecond;
  if (seconds == 0) return {};
  return Localer::GetText("SM_NextSpin", seconds / 3600, fmt::format("{:02}", seconds / 60 % 60),
                          fmt::format("{:02}", seconds % 60));
}

}  // namespace

void SlotMachineController::Created() {
  for (SlotController* reel : GetObject().GetAllInChildren<SlotController>()) {
    _slots.emplace_back(reel);
  }
  _knobeUp = Find<UIButton>("knobeUp");
  _knobeDown = Find("knobeDown");
  _noMatch = Find("noMatch");
  for (const char* part : {"knobeUpOnClick", "LeverCaptionOnClick"}) {
    On(part, [this] { SpinKnobDown(); });
  }
}

// ---- A spin

bool SlotMachineController::CanSpin() const {
  return !_isPlay && NextSpinPayment(Player()) != SpinPayment::None;
}

void SlotMachineController::SpinKnobDown() {
  FinishLeverLesson();
  if (CanSpin()) Run(Spin(BeginSpin(GameRandom())));
}

Routine SlotMachineController::Spin(SlotSpin spin) {
  constexpr float kCoinTime = 0.5f;
  _isPlay = true;
  _tokensToCome = spin.prize.tokens;
  if (std::exchange(Player().RewardedAdSpin, false)) {
    VostrelAnalyticsWrapper::SimpleProgression("rewarded_ad_spin_slots02");
  }
  Run(PullLever());
  MusicManager::PlaySound("slow_machine_coin_drop");
  Object* token = Find("token").Get();
  token->SetPosition({});
  MoveXTo(token, -150, kCoinTime).Curve(Ease::InQuad);
  co_await Seconds(kCoinTime);
  StartReels(spin.line);
  co_await Until([this] { return !IsRotate(); });
  Get<AudioSource>()->Stop();
  co_await ShowResult(spin.line);
  co_await HandOver(spin);
  _isPlay = false;
}

Routine SlotMachineController::PullLever() {
  MusicManager::PlaySound("slot_machine_level_pull");
  _knobeUp->SetActive(false);
  _knobeDown->SetActive(true);
  co_await Seconds(0.9f);
  _knobeDown->SetActive(false);
  _knobeUp->SetActive(true);
}

void SlotMachineController::StartReels(const SlotLine& line) {
  Get<AudioSource>()->SetVolume(Player().SoundVolume);
  Get<AudioSource>()->Play();
  for (std::size_t i = 0; i < line.size(); ++i) _slots[i]->StartTween(line[i]);
  VostrelAnalyticsWrapper::SimpleProgression("spin_slots");
}

bool SlotMachineController::IsRotate() const {
  return std::ranges::any_of(_slots, [](const auto& slot) { return slot->Reel().IsSpinning(); });
}

// Three blinks, and a chime with each.
Routine SlotMachineController::ShowResult(SlotLine line) {
  const std::optional<SlotIcon> match = MatchedIcon(line);
  _noMatch->SetActive(!match);
  if (match) Find<ParticleSystem>("Confetti")->Play();
  for (int beat = 0; beat < 6; ++beat) {
    const bool isOn = beat % 2 == 0;
    if (isOn) MusicManager::PlaySound("rewarding chime 33");
    for (const auto& slot : _slots) slot->ShowGlow(isOn && slot->Reel().Winner() == match);
    SetShownColor(*_noMatch->Child("Container/txtLine2"), {1, 1, 1, isOn ? 1 : 0.4f});
    co_await Seconds(0.4f);
  }
  _noMatch->SetActive(false);
}

Routine SlotMachineController::HandOver(SlotSpin spin) {
  UpdateCountdownText();  // or the display would offer the used spin again
  co_await Gone(SlotsRewardWindowUIController::Open(spin.prize));
  _tokensToCome = 0;
  if (spin.payment != SpinPayment::Free || std::exchange(_hasOffered, true)) co_return;
  UpdateCountdownText();
  const Ref<Object> offer =
      SlotsRewardedAdUIController::Open(SlotsRewardedAdUIController::CallingWindow::SlotMachine);
  co_await Gone(offer);
}

// ---- Lever, lamps and counters

Routine SlotMachineController::KeepPanelShown() {
  constexpr int kLooksInABlink = 5;
  const Ref<Label> tokenCount = Find<Label>("TokenCount");
  const Ref<Object> purse = Find("Purse");
  for (int look = 0;; ++look) {
    const int tokens = Player().SlotTokens - _tokensToCome;
    tokenCount->SetText(tokens > 0 ? std::to_string(tokens) : "");
    purse->SetActive(tokens > 0);
    ShowLever(look / kLooksInABlink % 2 == 1);
    ShowLamps(IsRotate() ? look : look / kLooksInABlink);
    if (!_isPlay) UpdateCountdownText();
    co_await Seconds(0.1f);
  }
}

// The lamps run in a circle while the reels spin; otherwise every other lamp blinks.
void SlotMachineController::ShowLamps(int beat) {
  const Ref<Object> lamps = Find("Lamps");
  const int groups = static_cast<int>(lamps->ChildCount());
  for (int group = 0; group < groups; ++group) {
    const int behind = (beat - group + groups) % groups;
    lamps->Child(static_cast<std::size_t>(group))
        ->SetActive(IsRotate() ? behind < 2 : behind % 2 == 0);
  }
}

void SlotMachineController::ShowLever(bool isBright) {
  CanSpin() ? _knobeUp->Enable() : _knobeUp->Disable();
  _knobeUp->GetObject().Child("knobeUpH")->SetActive(CanSpin() && isBright);
  if (_isCaptionBright == CanSpin()) return;
  _isCaptionBright = !_isCaptionBright;
  Object* caption = Find("LeverCaption").Get();
  CancelTweens(caption);
  FadeTo(caption, _isCaptionBright ? 1 : 0.1f, 0.3f).Delay(_isCaptionBright ? 0 : 2);
}

void SlotMachineController::UpdateCountdownText() {
  Find<Label>("Countdown")->SetText(NextSpinText(TicksToFreeSpin(Player())));
}
