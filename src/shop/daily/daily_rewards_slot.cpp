/*
 * Draws one day's tile and passes its button press on to OnClaim, which the owner must have set by
 * then. FillSlot puts the tile into its final look at once, while ShowCollect animates an open
 * tile into the collected look without reading the day again.
 */
#include "shop/daily/daily_rewards_slot.h"

#include "app/localization/localer.h"
#include "data/save_records.h"
#include "engine/scene/object.h"
#include "engine/ui/controls.h"
#include "shop/rewards/reward_list.h"
#include "ui/pieces/pulse.h"

namespace {

constexpr float kCollectedAlpha = 0.5f;

}  // namespace

void DailyRewardsSlot::Created() {
  On("ButtonSlotOnClick", [this] { OnClaim(); });
}

void DailyRewardsSlot::FillSlot(const DailyReward& day) {
  const bool isOpen = day.Collected == DailyReward::Claimable;
  const bool isCollected = day.Collected == DailyReward::Claimed;
  Find<Label>("Day")->SetText(Localer::GetText("UI.DR_Day", day.DayNum));
  Find<RewardList>("Rewards")->Show(RewardsOf(day));
  Find<CanvasGroup>("Rewards")->SetAlpha(isCollected ? kCollectedAlpha : 1);
  Find<CanvasGroup>("Open")->SetAlpha(isOpen ? 1 : 0);
  Find("IconCheck")->SetActive(isCollected);
  Find("ButtonSlot")->SetActive(isOpen);
  if (isOpen) StartPulse(Find("Claim").Get(), 1.15f);
}

void DailyRewardsSlot::ShowCollect() {
  // The button goes before the fades start, so the day can't be pressed again while they run.
  Find("ButtonSlot")->SetActive(false);
  FadeGroupTo(Find("Open").Get(), 0, 0.5f);
  Find<RewardList>("Rewards")->ShowCollected();
  FadeGroupTo(Find("Rewards").Get(), kCollectedAlpha, 0.3f);
  const Ref<Object> check = Find("IconCheck");
  check->SetActive(true);
  // The check mark starts at double size and drops to its normal one.
  check->SetScale(2);
  ScaleTo(check.Get(), {1, 1}, 0.4f).Curve(Ease::OutBounce);
}
