#include "services/ads/ad_loader.h"

#include <algorithm>
#include <utility>

#include "engine/basics/log.h"
#include "engine/time/clock.h"

bool AdLoader::CanLoadFullAds() {
  return Online().settings.osVersion >= 33 && Online().settings.memory >= 2048;
}

const std::string& AdLoader::Unit() const {
  const ServiceSettings& set = Online().settings;
  if (_kind == AdKind::Rewarded) return CanLoadFullAds() ? set.rewardedUnit : set.rewardedUnitSet2;
  return CanLoadFullAds() ? set.interstitialUnit : set.interstitialUnitSet2;
}

void AdLoader::Load() {
  if (!Online().ads->Offers(_kind)) return;
  Online().ads->Load(_kind, Unit(), [this, alive = Ref<AdLoader>(this)](bool isLoaded) {
    if (!alive) return;
    _retryAttempt = isLoaded ? 0 : std::min(_retryAttempt + 1, 6);
    if (isLoaded) return;
    LogInfo("{} failed to load", KindName());
    GameClock().After(
        static_cast<float>(1 << _retryAttempt), [this] { Load(); }, this);
  });
}

bool AdLoader::IsReady() const {
  return Online().ads->IsReady(_kind, Unit());
}

void AdLoader::Show(std::function<void(AdEnd)> ended) {
  const auto waiting = std::make_shared<std::function<void(AdEnd)>>(std::move(ended));
  Online().ads->Show(_kind, Unit(), [this, alive = Ref<AdLoader>(this), waiting](AdEnd end) {
    if (!alive || !*waiting) return;
    if (end == AdEnd::NotDisplayed) LogInfo("{} failed to display", KindName());
    Load();
    std::exchange(*waiting, nullptr)(end);
  });
}
