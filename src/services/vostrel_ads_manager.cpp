#include "services/vostrel_ads_manager.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "services/ads/ad_loader.h"
#include "services/ads/gdpr_canvas_control.h"
#include "services/vostrel_analytics_wrapper.h"

using Analytics = VostrelAnalyticsWrapper;

namespace {

constexpr float kLongestWaitForFlags = 5;

void Silence(bool isSilent, AdKind kind) {
  MusicManager::SetMusicVolume(isSilent ? 0 : Player().MusicVolume, 0);
  MusicManager::SetSoundVolume(isSilent ? 0 : Player().SoundVolume);
  EventData data{{"state", isSilent}};
  if (kind == AdKind::Rewarded) data.Set("AD", true);
  EventManager::OnSetPauseAmbientSoundsEvent.Call(data);
}

std::string OriginEvent(int origin) {
  const int earlier = Player().ResurrectionsWithAds, gifts = Catalogue().MidLevelAdRewardsCount;
  switch (origin) {
    case AdOrigin::OutOfMoves:
      return "rewarded_ad_time_extension_0" + (earlier < 8 ? std::to_string(earlier + 1) : "8plus");
    case AdOrigin::FreeGems:
      return "rewarded_ad_free_gems";
    case AdOrigin::RuneMap:
      return "rewarded_ad_rune_map";
    case AdOrigin::Minigame:
      return "rewarded_ad_mini_game";
    case AdOrigin::DailyRewards:
      return "rewarded_daily_rewards";
    case AdOrigin::DoubleReward:
      return "rewarded_ad_two_x_dailyreward";
    case AdOrigin::DoubleDailyQuest:
      return "rewarded_ad_2xdailyquest";
    case AdOrigin::MidLevelGift:
      return "rewarded_ad_midlevel_gift0" + (gifts < 9 ? std::to_string(gifts) : "8plus");
    default:
      return "";
  }
}

void ReportFirstExtension(UserData& player) {
  const std::string name = "xx_1st_outofmoves_lvl";
  if (player.ResurrectionsWithAds > 0 || player.CurrentLevelNumber > 20) return;
  if (Contains(player.AnalyticEvents, name)) return;
  player.AnalyticEvents.push_back(name);
  Analytics::SimpleProgression(fmt::format("{}_{:02}", name, player.CurrentLevelNumber));
}

void EndRewardedAd(AdEnd end, int origin, const std::function<void(bool)>& callback) {
  const std::string event = OriginEvent(origin);  // before the callback counts this advert
  if (end == AdEnd::Rewarded && origin == AdOrigin::OutOfMoves) ReportFirstExtension(Player());
  if (end == AdEnd::NotDisplayed) Analytics::RewardedAdUnavailable();
  Silence(false, AdKind::Rewarded);
  if (callback) callback(end == AdEnd::Rewarded);
  if (end == AdEnd::Closed) Analytics::RewardedAdDeclined();
  if (end == AdEnd::Rewarded && !event.empty()) Analytics::RewardedAdComplete(event);
}

Routine AskForConsent() {
  const double deadline = GameClock().UnscaledTime() + kLongestWaitForFlags;
  while (!Analytics::FirebaseGotSettings && GameClock().UnscaledTime() < deadline) {
    co_await NextFrame();
  }
  LogInfo("GDPR required!");
  GDPRCanvasControl* panel = Scenes().FindComponent<GDPRCanvasControl>();
  if (!panel) co_return LogWarning("gdrpObject not found!");
  panel->Show([](bool accepted) {
    Online().ads->SetConsent(accepted);
    if (!accepted) return LogInfo("GDPR is not accepted!");
    VostrelAdsManager::Instance()->GDPRAccepted = true;
    Prefs().SetInt("GDPRAccepted", 1);
  });
}

}  // namespace

VostrelAdsManager::VostrelAdsManager()
    : _interstitial(std::make_unique<AdLoader>(AdKind::Interstitial)),
      _rewarded(std::make_unique<AdLoader>(AdKind::Rewarded)) {}
VostrelAdsManager::~VostrelAdsManager() = default;

VostrelAdsManager* VostrelAdsManager::Instance() {
  static VostrelAdsManager manager;
  return &manager;
}

void VostrelAdsManager::Init(std::function<void()> started) {
  GDPRAccepted = _isShowing = false;
  // Doesn't report consent to the network: nobody was asked.
  Online().ads->Start([this, started] {
    _interstitial->Load();
    _rewarded->Load();
    GDPRAccepted = true;
    started();
  });
}

void VostrelAdsManager::CheckGDPR() {
  if (Prefs().GetInt("GDPRAccepted") == 1) {
    GDPRAccepted = true;
  } else {
    GameClock().Run(AskForConsent());
  }
}

bool VostrelAdsManager::IsInterstitialReady() const {
  return !_isShowing && _interstitial->IsReady();
}

void VostrelAdsManager::ShowInterstitial(const std::function<void()>& callback) {
  const bool isReady = IsInterstitialReady();
  if (isReady) {
    _isShowing = true;
    Silence(true, AdKind::Interstitial);
    _interstitial->Show([this](AdEnd) {
      _isShowing = false;
      Silence(false, AdKind::Interstitial);
    });
  }
  if (callback) callback();
  if (isReady) Analytics::InterstitialShown();
}

bool VostrelAdsManager::IsRewardedReady() const {
  return _rewarded->IsReady();
}

void VostrelAdsManager::ShowRewardedAd(std::function<void(bool)> callback, int origin,
                                       int tryIndex) {
  if (_isShowing) return callback(false);
  _tryIndex = tryIndex;
  Silence(true, AdKind::Rewarded);
  if (!IsRewardedReady()) return EndRewardedAd(AdEnd::NotDisplayed, origin, callback);
  _isShowing = true;
  _rewarded->Show([this, origin, callback](AdEnd end) {
    _isShowing = false;
    EndRewardedAd(end, origin, callback);
  });
}

void VostrelAdsManager::OnFailedToShowCallback(const Reasons& why) const {
  LogInfo("OnFailedToShowCallback: {} {} {}", why[0], why[1], why[2]);
  if (_tryIndex == 0) Analytics::RewardedAdFailed("rewarded_ad_030_failedtoshow", why);
}

void VostrelAdsManager::OnUnavailableCallback(const Reasons& why) const {
  LogInfo("OnUnavailableCallback: {} {} {}", why[0], why[1], why[2]);
  if (_tryIndex == 0) Analytics::RewardedAdFailed("rewarded_ad_030_unavailable2", why);
}
