/*
 * Shows the prize of a spin and lets the player dismiss it. Open makes the window and fills it in
 * before returning it. The claim button and the back action share one handler, which sends the
 * listed rewards flying to the docks and hides the window without crediting anything.
 */
#include "minigames/arcade/slots/slots_reward_window_ui_controller.h"

#include "app/localization/count_of.h"
#include "data/player_settings.h"
#include "engine/ui/label.h"
#include "shop/rewards/reward_list.h"
#include "ui/pieces/pulse.h"

Ref<Object> SlotsRewardWindowUIController::Open(const SlotPrize& prize) {
  auto* window = Make("SlotsRewardWindow")->Get<SlotsRewardWindowUIController>();
  window->UpdateInfo(prize);
  return &window->GetObject();
}

void SlotsRewardWindowUIController::Created() {
  MinigamePopup::Created();
  OnBack([this] { ButtonClaimOnClick(); }, {"ButtonClaim"});
}

void SlotsRewardWindowUIController::UpdateInfo(const SlotPrize& prize) {
  Part<RewardList>("Rewards")->Show(prize.rewards, RewardList::Words::AmountAndName);
  // Tokens are a plain count outside the reward list, so they have a part of their own, hidden at
  // 0.
  Part("Tokens")->SetActive(prize.tokens > 0);
  Part<Label>("Tokens")->SetText(CountOf(prize.tokens, "SlotToken"));
  StartPulse(Part("ButtonClaim").Get());
}

void SlotsRewardWindowUIController::ButtonClaimOnClick() {
  if (IsSliding()) return;
  if (Player().CurrentLevelNumber == 3) Player().AddAnalyticsEvent("zz_002_110_claim_gems");
  TellCounters();
  Part<RewardList>("Rewards")->FlyToDocks(0);
  Hide();
}
