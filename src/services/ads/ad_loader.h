#pragma once

#include "engine/basics/ref.h"
#include "services/net/online_services.h"

// Keeps one advert of a kind loaded, and shows it. After a failure it retries, ever more slowly.
class AdLoader : public Referable {
 public:
  explicit AdLoader(AdKind kind) : _kind(kind) {}

  void Load();
  bool IsReady() const;
  void Show(std::function<void(AdEnd)> ended);  // once, even if the network answers twice

  static bool CanLoadFullAds();

 private:
  const std::string& Unit() const;
  const char* KindName() const {
    return _kind == AdKind::Rewarded ? "Rewarded ad" : "Interstitial";
  }

  AdKind _kind;
  int _retryAttempt = 0;
};
