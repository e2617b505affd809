#pragma once

#include "services/net/online_services.h"

// Replaces the running game's adverts: each one ends in the next frame, without a card.
//
//   const FakeAds ads(FakeAds::Rewarded);
//   ...
//   EXPECT_EQ(ads.Shown(), 1);
class FakeAds {
 public:
  enum Outcome { NeverReady, Rewarded, Declined };

  explicit FakeAds(Outcome outcome, bool withInterstitials = false) {
    auto network = std::make_unique<Network>();
    network->outcome = outcome;
    network->hasInterstitials = withInterstitials;
    _network = network.get();
    Online().ads = std::move(network);
  }

  void Set(Outcome outcome) const { _network->outcome = outcome; }
  int Shown() const { return _network->shown; }

 private:
  struct Network : IAdNetwork {
    Outcome outcome = NeverReady;
    bool hasInterstitials = false;
    int shown = 0;

    void Start(std::function<void()> started) override { InALaterFrame(std::move(started)); }
    void SetConsent(bool) override {}
    bool Offers(AdKind) const override { return false; }  // nothing needs loading
    void Load(AdKind, const std::string&, std::function<void(bool)>) override {}
    bool IsReady(AdKind kind, const std::string&) const override {
      return outcome != NeverReady && (kind == AdKind::Rewarded || hasInterstitials);
    }
    void Show(AdKind, const std::string&, std::function<void(AdEnd)> ended) override {
      ++shown;
      const AdEnd end = outcome == Rewarded ? AdEnd::Rewarded : AdEnd::Closed;
      InALaterFrame([ended, end] { ended(end); });
    }
  };

  Network* _network;
};
