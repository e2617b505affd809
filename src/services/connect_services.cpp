#include "services/connect_services.h"

#include <cstdlib>

#include "app/services.h"
#include "board/level/level_files.h"
#include "data/player_services.h"
#include "services/ads/gdpr_canvas_control.h"
#include "services/ads/house_ads.h"
#include "services/net/online_services.h"
#include "services/remote_tuner.h"
#include "services/vostrel_ads_manager.h"
#include "services/vostrel_analytics_wrapper.h"

using Analytics = VostrelAnalyticsWrapper;

namespace {

struct AdsAtStart : AdsService {
  void Start(std::function<void()> started) override {
    VostrelAdsManager::Instance()->Init(std::move(started));
  }
};

// The folders below this one report by name.
struct ReportedEvents : AnalyticsService {
  void Report(std::string_view event, Parameters parameters) override {
    const std::string value = parameters.size() > 0 ? parameters.begin()->second : "";
    if (event == "level_started") return Analytics::LevelStarted(value);
    if (event == "level_resumed") return Analytics::LevelResumed(value);
    if (event == "promo_code_redeemed") return Analytics::RedeemCodeUsed(value);
    if (event == "session_time") return Analytics::SessionTime(std::atof(value.c_str()));
    Analytics::SimpleProgression(std::string(event));
  }
};

LevelFilesController::Testing LevelsUnderTest() {
  return {.levelTestingEnabled = Analytics::RemoteFlag("levelTestingEnabled") == "true",
          .testLevels = Analytics::RemoteFlag("testLevels")};
}

}  // namespace

void ConnectServices() {
  Online().Connect(ServiceSettings::Read());
  ComponentTypes().Add<GDPRCanvasControl>("GDPRCanvasControl");
  ComponentTypes().Add<HouseAdCard>("HouseAdCard");

  TheServices().ads = std::make_unique<AdsAtStart>();
  TheServices().analytics = std::make_unique<ReportedEvents>();
  ThePlayerServices().reportWin = Analytics::LevelComplete;
  LevelFiles().remoteValues = LevelsUnderTest;
  AtStart(StartStep::RemoteConfig, Analytics::SetFirebaseReady);
  // The catalogue is loaded later in the same frame.
  AtStart(StartStep::RemoteTuning, [] { InALaterFrame(StartRemoteTuning); });
}
