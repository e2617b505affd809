#include "services/net/online_services.h"

#include <cstdlib>

#include "engine/machine/user_files.h"
#include "engine/time/clock.h"
#include "services/ads/house_ads.h"
#include "services/net/file_backend.h"
#include "services/net/http_backend.h"
#include "services/net/json_values.h"
#include "services/net/local_sign_in.h"
#include "services/net/log_sink.h"
#include "services/net/plan_file.h"

namespace {

std::string PathOf(const std::string& folder) {
  const char* home = std::getenv("HOME");
  if (home && (folder == "~" || folder.starts_with("~/"))) return home + folder.substr(1);
  return folder.starts_with('/') ? folder : UserFilePath(folder.empty() ? "cloud" : folder);
}

}  // namespace

OnlineServices::~OnlineServices() = default;

void OnlineServices::Connect(ServiceSettings chosen) {
  settings = std::move(chosen);
  keepsAccountsHere = settings.cloudFolder.empty() && settings.accountAddress.empty();
  tuning = std::make_unique<JsonValues>("tuning", settings.tuningAddress);
  flags = std::make_unique<JsonValues>("flags", settings.flagsAddress);
  ads = std::make_unique<HouseAds>(settings.adverts, settings.adverts && settings.interstitials);
  firebase = std::make_unique<LogSink>(settings.analytics ? "analytics.log" : "");
  byteBrew = std::make_unique<LogSink>(settings.analytics ? "milestones.log" : "");
  settings.cloudFolder = PathOf(settings.cloudFolder);
  if (settings.accountAddress.empty()) {
    accounts = std::make_unique<FileBackend>(settings.cloudFolder);
  } else {
    accounts = std::make_unique<HttpBackend>(settings);
  }
  facebook = std::make_unique<LocalSignIn>(Provider::Facebook, "facebook", settings);
  google = std::make_unique<LocalSignIn>(Provider::Google, "google", settings);
  notifications = std::make_unique<PlanFile>();
}

OnlineServices& Online() {
  static OnlineServices services;
  return services;
}

void InALaterFrame(std::function<void()> call) {
  GameClock().AfterUnscaled(0, std::move(call));
}
