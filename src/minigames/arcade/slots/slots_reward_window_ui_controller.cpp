#include "minigames/arcade/slots/slots_reward_window_ui_controller.h"

#include <utility>

#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/ui/label.h"
#include "shop/rewards/reward_list.h"
#include "ui/pieces/pulse.h"

Ref<Object> SlotsRewardWindowUIController::Open(const SlotPrize& prize,
                                                std::function<void()> onClaimed) {
  auto* window = Make("SlotsRewardWindow")->Get<SlotsRewardWindowUIController>();
  window->_prize = prize;
  window->_onClaimed = std::move(onClaimed);
  window->UpdateInfo();
  return &window->GetObject();
}

void SlotsRewardWindowUIController::Created() {
  MinigamePopup::Created();
  On("ButtonClaimOnClick", [this] { ButtonClaimOnClick(); });
  OnBack([this] { ButtonClaimOnClick(); });
}

void SlotsRewardWindowUIController::UpdateInfo() {
  Part<RewardList>("Rewards")->Show(_prize.rewards, RewardList::Words::AmountAndName);
  Part("Tokens")->SetActive(_prize.tokens > 0);
  Part<Label>("Tokens")->SetText(
      fmt::format("{} {}", _prize.tokens,
                  Localer::GetText(_prize.tokens > 1 ? "SlotToken_plural" : "SlotToken")));
  StartPulse(Part("ButtonClaim").Get(), 1.15f);
}

void SlotsRewardWindowUIController::ButtonClaimOnClick() {
  if (!_onClaimed) return;
  if (Player().CurrentLevelNumber == 3) Player().AddAnalyticsEvent("zz_002_110_claim_gems");
  Grant(_prize.rewards);
  Player().SlotTokens += _prize.tokens;
  std::exchange(_onClaimed, nullptr)();
  Settings().Save();
  Part<RewardList>("Rewards")->FlyToDocks(0);
  Hide();
}
