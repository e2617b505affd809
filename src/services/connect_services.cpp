#include "services/connect_services.h"

#include <cstdlib>

#include "app/services.h"
#include "board/level/level_files.h"
#include "data/player_services.h"
#include "engine/scene/add_components.h"
#include "services/account/connect_facebook_window_ui_controller.h"
#include "services/account/out_of_sync_window_controller.h"
#include "services/account/vostrel_play_fab.h"
#include "services/ads/gdpr_canvas_control.h"
#include "services/ads/house_ads.h"
#include "services/firebase_manager.h"
#include "services/net/online_services.h"
#include "services/ranking/avatar_dock.h"
#include "services/ranking/leaderboard_ui_controller.h"
#include "services/ranking/play_list_item.h"
#include "services/remote_tuner.h"
#include "services/vostrel_ads_manager.h"
#include "services/vostrel_analytics_wrapper.h"
#include "services/vostrel_push_notifications_manager.h"
#include "services/windows/more_games_ui_controller.h"
#include "services/windows/review_game_window_ui_controller.h"
#include "services/windows/select_friends_ui_controller.h"

using Analytics = VostrelAnalyticsWrapper;

namespace {

struct AdsAtStart : AdsService {
  void Start(std::function<void()> started) override {
    VostrelAdsManager::Instance()->Init(std::move(started));
  }
};

// Folders that don't know this one report events by name.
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
  ADD_COMPONENTS(ComponentTypes(), AvatarDock, ConnectFacebookWindowUIController, GDPRCanvasControl,
                 HouseAdCard, LeaderBoardList, LeaderboardUIController, MoreGamesUIController,
                 OutOfSyncWindowController, PlayListItem, ReviewGameWindowUIController,
                 SelectFriendsUIController, VostrelPushNotificationsManager);

  TheServices().ads = std::make_unique<AdsAtStart>();
  TheServices().analytics = std::make_unique<ReportedEvents>();
  ThePlayerServices().backend = std::make_unique<VostrelPlayFab>();
  ThePlayerServices().reportWin = Analytics::LevelComplete;
  ThePlayerServices().askForUpdate = [] {
    OutOfSyncWindowController::Make().ShowRestartAppWindow();
  };
  LevelFiles().remoteValues = LevelsUnderTest;
  TheFirebase() = {};
  AtStart(StartStep::RemoteConfig, [] { TheFirebase().Init(Analytics::SetFirebaseReady); });
  // The catalogue is loaded later in the same frame.
  AtStart(StartStep::RemoteTuning, [] { InALaterFrame(StartRemoteTuning); });
  AtStart(StartStep::SocialLogin, OpenSignIns);
  AtStart(StartStep::Notifications,
          [] { VostrelPushNotificationsManager::Instance()->Initialize(); });
}
