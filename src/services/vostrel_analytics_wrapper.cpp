#include "services/vostrel_analytics_wrapper.h"

#include <algorithm>
#include <charconv>
#include <set>

#include "app/game_manager.h"
#include "data/analytics_holder.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "services/net/online_services.h"

namespace {

using Params = std::vector<IEventSink::Param>;

constexpr int kMostAdsCounted = 30;
constexpr std::size_t kLongestProductName = 24;

std::set<std::string> EventsBeforeInit;

bool IsCheating() {
  return ThePlayerServices().isCheating();
}

void ToFirebase(const std::string& event, const Params& params = {}) {
  if (!IsCheating()) Online().firebase->Send(event, params);
}

void ByteBrew_RichEvent(const std::string& event, const Params& params = {}) {
  if (!IsCheating()) Online().byteBrew->Send(event, params);
}

void SendFunnelSteps(int level) {
  const std::string completed =
      fmt::format("{}_{}_lvl{}_completed", AnalyticsHolder::GetformattedLvlName(level),
                  AnalyticsHolder::GetFinishLevelCode(level), level);
  Player().AddAnalyticsEvent(level == 1 ? "zz_001_090_tap_summary_screen" : completed);
  if (GameManager::Instance()->FirstSession) Player().AddAnalyticsEvent(completed + "_1st");
}

}  // namespace

void VostrelAnalyticsWrapper::SimpleProgression(const std::string& id, bool) {
  Firebase_Simple_Event(id);
  ByteBrew_RichEvent(id);
}

void VostrelAnalyticsWrapper::Firebase_Simple_Event(const std::string& eventName) {
  if (Online().firebase->IsReady()) {
    ToFirebase(eventName);
  } else if (!IsCheating()) {
    EventsBeforeInit.insert(eventName);
  }
}

// ---- Levels

void VostrelAnalyticsWrapper::LevelStarted(std::string_view levelName) {
  ToFirebase("level_start", {{"level", LevelNumToString(ParseLevelName(levelName))}});
}

void VostrelAnalyticsWrapper::LevelResumed(std::string_view levelName) {
  ToFirebase("level_resume", {{"level", LevelNumToString(ParseLevelName(levelName))}});
}

void VostrelAnalyticsWrapper::LevelComplete(const LevelWin& win) {
  if (IsCheating()) return;
  if (win.timedMode) LogInfo("LEVEL COMPLETED TIMED MODE");
  ToFirebase(win.timedMode ? "level_completed_timedmode" : "level_completed_movesmode");
  const int level = ParseLevelName(win.level) - 1;  // the win names the level that follows
  const std::string name = LevelNumToString(level, "zz_");
  SendFunnelSteps(level);
  ToFirebase("level_end", {{"level", name}, {"success", "True"}});
  ToFirebase("level_completed");
  for (const int milestone : {2, 4, 10, 15, 25}) {
    if (level == milestone) ByteBrew_RichEvent(LevelNumToString(level, "level_completed_Level "));
  }
  const char* timing = win.outOfTime ? "level_completed_out_of_time" : "level_completed_in_time";
  ToFirebase(timing, {{"Level", name}});
  ByteBrew_RichEvent(timing, {{"level", name}});
  if (win.resurrections > 0) ToFirebase("level_resurrected", {{name, win.resurrections}});
  if (win.attempts > 0) {
    ToFirebase("level_total_attempts", {{name, win.attempts}});
    ToFirebase("level_total_aditional_times", {{name, static_cast<int>(win.additionalTimes)}});
  }
}

void VostrelAnalyticsWrapper::LevelFail(int level) {
  Firebase_Simple_Event("level_out_of_time_no_resurrection");
  ToFirebase("level_end", {{"level", LevelNumToString(level)}, {"success", "False"}});
}

// ---- Adverts

void VostrelAnalyticsWrapper::InterstitialShown() {
  Firebase_Simple_Event("interstitial_ad_shown");
  ByteBrew_RichEvent("ad_interstitial_watched");
  UpdateShowedAds();
}

void VostrelAnalyticsWrapper::RewardedAdComplete(const std::string& originEvent) {
  Firebase_Simple_Event("rewarded_ad_complete");
  if (!originEvent.empty()) ToFirebase(originEvent);
  ByteBrew_RichEvent("ad_rewarded_video_complete", {{"revenue", "0.015"}, {"currency", "USD"}});
  UpdateShowedAds();
}

