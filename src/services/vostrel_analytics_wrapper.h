#pragma once

#include <array>
#include <string>
#include <string_view>

struct LevelWin;

// Sends every analytics event of the game, but none while a tester cheats. Events that are sent
// once per player go through `UserData::AddAnalyticsEvent`.
struct VostrelAnalyticsWrapper {
  static void SimpleProgression(const std::string& id, bool sendToAppsFlyer = false);
  // To the main sink only. Names sent too early wait for `StartActionsAfterFirebaseInit`.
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
  // Single tips aren't reported.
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
  static inline bool FirebaseGotSettings = false;       // a fetch has ended, successfully or not

  static void Firebase_Test();
  static void StartActionsAfterFirebaseInit();  // sends the events that came too early

  static int ParseLevelName(std::string_view levelName);  // 12 for "level_12"; 0 without a number
  static std::string LevelNumToString(int levelNum, std::string_view prefix = {});  // "zz_005"
  static std::string ToShortString(std::string_view dottedName, std::size_t length);
};
