#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/basics/log.h"
#include "engine/basics/ordered_map.h"

struct StandaloneSavedData;

// What the player's data asks of the folders above. Each works as it stands, for a game without
// that service; the folder that brings the real one puts it here.

enum class Provider { None, Apple, Facebook, Google };  // of a sign-in

// The player's account, which keeps a copy of the save.
class BackendClient {
 public:
  virtual ~BackendClient() = default;

  virtual Provider SignedInWith() const { return Provider::None; }
  // Both also when it was deleted just now.
  virtual std::string PlayerInAccount() const { return {}; }  // whose progress it holds
  virtual bool HoldsThisGame() const { return false; }        // the current player's, here

  // Each calls back exactly once, in whichever way it ends; nobody is signed in here.
  virtual void Upload(const StandaloneSavedData& /*save*/, std::function<void()> ended) {
    LogInfo("NOt Logged");
    ended();
  }
  virtual void Sync(std::function<void(bool success)> done) {
    LogInfo("NOt Logged");
    done(true);
  }
  // Deletes nothing when it turns out that another player's progress would go.
  virtual void SubmitDeletion(const std::string& /*whose*/,
                              std::function<void(bool deleted)> done) {
    done(false);
  }
  virtual void MakeRollBackData() {}  // a second copy, before something may go wrong
  virtual void GetRollBackSave() {}   // takes it up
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
  std::function<void()> prepareStore = [] {};  // the player has changed
  std::function<void()> askForUpdate = [] {};  // the save comes from a newer game than this one
  std::function<void()> showTributeReward = [] {};
  std::function<bool()> isCheating = [] { return false; };  // a tester plays levels out of order
};
PlayerServices& ThePlayerServices();
inline BackendClient& TheAccount() {
  return *ThePlayerServices().backend;
}
