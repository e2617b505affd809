#pragma once

#include "engine/time/clock.h"
#include "services/account/out_of_sync_window_controller.h"
#include "services/account/playfab_data.h"
#include "services/account/sign_ins.h"
#include "services/net/account_backend.h"

// Keeps the account's copy in step with the current player. It reads the account before each
// write, and replaces only a copy whose progress this player has continued. Any other copy is
// progress of another device or player: then the player is asked.
class CloudSave : public Referable {
 public:
  using Done = std::function<void(bool success)>;
  enum class Standing { NotTried, NotReached, Saved, OtherProgress, Damaged, GameIsTooOld };
  enum class Look { ToStore, Quietly, MayAsk };

  // An empty session means that the account could not be reached.
  void Open(const std::string& player, const Proof& proof, const Session& session);
  void Close();
  void Leave(const std::string& player);                          // a player who has signed out
  bool IsOpen() const { return !Mine().session.ticket.empty(); }  // for the current player
  bool IsBusy() const { return _isBusy; }
  const Session& CurrentSession() const { return Mine().session; }
  const Proof& CurrentProof() const { return Mine().proof; }

  void Upload(const StandaloneSavedData& save, std::function<void()> ended);  // never asks
  // Succeeds once the copies are compared, though the player may still have to choose.
  void Sync(Done done = {}, Look look = Look::MayAsk);

  // What the player can be told: how the last attempt ended, and which copy the account held.
  Standing Now() const { return Mine().standing; }
  const std::optional<SaveFigures>& Held() const { return Mine().held; }
  std::string PlayerInAccount() const;  // the current player until the account is read
  bool HoldsThisGame() const;           // the current player's progress includes the copy

  // A second copy, from before the profile was upgraded or replaced.
  void MakeRollBackData();
  void GetRollBackSave();

 private:
  struct Save {
    std::shared_ptr<UserData> player;
    SaveFigures figures;
    IAccountBackend::Pairs halves;
  };
  // The state of a player's account since it was opened.
  struct Visit {
    std::string player;
    Proof proof;
    Session session;
    Standing standing = Standing::NotTried;
    std::optional<SaveFigures> held = {};  // none until the account is read
    std::int64_t putOff = 0;               // time of the copy that the player decides about later
  };

  const Visit& Mine() const;  // an empty one while somebody else plays
  Routine InTurn(Look look, Done done);
  Routine Reconcile(Look look, bool& success);
  bool HasGoneOnFromHeld(const UserData& player) const;
  Routine Store(Save save, bool& success);
  void TakeFailure(const BackendAnswer& answer);
  void Ask(const std::optional<PlayfabData>& copy);
  bool IsInAnotherAccount(const std::string& player) const;
  void Choose(ProgressChoice choice, std::optional<PlayfabData> copy);
  void GiveToCurrentPlayer();
  Routine RestoreRollBack();

  Visit _visit;
  bool _isBusy = false;
  std::optional<Save> _latest;  // still to be uploaded
  Ref<OutOfSyncWindowController> _question;
};
