#pragma once

#include "services/account/cloud_save.h"

// The player's account. A provider says who the player is, the backend opens the account, and the
// cloud save takes it from there.
class VostrelPlayFab : public BackendClient, public Referable {
 public:
  using SignInDone = std::function<void(SignInEnd)>;
  static VostrelPlayFab& Instance();

  void Init();  // in the village: signs a remembered player in again, or looks at the account
  void SignIn(Provider provider, SignInDone done);  // one that fails is not remembered
  void SignOut();                                   // the account itself stays
  CloudSave& Cloud() { return _cloud; }
  static std::vector<std::string> Friends();  // whom the provider names

  Provider SignedInWith() const override;
  void Upload(const StandaloneSavedData& save, std::function<void()> ended) override;
  void Sync(std::function<void(bool)> done) override;
  void MakeRollBackData() override { _cloud.MakeRollBackData(); }
  void GetRollBackSave() override { _cloud.GetRollBackSave(); }
  std::string PlayerInAccount() const override { return _cloud.Held() ? _cloud.Held()->name : ""; }
  void SubmitDeletion(std::function<void(bool)> done) override;

 private:
  void SignInAgain();
  Routine AskProvider(Provider provider, SignInDone done);
  Routine OpenAccount(Proof proof);
  Routine DeleteAccount(std::function<void(bool)> done);

  CloudSave _cloud;
  RoutineHandle _signIn;
};
