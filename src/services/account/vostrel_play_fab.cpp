#include "services/account/vostrel_play_fab.h"

#include "engine/basics/log.h"
#include "engine/machine/platform.h"
#include "engine/time/background_work.h"
#include "services/firebase_manager.h"
#include "services/net/reply.h"

namespace {

constexpr std::string_view kAuthTypeKey = "PlayFabAuthType", kRememberMeKey = "PlayFabIdKey";

ISignIn& SignInWith(Provider provider) {
  return provider == Provider::Facebook ? *Online().facebook : *Online().google;
}

Authtypes TypeOf(Provider provider) {
  return provider == Provider::Facebook ? Authtypes::Facebook : Authtypes::Google;
}

// Sets `error` if a step fails. A new account is linked to its login first.
Routine CheckPlayfabUserData(Session session, Proof proof, std::string& error) {
  const Reply<BackendAnswer> read, link;
  Online().accounts->ReadData(session, read);
  co_await read.Came();
  error = read->Ok() && !read->data ? "the account has no data" : read->error;
  if (!error.empty() || !read->data->empty()) co_return;
  Online().accounts->Link(session, proof, link);
  co_await link.Came();
  error = link->error;
}

}  // namespace

VostrelPlayFab& VostrelPlayFab::Instance() {
  return dynamic_cast<VostrelPlayFab&>(TheAccount());
}

Provider VostrelPlayFab::SignedInWith() const {
  if (_cloud.IsOpen()) return _cloud.CurrentProof().provider;
  if (const std::optional<Proof> proof = SignInOf(Player().Name)) return proof->provider;
  return VostrelAppleAuthManager::AppleUserId.empty() ? Provider::None : Provider::Apple;
}

void VostrelPlayFab::Init() {
  if (_cloud.IsOpen()) return _cloud.Sync();
  const Provider provider = SignedInWith();
  if (provider != Provider::None) Authenticate(TypeOf(provider));
}

void VostrelPlayFab::Authenticate(Authtypes authType) {
  Prefs().SetInt(kAuthTypeKey, static_cast<int>(authType));
  if (authType == Authtypes::Silent) LogInfo("trying silent");
  const std::optional<Proof> proof = SignInOf(Player().Name);
  RoutineHandle& signIn = _signIns[Player().Name];
  if (!proof || TypeOf(proof->provider) != authType || signIn.IsRunning()) return;
  signIn = GameClock().Run(OpenAccount(Player().Name, *proof, Account::Known), this);
}

void VostrelPlayFab::SignIn(Provider provider, SignInDone done) {
  RoutineHandle& signIn = _signIns[Player().Name];
  if (signIn.IsRunning()) return InALaterFrame([done] { done(SignInEnd::Failed); });
  signIn = GameClock().Run(AskProvider(provider, std::move(done)), this);
}

Routine VostrelPlayFab::AskProvider(Provider provider, SignInDone done) {
  const std::string player = Player().Name;
  const auto answer = std::make_shared<std::optional<std::pair<SignInEnd, Proof>>>();
  SignInWith(provider).SignIn([answer](SignInEnd end, const Proof& proof) {
    *answer = {end, proof};
  });
  co_await Until([&] { return answer->has_value(); });  // without a time limit
  const auto [end, proof] = **answer;
  if (end != SignInEnd::SignedIn) co_return done(end);
  if (player == Player().Name) {
    Prefs().SetInt(kAuthTypeKey, static_cast<int>(TypeOf(provider)));
    co_await OpenAccount(player, proof, Account::KnownOrNew);
  }
  const bool isIn = player == Player().Name && _cloud.IsOpen();
  done(isIn ? SignInEnd::SignedIn : SignInEnd::Failed);
}

Routine VostrelPlayFab::OpenAccount(std::string player, Proof proof, Account which,
                                    CloudSave::Look look) {
  const BackgroundWork work;
  const Reply<BackendAnswer> login;
  Proof identity = proof;
  const bool isLocal = Online().keepsAccountsHere;
  if (isLocal) identity.userId += " " + player;  // all players of a device share a made-up one
  // Older versions gave them a shared account, so even a known player may need a new one.
  Online().accounts->SignIn(identity, isLocal ? Account::KnownOrNew : which, login);
  co_await login.Came();
  std::string error = login->error;
  if (error.empty() && proof.provider == Provider::Facebook) {
    co_await CheckPlayfabUserData(login->session, proof, error);
  }
  if (!error.empty()) LogWarning("The account could not be opened: {}", error);
  // Another player's last save must reach their account first.
  while (_cloud.IsBusy()) co_await NextFrame();
  // Somebody else may play by now, or the player may have signed out.
  if (player != Player().Name || (which == Account::Known && !SignInOf(player))) co_return;
  _cloud.Open(player, proof, error.empty() ? login->session : Session());
  _cloud.Sync({}, look);
}

// After a failed attempt or an ended session, the next save or sync tries again.
void VostrelPlayFab::SignInAgain() {
  if (!_cloud.IsOpen() && _cloud.Now() == CloudSave::Standing::NotReached) Init();
}

void VostrelPlayFab::Upload(const StandaloneSavedData& save, std::function<void()> ended) {
  SignInAgain();
  _cloud.Upload(save, std::move(ended));
}

void VostrelPlayFab::Sync(std::function<void(bool)> done) {
  SignInAgain();
  _cloud.Sync(std::move(done));
}

void VostrelPlayFab::SignOut(const std::string& player) {
  ForgetSignIn(player);
  _cloud.Leave(player);
}

void VostrelPlayFab::SubmitDeletion(const std::string& whose, std::function<void(bool)> done) {
  if (SignedInWith() == Provider::None) return InALaterFrame([done] { done(false); });
  GameClock().Run(DeleteAccount(whose, std::move(done)), this);
}

Routine VostrelPlayFab::DeleteAccount(std::string whose, std::function<void(bool)> done) {
  const std::string player = Player().Name;
  co_await Until([&] { return !_signIns[player].IsRunning(); });
  const std::optional<Proof> proof = SignInOf(player);
  // In the main menu the account isn't open yet. Nobody is asked about progress to be deleted.
  if (!_cloud.IsOpen() && proof)
    co_await OpenAccount(player, *proof, Account::Known, CloudSave::Look::Quietly);
  co_await Until([this] { return !_cloud.IsBusy(); });
  if (player != Player().Name || PlayerInAccount() != whose) co_return done(false);
  const Reply<BackendAnswer> deleted;
  TheFirebase().SubmitAccDeletion(_cloud.CurrentSession(), deleted);
  co_await deleted.Came();
  if (deleted->Ok()) {
    if (player == Player().Name) _cloud.Close();  // nothing more may be sent there
    SignOut(player);
  } else {
    LogWarning("The account was not deleted: {}", deleted->error);
  }
  done(deleted->Ok());
}

std::vector<std::string> VostrelPlayFab::Friends() {
  std::vector<std::string> friends = Online().facebook->Friends();
  return friends.empty() ? Online().google->Friends() : friends;
}

Authtypes VostrelPlayFab::AuthType() {
  return static_cast<Authtypes>(Prefs().GetInt(kAuthTypeKey));
}

std::string VostrelPlayFab::RememberMe() {
  return Prefs().GetString(kRememberMeKey);
}

void VostrelPlayFab::SetRememberMe(const std::string& id) {
  Prefs().SetString(kRememberMeKey, id.empty() ? NewGuid() : id);
}
