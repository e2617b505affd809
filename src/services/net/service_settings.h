#pragma once

#include <string>
#include <vector>

class FieldVisitor;

// Which outside services the game uses, read from "services.json" in the player's folder.
// Environment variables override the file, such as THORNVEX_ADVERTS for "adverts". With these
// defaults nothing leaves the machine.
struct ServiceSettings {
  // Where to fetch tuned values and flags. "": "tuning.json" and "flags.json" in that folder.
  std::string tuningAddress, flagsAddress;
  std::string promoCodes;  // {"C": code, "A": gems, "Ads": 0}, separated by commas

  // Accounts are files in `cloudFolder` ("": "cloud" in that folder), or on a server if named.
  std::string cloudFolder;
  std::string accountAddress, functionsAddress;  // the second one deletes accounts
  std::string titleId;
  std::string webClientId = "Google";  // the server's connection for that provider's tokens
  bool limitedLogin = false;           // Facebook's tokens are OpenID ones too
  std::string signInId, signInToken;   // "": made up
  std::string signInAnswer = "ok";     // or "cancelled", or "failed"
  std::vector<std::string> signInFriends;

  std::string statisticsAddress;

  bool analytics = true;  // written to "analytics.log" and "milestones.log"
  bool store = true;

  bool adverts = true, interstitials = false;
  // An older or smaller device gets the lighter adverts of the second set.
  int osVersion = 33, memory = 4096;  // megabytes
  std::string rewardedUnit = "rewarded", interstitialUnit = "interstitial";
  std::string rewardedUnitSet2 = "rewarded-light", interstitialUnitSet2 = "interstitial-light";

  void Fields(FieldVisitor& field);
  static ServiceSettings Read();
};
