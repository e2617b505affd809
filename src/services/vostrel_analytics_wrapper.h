#pragma once

#include <array>
#include <string>
#include <string_view>

struct LevelWin;

// Every analytics event of the game goes out here. Nothing does while a tester cheats. Events that
// are sent once in a player's life take the road over `UserData::AddAnalyticsEvent`.
struct VostrelAnalyticsWrapper {
  static void SimpleProgression(const std::string& id, bool sendToAppsFlyer = false);
  // To the main sink only. Before that is ready the name is noted, and never sent.
  static void Firebase_Simple_Event(const std::string& eventName);

  // ---- Levels
  static void LevelStarted(std::string_view levelName);
  static void LevelResumed(std::string_view levelName);
  static void LevelComplete(const LevelWin& win);
  static void LevelFail(int level);
  static void Event_15_Sequences() { SimpleProgression("sequences_15"); }
  static void Event_5_TreasureChests() { SimpleProgression("treasure_chests_5"); }
  static void Event_500_Wood() { SimpleProgression("wood_500"); }
  static void Event_25_Bombs() { SimpleProgression("bombs_25"); }
  // Tips are not followed one by one.
  static void ShowTutorial(std::string_view /*id*/) {}
  static void CloseTutorial(std::string_view /*id*/) {}

  // ---- Adverts
  static void InterstitialShown();
  static void RewardedAdComplete(const std::string& originEvent);
  static void RewardedAdDeclined() { Firebase_Simple_Event("rewarded_ad_declined"); }
  static void RewardedAdUnavailable();
  static void RewardedAdFailed(const std::string& event, const std::array<std::string, 3>& why);
  static void UpdateShowedAds();

  // ---- The shop
  static void StoreOpen() { Firebase_Simple_Event("store_open"); }
  static void BuyGems(std::string_view productId);
  static void PlayersFirstIAP() { Firebase_Simple_Event("player_bought_inapp"); }
  static void Firebase_PurchaseFailed(const std::string& reason);
  static void RedeemCodeUsed(const std::string& code);

  // ---- Visits
  static void SessionTime(double seconds);
  static void CheckLoginEvents();  // counts the days on which the player came back

  // ---- The flags that come with the main sink
  static void SetFirebaseReady();
  static void GetFirebaseRemotes();
  static std::string RemoteFlag(std::string_view key);  // "" when it is not set
  static inline bool FirebaseGotSettings = false;       // a fetch has ended, in whichever way

  static void Firebase_Test();
  static void StartActionsAfterFirebaseInit();  // sends what was asked for too early

  static int ParseLevelName(std::string_view levelName);  // "level_12" gives 12; 0 for no number
  static std::string LevelNumToString(int levelNum, std::string_view prefix = {});  // "zz_005"
  static std::string ToShortString(std::string_view dottedName, std::size_t length);
};
