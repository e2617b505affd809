#pragma once

#include "engine/time/clock.h"
#include "services/account/out_of_sync_window_controller.h"
#include "services/account/playfab_data.h"
#include "services/net/account_backend.h"

// Keeps the account's copy in step with the player who is playing. It looks at the account before
// each write, and replaces only a copy that this player has gone on from. Any other one is another
// device's or another player's progress: then the player is asked.
class CloudSave : public Referable {
 public:
  using Done = std::function<void(bool success)>;
  enum class Standing { NotTried, NotReached, Saved, OtherProgress, Damaged, GameIsTooOld };
  enum class Look { ToStore, Quietly, MayAsk };

  void Open(Session session);
  void Close();
  void NoteNotReached() { _standing = Standing::NotReached; }
  bool IsOpen() const { return !_session.ticket.empty(); }
  bool IsBusy() const { return _isBusy; }
  const Session& CurrentSession() const { return _session; }

  void Upload(const StandaloneSavedData& save, std::function<void()> ended);  // never asks
  // True: compared, though the player may still have to choose.
  void Sync(Done done = {}, Look look = Look::MayAsk);

  // What the player can be told: what became of the last attempt, and which copy the account held.
  Standing Now() const { return _standing; }
  const std::optional<SaveFigures>& Held() const { return _held; }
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

  Routine InTurn(Look look, Done done);
  Routine Reconcile(Look look, bool& success);
  bool HasGoneOnFromHeld(const UserData& player) const;
  Routine Store(Save save, bool& success);
  void TakeFailure(const BackendAnswer& answer);
  void Ask(const std::optional<PlayfabData>& copy);
  void Choose(ProgressChoice choice, std::optional<PlayfabData> copy);
  void LeaveToItsPlayer() const;
  Routine RestoreRollBack();

  Session _session;
  bool _isBusy = false;
  std::optional<Save> _latest;  // still to be uploaded
  Standing _standing = Standing::NotTried;
  std::optional<SaveFigures> _held;  // nothing before the account was looked at
  Ref<OutOfSyncWindowController> _question;
  std::pair<std::string, std::int64_t> _putOff;  // who was asked, and about which copy
};
