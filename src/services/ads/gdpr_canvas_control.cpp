#include "services/ads/gdpr_canvas_control.h"

#include <utility>

#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "services/vostrel_analytics_wrapper.h"

namespace {

void OpenLink(std::string_view key) {
  const std::string address = Localer::GetText(key);
  if (address.starts_with("https://")) TheDevice().openPage(address);
}

}  // namespace

void GDPRCanvasControl::Created() {
  On("ButtonTermsOnClick", [] { OpenLink("UI.GDPR.LinkTOS"); });
  On("ButtonPrivacyOnClick", [] { OpenLink("UI.GDPR.LinkPP"); });
  On("ButtonAcceptOnClick", [this] {
    if (!_callback) return;
    Player().AddAnalyticsEvent("zz_001_000_pellomar_terms_accept");
    _panel->SetActive(false);
    std::exchange(_callback, nullptr)(true);
  });
}

void GDPRCanvasControl::Show(std::function<void(bool)> callback) {
  const bool isGDPRExperiment = VostrelAnalyticsWrapper::RemoteFlag("isGDPRExperiment") == "true";
  _panel = Find(isGDPRExperiment ? "GDPRTXStyle" : "GDPRPellomarStyle");
  _panel->SetActive(true);
  Player().AddAnalyticsEvent("zz_001_000_pellomar_gdpr_terms_appear");
  _callback = std::move(callback);
}
