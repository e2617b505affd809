/*
 * Runs two pop-ups that are filled before they are shown and whose object is returned to the
 * opener. The doubling one awards the reward itself once the advert was watched; the claiming one
 * leaves the granting to the opener's callback and then plays the effects.
 */
#include "shop/daily/reward_popups.h"

#include <utility>

#include "app/audio/music_manager.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "services/vostrel_ads_manager.h"
#include "shop/rewards/reward_list.h"
#include "ui/pieces/pulse.h"
#include "ui/ui_button.h"

Object* DailyRewardDoublePopupScript::ShowPopup(const Rewards& rewards, bool forDailyQuest) {
  // Tested before the window is made, so without an advert nothing appears and the opener gets
  // null at once.
  if (!TheDevice().isOnline() || !VostrelAdsManager::Instance()->IsRewardedReady()) return nullptr;
  auto* popUp = MakeWindow<DailyRewardDoublePopupScript>("Prefabs/UI/daily/DoubleRewardPopup");
  if (!popUp) return nullptr;
  popUp->_rewards = rewards;
  popUp->_forDailyQuest = forDailyQuest;
  popUp->Part<RewardList>("Rewards")->Show(rewards);
  popUp->Show();
  return &popUp->GetObject();
}

void DailyRewardDoublePopupScript::Created() {
  ShopWindow::Created();
  OnClose([this] { Hide(); });
  OnButton("ButtonWatchAd", [this] { ButtonWatchAdOnClick(); });
}

void DailyRewardDoublePopupScript::ButtonWatchAdOnClick() {
  // The callback keeps its own copy of the rewards, because the pop-up may be gone when the advert
  // ends. A watched advert is paid even then.
  const auto outcome = [popUp = Ref(this), rewards = _rewards](bool isWatched) {
    if (!isWatched) return;
    Award(rewards);
    if (!popUp) return;
    (popUp->_forDailyQuest ? Player().DailyQuestDoubleReward : Player().DoubleDailyReward) = true;
    popUp->Hide();
  };
  VostrelAdsManager::Instance()->ShowRewardedAd(outcome, AdOrigin::DoubleReward, _tryIndex++);
}

Object* ClaimRewardPopup::ShowPopup(const Rewards& shown, std::function<void()> claim) {
  auto* popUp = MakeWindow<ClaimRewardPopup>("Prefabs/UI/daily/ClaimRewardPopup");
  if (!popUp) return nullptr;
  popUp->_claim = std::move(claim);
  popUp->Part<RewardList>("Rewards")->Show(shown);
  popUp->Show();
  return &popUp->GetObject();
}

void ClaimRewardPopup::Created() {
  ShopWindow::Created();
  StartPulse(&OnButton("ButtonClaimReward", [this] { Claim(); })->GetObject(), 1.15f);
}

void ClaimRewardPopup::Claim() {
  if (!_claim) return;
  // The callback is emptied before it runs, so a second press during the two seconds before hiding
  // finds nothing to claim.
  std::exchange(_claim, nullptr)();
  // Told after the callback, so that the counters include what it granted.
  TellCounters();
  MusicManager::PlaySingleSound("rewarding_chime_50");
  const Ref<UIButton> button = Part<UIButton>("ButtonClaimReward");
  StopPulse(&button->GetObject());
  button->Disable();
  Part<RewardList>("Rewards")->FlyToDocks(0.7f);
  After(2, [this] { Hide(); });
}
