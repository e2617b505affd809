#include "hud/docks/gems_dock.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/match_prefabs_cache.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "hud/docks/gain_note.h"
#include "levelitems/hud_effects.h"
#include "shop/daily/daily_reward7_window_ui_controller.h"
#include "story/tips/tips.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/counting_label.h"
#include "ui/pieces/fly_picture.h"

void GemsDock::Created() {
  _count = Find<CountingLabel>("CountText");
  _count->Set(Player().Gem);
  On("AddButtonOnClick", [this] { AddButtonOnClick(); });
  On("DailyGemRewardButtonOnClick", [this] { DailyGemRewardButtonOnClick(); });
  _events.On(EventManager::OnGemsCountChangedEvent, [this] { OnGemsCountChanged(); });
  _events.On(EventManager::OnGemsCollectedEvent, [this](const EventData& data) {
    FlyPicture(MatchPrefabsCache::GetItemSprite("Gem"), {100, 100},
               ObjectToScreen(PlaceIn(data), *UICanvas()), Find("GemIcon").Get());
  });
  slotMachineButton = GetObject().Child("SlotMachineButton");
  if (HasOffers()) CreateOffers();
}

void GemsDock::Started() {
  _count->Set(Player().Gem);
  HasOffers() ? StartOffers() : ReInit();
}

void GemsDock::FocusChanged(bool focused) {
  if (focused) ReInit();
}

void GemsDock::OnGemsCountChanged() {
  const int gain = Player().Gem - _count->Target();
  if (gain > 0) ShowGain(GetObject(), gain);
  _count->CountTo(Player().Gem);
}

void GemsDock::AddButtonOnClick() {
  UserData& player = Player();
  if (player.CurrentLevelNumber == 2 && !player.IsTutorialShowed(TutorialConsts::TUTORIAL_8))
    return;
  if (IsTipShowing(TutorialConsts::TUTORIAL_47)) {
    CloseTip(TutorialConsts::TUTORIAL_47);
    player.AddAnalyticsEvent("zz_006_060_tap_shop");
  }
  if (player.TimeStop && GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::VAZUR3)
    return;
  OpenWindow(UIConsts::FORM_ID::SHOP);
}

void GemsDock::DailyGemRewardButtonOnClick() {
  if (GameManager::Flow().IsClickAllowed("DailyRewardsButton")) OpenDailyRewards();
}
