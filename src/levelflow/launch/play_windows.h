#pragma once

#include <vector>

#include "data/board_records.h"
#include "levelflow/launch/offer_window_base.h"
#include "services/ranking/ranking.h"

class PlayListItem;
class Slider;
struct MatchLevelInfo;

// Offers an ordinary level: shows its contents, the player's stars on it, and the rivals.
class PlayWindowUIController : public OfferWindowBase {
 public:
  PlayWindowUIController() : OfferWindowBase("normal") {}
  void Created() override;

 private:
  void ShowLevel(const EventData& request) override;
  void PlayLevel() override;
  void HandleShowResult() override;
  void ShowPreview(const MatchLevelInfo& info);
  void ShowStars(int won);
  void UpdateScrollList();

  Vec2 _pointPos;  // on the map
  std::vector<int> _pointsForStars = ScoresData(0).StarPointsNeeded;
  Ranking _ranking;
  Ref<Slider> _scroll;
  std::vector<Ref<PlayListItem>> _scrollItems;
};

// A cave. The game has no scene for caves, so nothing is started from here.
class SpecialPlayWindowUIController : public OfferWindowBase {
 public:
  SpecialPlayWindowUIController() : OfferWindowBase("cave") {}

 private:
  void ShowLevel(const EventData& request) override;
  void PlayLevel() override {}
};

// A level that should be cleared in few moves.
class ChallengePlayWindowController : public OfferWindowBase {
 public:
  ChallengePlayWindowController() : OfferWindowBase("challenge") {}

 private:
  void ShowLevel(const EventData& request) override;
  void PlayLevel() override;
};
