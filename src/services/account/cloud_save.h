#pragma once

#include "services/account/playfab_data.h"
#include "services/account/uploader.h"

// Keeps the account's copy of the profile in step with this device's, and asks the player where
// they have parted. Nothing is uploaded over a copy that has not been looked at.
class CloudSave : public Referable {
 public:
  using Done = std::function<void(bool success)>;

  void Open(Session session);
  void Close();
  bool IsOpen() const { return _state != State::SignedOut; }
  bool IsUnseen() const { return _state == State::Unseen; }
  const Session& CurrentSession() const { return _session; }

  void SaveUserDataToPlayfab(const StandaloneSavedData& save, std::function<void()> ended);
  void SyncUserData(Done done = {});  // true: compared, though the player may still have to choose
  bool Syncing() const { return _state >= State::Reading; }

  // A second copy, from before the profile was upgraded or replaced.
  void MakeRollBackData();
  void GetRollBackSave();

  bool alreadySynchronizedData = false;  // the player has chosen, and no save has followed yet

 private:
  enum class State {
    SignedOut,
    Unseen,  // the account's copy is not compared yet
    InStep,
    Reading,
    Choosing,
    Blocked,  // by a copy that this game can't read or must not overwrite
  };

  Routine LoadUserData(State before, Done done);
  bool Reconcile(const std::optional<StringMap>& data);
  void ShowOutOfSyncWindow(const PlayfabData& remote);
  void Choose(bool takesRemote, PlayfabData remote);
  Routine RestoreRollBack();

  State _state = State::SignedOut;
  Session _session;
  int _signIns = 0;  // tells the answers for an earlier session apart
  Uploader _uploader;
};
