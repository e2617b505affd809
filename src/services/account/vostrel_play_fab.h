#pragma once

#include <map>

#include "services/account/cloud_save.h"

enum class Authtypes {
  None,
  Silent,
  UsernameAndPassword,
  EmailAndPassword,
  RegisterPlayFabAccount,
  Steam,
  Facebook,
  Google,
  Apple,
};

// The player's account. A provider says who the player is, the backend opens the account, and the
// cloud save takes it from there.
class VostrelPlayFab : public BackendClient, public Referable {
 public:
  using SignInDone = std::function<void(SignInEnd)>;
  static VostrelPlayFab& Instance();

  void Init();  // in the village: signs a remembered player in again, or syncs
  void SignIn(Provider provider, SignInDone done);  // a failed one is not remembered
  void Authenticate(Authtypes authType);            // with the current player's remembered sign-in
  void SignOut(const std::string& player) override;
  CloudSave& Cloud() { return _cloud; }
  static std::vector<std::string> Friends();  // as the provider names them

  static Authtypes AuthType();  // of the last attempt
  static std::string RememberMe();
  static void SetRememberMe(const std::string& id);  // "" makes a new one

  Provider SignedInWith() const override;
  void Upload(const StandaloneSavedData& save, std::function<void()> ended) override;
  void Sync(std::function<void(bool)> done) override;
  void MakeRollBackData() override { _cloud.MakeRollBackData(); }
  void GetRollBackSave() override { _cloud.GetRollBackSave(); }
  std::string PlayerInAccount() const override { return _cloud.PlayerInAccount(); }
  bool HoldsThisGame() const override { return _cloud.HoldsThisGame(); }
  void SubmitDeletion(const std::string& whose, std::function<void(bool)> done) override;

 private:
  void SignInAgain();
  Routine AskProvider(Provider provider, SignInDone done);
  Routine OpenAccount(std::string player, Proof proof, Account which,
                      CloudSave::Look look = CloudSave::Look::MayAsk);
  Routine DeleteAccount(std::string whose, std::function<void(bool)> done);

  CloudSave _cloud;
  std::map<std::string, RoutineHandle> _signIns;  // running ones by player, at most one each
};

// Apple's sign-in is not offered on the devices that the game runs on.
struct VostrelAppleAuthManager {
  static constexpr bool IsLoginSupported = false;
  static constexpr std::string_view AppleUserId = "";
};
