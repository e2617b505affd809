#pragma once

#include "app/flow/top_card.h"
#include "services/net/online_services.h"

// The game's own adverts instead of a network's: a card that covers the screen for some seconds.
// They are always available, and collect nothing about the player.
class HouseAds : public IAdNetwork {
 public:
  HouseAds(bool rewarded, bool interstitials)
      : _rewarded(rewarded), _interstitials(interstitials) {}

  void Start(std::function<void()> started) override { InALaterFrame(std::move(started)); }
  void SetConsent(bool /*given*/) override {}
  bool Offers(AdKind kind) const override {
    return kind == AdKind::Rewarded ? _rewarded : _interstitials;
  }
  void Load(AdKind kind, const std::string& unit, std::function<void(bool)> done) override;
  bool IsReady(AdKind kind, const std::string& unit) const override;
  void Show(AdKind kind, const std::string& unit, std::function<void(AdEnd)> ended) override;

 private:
  bool _rewarded, _interstitials;
};

// Counts down and then closes. Closing it sooner forfeits the reward.
class HouseAdCard : public TopCard {
 public:
  static constexpr float kSeconds = 5;

  void Fields(FieldVisitor& field) override { field("Cards", _cards); }
  void Show(AdKind kind, std::function<void(AdEnd)> ended);
  void Step(float seconds) override;

 private:
  void GoBack() override { Close(AdEnd::Closed); }
  void Close(AdEnd end);

  std::vector<std::string> _cards;  // names of the loading screen's pictures and their texts
  AdKind _kind{};
  std::function<void(AdEnd)> _ended;
  float _secondsLeft = kSeconds;
};
