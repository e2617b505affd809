#include "services/account/vostrel_play_fab.h"

#include "engine/basics/log.h"
#include "engine/machine/platform.h"
#include "engine/time/background_work.h"
#include "services/firebase_manager.h"
#include "services/net/reply.h"

namespace {

constexpr std::string_view kAuthTypeKey = "PlayFabAuthType", kRememberMeKey = "PlayFabIdKey";
constexpr std::string_view GoogleLoginUserIDKey = "GoogleLoginUserIDKey";

ISignIn& SignInOf(Provider provider) {
  return provider == Provider::Facebook ? *Online().facebook : *Online().google;
}

Authtypes TypeOf(Provider provider) {
  return provider == Provider::Facebook ? Authtypes::Facebook : Authtypes::Google;
}

// Leaves the error of the step that has failed. A new account is linked to its login first.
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
  if (!Settings().OwnsSignIn()) return Provider::None;
  if (Online().facebook->Current()) return Provider::Facebook;
  if (Online().google->Current()) return Provider::Google;
  return VostrelAppleAuthManager::AppleUserId.empty() ? Provider::None : Provider::Apple;
}

void VostrelPlayFab::Init() {
  const Provider provider = SignedInWith();
  if (provider == Provider::None) return _cloud.Close();  // it is another player's
  if (!_cloud.IsOpen()) return Authenticate(TypeOf(provider));
  _cloud.Sync();
}

void VostrelPlayFab::Authenticate(Authtypes authType) {
  Prefs().SetInt(kAuthTypeKey, static_cast<int>(authType));
  if (authType == Authtypes::Silent) LogInfo("trying silent");
  for (const Provider provider : {Provider::Facebook, Provider::Google}) {
    const std::optional<Proof> proof = SignInOf(provider).Current();
    if (TypeOf(provider) != authType || !proof || _signIn.IsRunning()) continue;
    _signIn = GameClock().Run(OpenAccount(*proof, Account::Known), this);
  }
}

void VostrelPlayFab::SignIn(Provider provider, SignInDone done) {
  if (_signIn.IsRunning()) return InALaterFrame([done] { done(SignInEnd::Failed); });
  _signIn = GameClock().Run(AskProvider(provider, std::move(done)), this);
}

// Another player of this device stays signed in until the provider has named this one.
Routine VostrelPlayFab::AskProvider(Provider provider, SignInDone done) {
  const std::string player = Player().Name;
  const auto end = std::make_shared<std::optional<SignInEnd>>();
  SignInOf(provider).SignIn([end](SignInEnd answer) { *end = answer; });
  co_await Until([&] { return end->has_value(); });  // as long as the player takes
  if (*end != SignInEnd::SignedIn) co_return done(**end);
  SignOut(provider);
  Settings().ClaimSignIn(player);
  Settings().Save(SaveTo::Record);
  if (const std::optional<Proof> proof = SignInOf(provider).Current()) {
    if (provider == Provider::Google) Prefs().SetString(GoogleLoginUserIDKey, proof->userId);
    Prefs().SetInt(kAuthTypeKey, static_cast<int>(TypeOf(provider)));
    co_await OpenAccount(*proof, Account::KnownOrNew);
  }
  if (!_cloud.IsOpen()) SignOut();
  done(_cloud.IsOpen() ? SignInEnd::SignedIn : SignInEnd::Failed);
}

Routine VostrelPlayFab::OpenAccount(Proof proof, Account which, CloudSave::Look look) {
  const BackgroundWork work;
  const Reply<BackendAnswer> login;
  Online().accounts->SignIn(proof, which, login);
  co_await login.Came();
  std::string error = login->error;
  if (error.empty() && proof.provider == Provider::Facebook) {
    co_await CheckPlayfabUserData(login->session, proof, error);
  }
  if (!error.empty()) {
    LogWarning("The account could not be opened: {}", error);
    _cloud.NoteNotReached();
  }
  if (!error.empty() || SignedInWith() != proof.provider) co_return;  // or was left meanwhile
  _cloud.Open(login->session);
  _cloud.Sync({}, look);
}

// Another player may have taken over. Where nobody answered, or the session has ended, the next
// save, or look at the game, tries anew.
void VostrelPlayFab::SignInAgain() {
  const bool isTriedAnew = !_cloud.IsOpen() && _cloud.Now() == CloudSave::Standing::NotReached;
  if (isTriedAnew || SignedInWith() == Provider::None) Init();
}

void VostrelPlayFab::Upload(const StandaloneSavedData& save, std::function<void()> ended) {
  SignInAgain();
  _cloud.Upload(save, std::move(ended));
}

void VostrelPlayFab::Sync(std::function<void(bool)> done) {
  SignInAgain();
  _cloud.Sync(std::move(done));
}

void VostrelPlayFab::SignOut(Provider except) {
  for (const Provider provider : {Provider::Facebook, Provider::Google}) {
    if (provider != except) SignInOf(provider).SignOut();
  }
  Prefs().Remove(GoogleLoginUserIDKey);
  _cloud.Close();
}

void VostrelPlayFab::SubmitDeletion(const std::string& whose, std::function<void(bool)> done) {
  if (SignedInWith() == Provider::None) return InALaterFrame([done] { done(false); });
  GameClock().Run(DeleteAccount(whose, std::move(done)), this);
}

Routine VostrelPlayFab::DeleteAccount(std::string whose, std::function<void(bool)> done) {
  co_await Until([this] { return !_signIn.IsRunning(); });
  const std::optional<Proof> proof = SignInOf(SignedInWith()).Current();
  // The main menu has not opened it. Nobody is asked about progress that goes.
  if (!_cloud.IsOpen() && proof)
    co_await OpenAccount(*proof, Account::Known, CloudSave::Look::Quietly);
  co_await Until([this] { return !_cloud.IsBusy(); });
  if (PlayerInAccount() != whose) co_return done(false);
  const Reply<BackendAnswer> deleted;
  TheFirebase().SubmitAccDeletion(_cloud.CurrentSession(), deleted);
  co_await deleted.Came();
  if (deleted->Ok()) {
    SignOut();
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
