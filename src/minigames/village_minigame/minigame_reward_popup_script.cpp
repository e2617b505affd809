#include "minigames/village_minigame/minigame_reward_popup_script.h"

#include "app/events/event_manager.h"
#include "app/localization/count_of.h"
#include "data/player_settings.h"
#include "engine/ui/label.h"

void MinigameRewardPopupScript::Created() {
  MinigamePopup::Created();
  _delayBeforeShow = 0;
  Part<Label>("RewardCount")->SetText(CountOf(Player().MinigameCurrentRewardCount, "Gem"));
  OnBack([this] { Claim(); }, {"ClaimButton"});
}

void MinigameRewardPopupScript::Claim() {
  EventManager::OnGemsCountChangedEvent.Call();
  Hide();
}
