#include "services/net/online_services.h"

#include "engine/time/clock.h"
#include "services/ads/house_ads.h"
#include "services/net/json_values.h"
#include "services/net/log_sink.h"

void OnlineServices::Connect(ServiceSettings chosen) {
  settings = std::move(chosen);
  tuning = std::make_unique<JsonValues>("tuning", settings.tuningAddress);
  flags = std::make_unique<JsonValues>("flags", settings.flagsAddress);
  ads = std::make_unique<HouseAds>(settings.adverts, settings.adverts && settings.interstitials);
  firebase = std::make_unique<LogSink>(settings.analytics ? "analytics.log" : "");
  byteBrew = std::make_unique<LogSink>(settings.analytics ? "milestones.log" : "");
}

OnlineServices& Online() {
  static OnlineServices services;
  return services;
}

void InALaterFrame(std::function<void()> call) {
  GameClock().AfterUnscaled(0, std::move(call));
}
