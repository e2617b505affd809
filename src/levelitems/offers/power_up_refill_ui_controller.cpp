#include "levelitems/offers/power_up_refill_ui_controller.h"

#include <algorithm>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "levelitems/hud_effects.h"
#include "levelitems/lessons/level_lessons.h"
#include "levelitems/level_tips.h"
#include "levelitems/match_helper_tools.h"
#include "levelitems/powerups/power_up_charges.h"
#include "services/vostrel_ads_manager.h"
#include "services/vostrel_analytics_wrapper.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/price.h"
#include "ui/ui_button.h"

namespace {

using Tips = TutorialConsts;

// Leaves out what is charged anyway: newly unlocked power-ups, and the bomb before its lesson.
std::vector<PowerUpType> PowerUpsToOffer() {
  std::vector<PowerUpType> unfilled = MatchHelperTools::GetUnfilledPowerups();
  const bool isBombTaught = IsOnLevel(5) && Player().Tutorials && !WasTipSeen(Tips::TUTORIAL_42);
  std::erase_if(unfilled, [isBombTaught](PowerUpType type) {
    return Player().PowerUpsState.Get(type) == 0 || (isBombTaught && type == PowerUpType::Bomb);
  });
  return unfilled;
}

void GiveReward(const LevelBonus& bonus, const std::string& paidWith) {
  bonus.Grant();
  VostrelAnalyticsWrapper::RewardedAdComplete(paidWith + "_prelevel_" + bonus.StatisticName());
  if (bonus.kind != LevelBonus::Kind::RuneMap) return;
  // The map opens once the offer has closed.
  const auto show = [] { OpenWindow(UIConsts::FORM_ID::EYEBALL_MAP_WINDOW); };
  GameClock().After(UIConsts::HIDE_TWEEN_TIME, show, UICanvas());
}

}  // namespace

void PowerUpRefillUIController::Created() {
  BaseUIController::Created();
  On("SpendGemsOnClick", [this] { SpendGems(); });
  On("ButtonWatchAdOnClick", [this] { WatchAd(); });
  On("NoThanksOnClick", [this] { Hide(); });
  On("RaycastBlockerOnClick", [this] { Hide(); });
  OnBack([this] { Hide(); });
}

bool PowerUpRefillUIController::OpenForm(const EventData& request) {
  if (!request.Has("shop")) {
    _bonus = LevelBonus::Draw(Player(), PowerUpsToOffer(), GameRandom());
  }
  _tryindex = 0;
  ReInit();
  return BaseUIController::OpenForm(request);
}

void PowerUpRefillUIController::ReInit() {
  Part<Label>("Caption")->SetText(_bonus.Caption());
  Part<Image>("WindowFon/Icon")->SetSprite(LargeSprite(_bonus.Picture()));
  Part("x2")->SetActive(_bonus.IsDoubling());
  ShowPrice(*Part<Label>("SpendGems"), GEMS_COST, Player().Gem);
  const Ref<UIButton> watchAd = Part<UIButton>("ButtonWatchAd");
  VostrelAdsManager::Instance()->IsRewardedReady() ? watchAd->Enable() : watchAd->Disable();
}

void PowerUpRefillUIController::Hide() {
  if (IsSliding()) return;
  BaseUIController::Hide();
  StartLevelLessons();
}

void PowerUpRefillUIController::SpendGems() {
  if (Player().Gem < GEMS_COST) {
    BaseUIController::Hide();  // the lessons wait: the shop brings this window back
    return OpenWindow(FORM_ID::SHOP, {{"fromScreen", "poweruprefill"}});
  }
  MusicManager::PlaySound("buy_item_from_shop");
  Player().RemoveGems(GEMS_COST);
  GiveReward(_bonus, "gems");
  Hide();
}

void PowerUpRefillUIController::WatchAd() {
  const auto watched = [window = Ref(this), bonus = _bonus](bool granted) {
    if (!granted) return;
    GiveReward(bonus, "rewarded_ad");
    if (window) window->Hide();
  };
  VostrelAdsManager::Instance()->ShowRewardedAd(watched, AdOrigin::PreLevelBonus, _tryindex++);
}
