#include "services/account/cloud_save.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/notice.h"
#include "data/save_codec.h"
#include "engine/basics/log.h"
#include "engine/machine/platform.h"
#include "engine/time/background_work.h"
#include "services/net/reply.h"

namespace {

struct Keys {
  std::string main, second;
};
const Keys kCloudKeys{"MainData", "SecondaryData"}, kRollBackKeys{"rbd", "rbd2"};

constexpr std::int64_t kDamagedCopy = -2;  // used as the time of a copy that can't be read

IAccountBackend::Pairs Halves(const Keys& keys, const UserData& player, std::int64_t savedAt) {
  return {{keys.second, GZipHelper::Compress(ToJsonText(PlayfabDataSecondHalf(player)))},
          {keys.main, GZipHelper::Compress(
                          ToJsonText(PlayfabData(player, savedAt, LastingGuid("DeviceId"))))}};
}

// Half a copy counts too, as a damaged one.
bool HasCopy(const BackendAnswer& read, const Keys& keys) {
  return read.data->contains(keys.main) || read.data->contains(keys.second);
}

std::optional<PlayfabData> ReadCopy(BackendAnswer read, const Keys& keys) {
  if (!HasCopy(read, keys)) return {};
  auto copy = PlayfabData::Decode((*read.data)[keys.main], (*read.data)[keys.second]);
  if (!copy) LogWarning("SETTING: Error parsing local saved settings object.\n{}", keys.main);
  return copy;
}

SaveFigures FiguresOf(const UserData& player, std::int64_t savedAt) {
  return {player.Name, savedAt, player.CurrentLevelNumber, player.Gem};
}

SaveFigures FiguresOf(const BackendAnswer& read, const std::optional<PlayfabData>& copy) {
  if (copy) return FiguresOf(*copy->UserDataNoLevel, copy->SaveTimeStamp);
  return {"", read.isDamaged || HasCopy(read, kCloudKeys) ? kDamagedCopy : 0};
}

}  // namespace

void CloudSave::Open(const std::string& player, const Proof& proof, const Session& session) {
  Close();
  const bool isReached = !session.ticket.empty();
  if (isReached || player != _visit.player) _visit = {player, proof, session};
  if (!isReached) _visit.standing = Standing::NotReached;
}

void CloudSave::Close() {
  _visit.session = {};
  _visit.standing = Standing::NotTried;
  _latest.reset();
}

// Also closes a question that a slow network brought up too late. A save that is on its way still
// reaches the account.
void CloudSave::Leave(const std::string& player) {
  if (_visit.player != player) return;
  if (_isBusy && !_visit.session.ticket.empty()) {
    _visit.player.clear();
  } else {
    Close();
  }
  if (_question) Scenes().Destroy(&_question->GetObject());
}

const CloudSave::Visit& CloudSave::Mine() const {
  static const Visit none;
  return _visit.player == Player().Name ? _visit : none;
}

void CloudSave::Upload(const StandaloneSavedData& save, std::function<void()> ended) {
  const auto* player = save.Users.Find(save.CurrentUser);
  if (!IsOpen() || !player) return ended();
  _latest = {*player, FiguresOf(**player, save.SaveTimeStamp),
             Halves(kCloudKeys, **player, save.SaveTimeStamp)};
  GameClock().Run(InTurn(Look::ToStore, [ended](bool) { ended(); }), this);
}

void CloudSave::Sync(Done done, Look look) {
  if (!done) done = [](bool) {};
  if (!IsOpen()) return InALaterFrame([done] { done(true); });
  GameClock().Run(InTurn(look, std::move(done)), this);
}

// Runs one request at a time. A save that arrives while the account is being read is stored
// right away, instead of any older one, and its own turn finds nothing left to do.
Routine CloudSave::InTurn(Look look, Done done) {
  const BackgroundWork work;
  while (_isBusy) co_await NextFrame();
  bool success = look == Look::ToStore;
  _isBusy = true;
  if (_latest || (look != Look::ToStore && IsOpen())) co_await Reconcile(look, success);
  _isBusy = false;
  done(success);
}

// A new sign-in is remembered once no question is left: a player who closes the question, or the
// program, is a guest. A save is uploaded even if somebody else plays by then.
Routine CloudSave::Reconcile(Look look, bool& success) {
  const Session session = _visit.session;
  const Reply<BackendAnswer> read;
  Online().accounts->ReadData(session, read);
  co_await read.Came();
  const bool isLeft = session != (_latest ? _visit.session : CurrentSession());
  success = read->Ok() && read->data && !isLeft;
  if (isLeft) co_return;
  std::optional<Save> save = std::exchange(_latest, std::nullopt);
  if (!read->Ok()) co_return TakeFailure(*read);
  if (!read->data) {
    MakeRollBackData();
    co_return TakeFailure({.error = "the answer has no data"});
  }

  const std::optional<PlayfabData> copy = ReadCopy(*read, kCloudKeys);
  const std::shared_ptr<UserData> player = save ? save->player : Settings().User;
  _visit.held = FiguresOf(*read, copy);
  if (copy && copy->ApplicationVersion > Consts::APP_VERSION) {
    _visit.standing = Standing::GameIsTooOld;
  } else if (!HasGoneOnFromHeld(*player)) {
    _visit.standing = copy ? Standing::OtherProgress : Standing::Damaged;
  } else {
    KeepSignIn(_visit.player, _visit.proof);
    player->LastOnlineSaveTimeStamp = _visit.held->savedAt;
    if (save) co_return co_await Store(std::move(*save), success);
    if (_visit.held->savedAt != player->LastSaveTime) co_return Settings().Save();
    _visit.standing = Standing::Saved;
  }
  if (look == Look::MayAsk && _visit.standing != Standing::Saved) Ask(copy);
}

