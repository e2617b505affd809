#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

class AdLoader;

// The offer that a rewarded advert is for. It decides the analytics event of a watched advert.
struct AdOrigin {
  enum : int {
    ExtraGame = -1,
    OutOfMoves = 1,
    FreeGems,
    RuneMap,
    PreLevelBonus,
    Minigame,
    DailyRewards,
    DoubleReward,
    DoubleDailyQuest,
    MidLevelGift,
  };
};

// Adverts between levels, and those that a player chooses to watch for a reward. The game is silent
// while one shows.
class VostrelAdsManager {
 public:
  static VostrelAdsManager* Instance();

  void Init(std::function<void()> started);  // calls back in a later frame

  bool IsInterstitialReady() const;
  // `callback` runs at once in every case: the game goes on behind the advert.
  void ShowInterstitial(const std::function<void()>& callback);

  bool IsRewardedReady() const;
  // `callback` runs exactly once: at once, with false, if no advert is ready or one is
  // showing. Its window may be closed by then.
  void ShowRewardedAd(std::function<void(bool granted)> callback, int origin, int tryIndex = 0);
  // For a network that says why it showed no advert. Only a first try is reported.
  using Reasons = std::array<std::string, 3>;
  void OnFailedToShowCallback(const Reasons& why) const;
  void OnUnavailableCallback(const Reasons& why) const;

  // No provider of surveys is connected.
  bool IsAdSurveyReady() const { return false; }
  void ShowAdSurvey(const std::function<void(int reward)>& /*callback*/, int /*tryIndex*/) {}

  // Shows the scene's consent panel to a player who has not accepted yet. The game's own
  // adverts need no consent, so the start doesn't call it.
  void CheckGDPR();
  bool GDPRAccepted = false;  // adverts may start

 private:
  VostrelAdsManager();
  ~VostrelAdsManager();

  std::unique_ptr<AdLoader> _interstitial, _rewarded;
  bool _isShowing = false;
  int _tryIndex = 0;
};
