#include "services/net/online_services.h"

#include "engine/machine/user_files.h"
#include "engine/time/clock.h"
#include "services/ads/house_ads.h"
#include "services/net/file_backend.h"
#include "services/net/http_backend.h"
#include "services/net/json_values.h"
#include "services/net/local_sign_in.h"
#include "services/net/log_sink.h"
#include "services/net/plan_file.h"

OnlineServices::~OnlineServices() = default;

void OnlineServices::Connect(ServiceSettings chosen) {
  settings = std::move(chosen);
  tuning = std::make_unique<JsonValues>("tuning", settings.tuningAddress);
  flags = std::make_unique<JsonValues>("flags", settings.flagsAddress);
  ads = std::make_unique<HouseAds>(settings.adverts, settings.adverts && settings.interstitials);
  firebase = std::make_unique<LogSink>(settings.analytics ? "analytics.log" : "");
  byteBrew = std::make_unique<LogSink>(settings.analytics ? "milestones.log" : "");
  if (settings.cloudFolder.empty()) settings.cloudFolder = UserFilePath("cloud");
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

bool IsSafeAddress(std::string_view address) {
  if (address.starts_with("https://")) return true;
  for (const std::string_view host : {"http://127.0.0.1", "http://localhost", "http://[::1]"}) {
    if (!address.starts_with(host)) continue;
    std::string_view port = address.substr(host.size());
    port = port.substr(0, port.find('/'));
    return port.empty() || (port[0] == ':' && port.find_first_not_of("0123456789", 1) == port.npos);
  }
  return false;
}

void InALaterFrame(std::function<void()> call) {
  GameClock().AfterUnscaled(0, std::move(call));
}