// Whether the player's progress includes that of the account's copy.
bool CloudSave::HasGoneOnFromHeld(const UserData& player) const {
  const std::int64_t savedAt = _visit.held->savedAt;
  return savedAt == 0 || savedAt == player.LastSaveTime ||
         savedAt == player.LastOnlineSaveTimeStamp || savedAt == player.SentSaveTimeStamp;
}

std::string CloudSave::PlayerInAccount() const {
  return Held() && !Held()->name.empty() ? Held()->name : Player().Name;
}

bool CloudSave::HoldsThisGame() const {
  return Held() && Held()->name == Player().Name && HasGoneOnFromHeld(Player());
}

// Before anything is sent, the player's record on the disk names both this copy and the one that
// the account held: the program may end before the answer arrives.
Routine CloudSave::Store(Save save, bool& success) {
  const Session session = _visit.session;
  const Reply<BackendAnswer> stored;
  save.player->SentSaveTimeStamp = save.figures.savedAt;
  Settings().Save(SaveTo::Record);
  co_await Until([] { return Settings().IsWritten(); });
  if (session != _visit.session) co_return;
  Online().accounts->WriteData(session, save.halves, stored);
  co_await stored.Came();
  success = stored->Ok();
  if (success) save.player->LastOnlineSaveTimeStamp = save.figures.savedAt;
  if (session != _visit.session) co_return;
  if (!success) co_return TakeFailure(*stored);
  LogInfo("Successfully updated user data");
  _visit.held = save.figures;
  _visit.standing = Standing::Saved;
}

void CloudSave::TakeFailure(const BackendAnswer& answer) {
  LogWarning("The account was not brought up to date: {}", answer.error);
  if (!_visit.held) KeepSignIn(_visit.player, _visit.proof);  // no question was asked
  if (answer.isSignedOut) Close();
  _visit.standing = Standing::NotReached;
}

// ---- The player chooses

void CloudSave::Ask(const std::optional<PlayfabData>& copy) {
  if (_question || !IsOpen() || _visit.putOff == _visit.held->savedAt) return;
  _question = &OutOfSyncWindowController::Make();
  if (_visit.standing == Standing::GameIsTooOld) return _question->ShowRestartAppWindow();
  _question->OpenForm(copy ? _visit.held : std::nullopt, FiguresOf(Player(), Player().LastSaveTime),
                      [self = Ref<CloudSave>(this), copy](ProgressChoice choice) {
                        if (self) self->Choose(choice, copy);
                      });
}

// Whether this device has a namesake of the account's player who is signed in to another account.
bool CloudSave::IsInAnotherAccount(const std::string& player) const {
  const std::optional<Proof> signIn = SignInOf(player);
  return Settings().Users.Contains(player) && signIn && signIn->userId != _visit.proof.userId;
}

void CloudSave::Choose(ProgressChoice choice, std::optional<PlayfabData> copy) {
  const std::int64_t savedAt = copy ? copy->SaveTimeStamp : kDamagedCopy;
  if (choice == ProgressChoice::Account && IsInAnotherAccount(copy->UserName)) {
    ShowNotice(copy->UserName + ": " + Localer::GetText("NotAvailableUserName"));
    choice = ProgressChoice::Later;
  }
  if (choice == ProgressChoice::Later) {
    _visit.putOff = savedAt;
    if (!SignInOf(Player().Name)) Close();  // a guest again
    return;
  }
  if (choice == ProgressChoice::Account) {
    copy->KeepLevelInProgressOf(Player());
    copy->UserDataNoLevel->LastOnlineSaveTimeStamp = savedAt;
    Settings().RewriteCustomUserData(*copy);
  } else {
    Player().LastOnlineSaveTimeStamp = savedAt;
  }
  GiveToCurrentPlayer();
  Settings().Save();
}

// A player who is signed in to another account stays there: the village opens that one.
void CloudSave::GiveToCurrentPlayer() {
  KeepSignIn(Player().Name, _visit.proof);
  if (SignInOf(Player().Name) == _visit.proof) {
    _visit.player = Player().Name;
  } else {
    Close();
  }
}

// ---- Rolling back

void CloudSave::MakeRollBackData() {
  if (!IsOpen()) return;
  Online().accounts->WriteData(_visit.session, Halves(kRollBackKeys, Player(), UniversalTicks()),
                               [](const BackendAnswer& stored) {
                                 if (!stored.Ok()) LogWarning("No rollback copy: {}", stored.error);
                               });
}

void CloudSave::GetRollBackSave() {
  if (!IsOpen()) return LogInfo("GetUserData:Not logged in.");
  GameClock().Run(RestoreRollBack(), this);
}

Routine CloudSave::RestoreRollBack() {
  const Session session = _visit.session;
  const Reply<BackendAnswer> read;
  Online().accounts->ReadData(session, read);
  co_await read.Came();
  if (session != CurrentSession() || !read->Ok()) co_return;
  if (!read->data) co_return MakeRollBackData();
  std::optional<PlayfabData> copy = ReadCopy(*read, kRollBackKeys);
  if (!copy) co_return;

  LogInfo("Got Rollback data");
  copy->KeepLevelInProgressOf(Player());
  // Lets the restored copy replace what the account holds now.
  copy->UserDataNoLevel->LastOnlineSaveTimeStamp =
      FiguresOf(*read, ReadCopy(*read, kCloudKeys)).savedAt;
  Settings().Users[copy->UserName] = copy->UserDataNoLevel;
  Settings().ChangeUser(copy->UserName);
  GiveToCurrentPlayer();
  EventManager::OnUserChangedEvent.Call();
  Settings().Save();
  if (GameManager::Flow().GetCurrentScene() != UIConsts::SCENE_ID::MAINMENU) {
    GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::MAINMENU);
  }
}
