#pragma once

#include <string>
#include <vector>

class FieldVisitor;

// Which outside services the game uses: "services.json" in the player's folder. The environment
// holds over the file, with THORNVEX_ADVERTS for "adverts". As they stand here, nothing leaves the
// machine.
struct ServiceSettings {
  // Where tuned values and flags are fetched. "": "tuning.json" and "flags.json" beside this file.
  std::string tuningAddress, flagsAddress;
  std::string promoCodes;  // {"C": code, "A": gems, "Ads": 0}, parted by commas

  // Accounts are files in `cloudFolder` ("": "cloud" beside this file), unless a server is named.
  std::string cloudFolder;
  std::string accountAddress, functionsAddress;  // the second one deletes accounts
  std::string titleId;
  std::string webClientId = "Google";  // by which the server knows that provider's tokens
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