void VostrelAnalyticsWrapper::RewardedAdUnavailable() {
  ToFirebase("rewarded_ad_030_unavailable");
}

void VostrelAnalyticsWrapper::RewardedAdFailed(const std::string& event,
                                               const std::array<std::string, 3>& why) {
  ToFirebase(event, {{"arg1", why[0]}, {"arg2", why[1]}, {"arg3", why[2]}});
}

void VostrelAnalyticsWrapper::UpdateShowedAds() {
  int& shown = Player().AdsShowed;
  const int milestone = std::min(shown, kMostAdsCounted) / 10 * 10;
  if (milestone > 0) Player().AddAnalyticsEvent(fmt::format("ads_watched_{}", milestone));
  if (shown < kMostAdsCounted) ++shown;
}

// ---- The shop

void VostrelAnalyticsWrapper::BuyGems(std::string_view productId) {
  Firebase_Simple_Event("iap_tx_" + ToShortString(productId, kLongestProductName));
}

void VostrelAnalyticsWrapper::Firebase_PurchaseFailed(const std::string& reason) {
  LogInfo("Firebase_PurchaseFailed:reason={}", reason);
  ToFirebase("purchase_failed_reason", {{"Reason:", reason}});
}

void VostrelAnalyticsWrapper::RedeemCodeUsed(const std::string& code) {
  ToFirebase("promo_code_redeemed", {{"code", code}});
}

// ---- Visits

void VostrelAnalyticsWrapper::SessionTime(double seconds) {
  if (!Online().firebase->IsReady()) return;
  ToFirebase("session_time", {{"session", fmt::format("{}", seconds)}});
}

void VostrelAnalyticsWrapper::CheckLoginEvents() {
  LogInfo("CheckLoginForEvents");
  UserData& player = Player();
  const std::int64_t now = LocalTicks();
  const std::int64_t last = std::exchange(player.LastLoginDateTicksForEvents, now);
  if (DateOf(last).day == DateOf(now).day) return;
  const int days = player.LoginDaysCount++;
  if (player.CurrentLevelNumber <= 20 && (days == 1 || days == 2)) {
    player.AddAnalyticsEvent(fmt::format("xx_d{}_start_lvl_{}", days, player.CurrentLevelNumber));
  }
  LogInfo("LoginDaysCount {}", days);
  if (days == 3 || days == 5 || days == 10) {
    player.AddAnalyticsEvent(fmt::format("player_returned_day_{}", days));
  }
}

// ---- The flags

void VostrelAnalyticsWrapper::SetFirebaseReady() {
  if (!IsCheating()) GetFirebaseRemotes();
}

void VostrelAnalyticsWrapper::GetFirebaseRemotes() {
  LogInfo("Fetching data...");
  Online().flags->Fetch([](IRemoteValues::Origin origin) {
    if (origin == IRemoteValues::Origin::Remote) LogInfo("Fetch completed successfully!");
    FirebaseGotSettings = true;
  });
}

std::string VostrelAnalyticsWrapper::RemoteFlag(std::string_view key) {
  const StringMap& flags = Online().flags->Values();
  const auto found = flags.find(key);
  return found == flags.end() ? "" : found->second;
}

void VostrelAnalyticsWrapper::Firebase_Test() {
  Online().firebase->IsReady() ? ToFirebase("simple_test") : LogInfo("firebase is not inited");
}

void VostrelAnalyticsWrapper::StartActionsAfterFirebaseInit() {
  for (const std::string& event : std::exchange(EventsBeforeInit, {})) {
    Player().AddAnalyticsEvent(event);
  }
  GetFirebaseRemotes();
}

// ---- Names

int VostrelAnalyticsWrapper::ParseLevelName(std::string_view levelName) {
  levelName.remove_prefix(levelName.rfind('_') + 1);
  int level = 0;
  const char* end = levelName.data() + levelName.size();
  return std::from_chars(levelName.data(), end, level).ptr == end ? level : 0;
}

std::string VostrelAnalyticsWrapper::LevelNumToString(int levelNum, std::string_view prefix) {
  return fmt::format("{}{:03}", prefix, levelNum);
}

std::string VostrelAnalyticsWrapper::ToShortString(std::string_view dottedName,
                                                   std::size_t length) {
  return std::string(dottedName.substr(dottedName.rfind('.') + 1, length));
}
