#include "minigames/arcade/vezuveder_reward_script.h"

#include <utility>

#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "services/vostrel_ads_manager.h"
#include "shop/rewards/reward_list.h"

void VezuvederRewardScript::Open(const Rewards& rewards, std::function<void()> onHided) {
  auto* popup = Make("VezuvederRewardPopup")->Get<VezuvederRewardScript>();
  popup->_onHidedCallback = std::move(onHided);
  popup->Part<RewardList>("Rewards")->Show(rewards);
  if (rewards.size() <= 4) popup->Part("Rewards")->SetScale(1.3f);  // there is room
}

void VezuvederRewardScript::Created() {
  MinigamePopup::Created();
  OnBack([this] { Collect(); }, {"ButtonGetReward"});
}

void VezuvederRewardScript::Collect() {
  Part<RewardList>("Rewards")->FlyToDocks(0);
  Hide();
}

void VezuvederRewardScript::OnHided() {
  MinigamePopup::OnHided();
  if (Player().ShowAds) {
    VostrelAdsManager::Instance()->ShowInterstitial(TellCounters);
  } else {
    TellCounters();
  }
  EventManager::OnVezuvederRewardPopupHided.Call();
  if (_onHidedCallback) _onHidedCallback();
}
