#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/basics/log.h"
#include "engine/basics/ordered_map.h"

struct StandaloneSavedData;

// What the player's data needs from folders that use it. The defaults are for a game without
// that service; the folder that has the real one replaces them.

enum class Provider { None, Apple, Facebook, Google };  // of a sign-in

// The player's account, which keeps a copy of the save.
class BackendClient {
 public:
  virtual ~BackendClient() = default;

  virtual Provider SignedInWith() const { return Provider::None; }
  virtual void SignOut(const std::string& /*player*/) {}  // the account itself stays
  // Both still work right after the account was deleted.
  virtual std::string PlayerInAccount() const { return {}; }  // whose progress it holds
  virtual bool HoldsThisGame() const { return false; }  // of the current player, on this device

  // Each calls back exactly once, successful or not. By default, nobody is signed in.
  virtual void Upload(const StandaloneSavedData& /*save*/, std::function<void()> ended) {
    LogInfo("NOt Logged");
    ended();
  }
  virtual void Sync(std::function<void(bool success)> done) {
    LogInfo("NOt Logged");
    done(true);
  }
  // Deletes nothing if another player's progress would be lost.
  virtual void SubmitDeletion(const std::string& /*whose*/,
                              std::function<void(bool deleted)> done) {
    done(false);
  }
  virtual void MakeRollBackData() {}  // a second copy, before a risky change
  virtual void GetRollBackSave() {}   // restores that copy
};

struct LevelWin {
  std::string level;
  bool outOfTime = false;
  int resurrections = 0, attempts = 0;
  float additionalTimes = 0;
  bool timedMode = false;
};

struct PlayerServices {
  std::unique_ptr<BackendClient> backend = std::make_unique<BackendClient>();
  std::function<void(const LevelWin&)> reportWin = [](const LevelWin&) {};
  std::function<void()> prepareStore = [] {};  // for another player
  std::function<void()> askForUpdate = [] {};  // the save is from a newer release
  std::function<void()> showTributeReward = [] {};
  std::function<bool()> isCheating = [] { return false; };  // a tester plays levels out of order
};
PlayerServices& ThePlayerServices();
inline BackendClient& TheAccount() {
  return *ThePlayerServices().backend;
}
