#pragma once

#include "engine/time/clock.h"
#include "services/account/out_of_sync_window_controller.h"
#include "services/account/playfab_data.h"
#include "services/account/sign_ins.h"
#include "services/net/account_backend.h"

// Keeps the account's copy in step with the player who is playing. It looks at the account before
// each write, and replaces only a copy that this player has gone on from. Any other one is another
// device's or another player's progress: then the player is asked.
class CloudSave : public Referable {
 public:
  using Done = std::function<void(bool success)>;
  enum class Standing { NotTried, NotReached, Saved, OtherProgress, Damaged, GameIsTooOld };
  enum class Look { ToStore, Quietly, MayAsk };

  // Without a session the account could not be reached.
  void Open(const std::string& player, const Proof& proof, const Session& session);
  void Close();
  void Leave(const std::string& player);                          // who has signed out
  bool IsOpen() const { return !Mine().session.ticket.empty(); }  // for who is playing
  bool IsBusy() const { return _isBusy; }
  const Session& CurrentSession() const { return Mine().session; }
  const Proof& CurrentProof() const { return Mine().proof; }

  void Upload(const StandaloneSavedData& save, std::function<void()> ended);  // never asks
  // True: compared, though the player may still have to choose.
  void Sync(Done done = {}, Look look = Look::MayAsk);

  // What the player can be told: what became of the last attempt, and which copy the account held.
  Standing Now() const { return Mine().standing; }
  const std::optional<SaveFigures>& Held() const { return Mine().held; }
  std::string PlayerInAccount() const;  // who signed in, before anybody looked
  bool HoldsThisGame() const;           // the copy is part of what the current player has

  // A second copy, from before the profile was upgraded or replaced.
  void MakeRollBackData();
  void GetRollBackSave();

 private:
  struct Save {
    std::shared_ptr<UserData> player;
    SaveFigures figures;
    IAccountBackend::Pairs halves;
  };
  // A player's account, since it was opened.
  struct Visit {
    std::string player;
    Proof proof;
    Session session;
    Standing standing = Standing::NotTried;
    std::optional<SaveFigures> held = {};  // nothing before the account was looked at
    std::int64_t putOff = 0;               // the copy about which the player decides later
  };

  const Visit& Mine() const;  // a blank one while somebody else plays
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
