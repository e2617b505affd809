#include "levelflow/launch/offer_window_base.h"

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "data/lives.h"
#include "data/player_settings.h"
#include "levelflow/level_figures.h"
#include "levelflow/results/badge_reward.h"
#include "services/vostrel_ads_manager.h"
#include "ui/components/popup_trigger.h"
#include "ui/ui_button.h"

namespace {

bool CouldShowAd() {
  constexpr int kLevelsBetweenAds = 3;
  return Player().ShowAds && Player().CurrentLevelNumber % kLevelsBetweenAds == 0 &&
         VostrelAdsManager::Instance()->IsInterstitialReady();
}

}  // namespace

void OfferWindowBase::Created() {
  BaseUIController::Created();
  On("PlayWindowPlayButtonOnClick", [this] { PlayWindowPlayButtonOnClick(); });
  // Sending lives to friends is not supported.
  On("ButtonSendAllOnClick", [] {});
  for (const char* part : {"ButtonSendAll", "HeartIcon"}) Part(part)->SetActive(false);
  OnBack([this] { Hide(); }, {"StatisticWindowCloseButton"});
}

bool OfferWindowBase::OpenForm(const EventData& request) {
  TryRescale();
  if (request.Has("justopen")) return true;
  if (request.Has("play")) {
    if (_level < 1) return false;
    if (!request.Has("ad")) TakeLife();
    PlayLevel();
    return false;
  }
  if (!request.Has("level")) return true;
  _level = request.Get<int>("level");
  _isChallenge = request.Get<std::string>("type") == "challenge";
  Part<Label>("LevelText")->SetText(LevelCaption(_level));
  ShowPlayButton();
  ShowLevel(request);
  return true;
}

void OfferWindowBase::ShowPlayButton() {
  const bool isSaved = Player().SavedLevel == _level;
  const bool canPlay = isSaved || Player().Lives > 0;
  const Ref<UIButton> button = Part<UIButton>("PlayWindowPlayButton");
  button->SetLabel(Localer::GetText(isSaved ? "Resume" : "Play"));
  canPlay ? button->Enable() : button->Disable();
  button->Get<CanvasGroup>()->SetAlpha(canPlay ? 1 : 0.5f);
  button->Get<PopupTrigger>()->SetEnabled(!canPlay);
}

const MapPointData* OfferWindowBase::Record() const {
  return Player().MapPointsData.Find(std::to_string(_level));
}

void OfferWindowBase::ShowBadge(bool isEarned) {
  const Ref<BadgeReward> badge = Part<BadgeReward>("BadgeBack");
  badge->ShowBadge(isEarned);
  badge->UpdateBadgePopoup();
}

void OfferWindowBase::PlayWindowPlayButtonOnClick() {
  const int saved = Player().SavedLevel;
  if (saved <= 0 || saved == _level) return TryPlayLevel();
  Hide();
  OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "confirm_abandon"}, {"parameter", _kind}});
}

void OfferWindowBase::TryPlayLevel() {
  if (!CouldShowAd()) return PlayLevel();
  VostrelAdsManager::Instance()->ShowInterstitial([window = Ref(this)] {
    if (window) window->HandleShowResult();
  });
}
