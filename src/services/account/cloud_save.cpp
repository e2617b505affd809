#include "services/account/cloud_save.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/save_codec.h"
#include "engine/basics/log.h"
#include "engine/machine/platform.h"
#include "services/account/out_of_sync_window_controller.h"
#include "services/net/reply.h"

namespace {

struct Keys {
  std::string main, second;
};
const Keys kCloudKeys{"MainData", "SecondaryData"}, kRollBackKeys{"rbd", "rbd2"};

std::string DeviceId() {
  return LastingGuid("DeviceId");
}

IAccountBackend::Pairs Halves(const Keys& keys, const UserData& player, std::int64_t savedAt) {
  return {{keys.second, GZipHelper::Compress(ToJsonText(PlayfabDataSecondHalf(player)))},
          {keys.main, GZipHelper::Compress(ToJsonText(PlayfabData(player, savedAt, DeviceId())))}};
}

bool HasCopy(const std::optional<StringMap>& data, const Keys& keys) {
  return data && data->contains(keys.main) && data->contains(keys.second);
}

std::optional<PlayfabData> ReadCopy(const StringMap& data, const Keys& keys) {
  auto copy = PlayfabData::Decode(data.at(keys.main), data.at(keys.second));
  if (!copy) LogWarning("SETTING: Error parsing local saved settings object.\n{}", keys.main);
  return copy;
}

SaveFigures FiguresOf(const UserData& player, std::int64_t savedAt) {
  return {savedAt, player.CurrentLevelNumber, player.Gem};
}

// As it is stored, or else as it is played.
SaveFigures LocalFigures() {
  const auto save = Settings().StoredSave();
  const auto* player = save ? save->Users.Find(save->CurrentUser) : nullptr;
  if (player) return FiguresOf(**player, save->SaveTimeStamp);
  LogWarning("While loading error!! the local save is corrupted");
  return FiguresOf(Player(), LocalTicks());
}

}  // namespace

void CloudSave::Open(Session session) {
  Close();
  _session = std::move(session);
  DeviceId();  // made now, so that it is on the disk before a copy carries it
  _state = State::Unseen;
}

void CloudSave::Close() {
  _session = {};
  _state = State::SignedOut;
  alreadySynchronizedData = false;
  ++_signIns;
}

void CloudSave::SaveUserDataToPlayfab(const StandaloneSavedData& save,
                                      std::function<void()> ended) {
  const auto* player = save.Users.Find(save.CurrentUser);
  if (_state != State::InStep || !player) return ended();
  LogInfo("saving data to Playfab");
  _uploader.Store(_session, Halves(kCloudKeys, **player, save.SaveTimeStamp), std::move(ended));
}

// ---- Comparing

void CloudSave::SyncUserData(Done done) {
  if (!done) done = [](bool) {};
  if (!IsOpen() || Syncing()) return InALaterFrame([done, isFine = !IsOpen()] { done(isFine); });
  GameClock().Run(LoadUserData(std::exchange(_state, State::Reading), std::move(done)), this);
}

Routine CloudSave::LoadUserData(State before, Done done) {
  LogInfo("started syncyng");
  const int signIn = _signIns;
  co_await Until([this] { return _uploader.IsIdle(); });
  const Reply<BackendAnswer> read;
  if (signIn == _signIns) {
    Online().accounts->ReadData(_session, read);
    co_await read.Came();
  }
  if (signIn != _signIns) {
    done(false);
  } else if (!read->Ok()) {
    LogWarning("Got error retrieving user data: {}", read->error);
    _state = before;
    done(false);
  } else {
    done(Reconcile(read->data));
  }
}

bool CloudSave::Reconcile(const std::optional<StringMap>& data) {
  if (!data) MakeRollBackData();
  if (!HasCopy(data, kCloudKeys)) {
    LogInfo("PlayFAbData is empty or has no key");
    Settings().Save();  // the next one is the first to be uploaded
    _state = State::InStep;
    return true;
  }
  _state = State::Blocked;
  const std::optional<PlayfabData> remote = ReadCopy(*data, kCloudKeys);
  if (!remote) return false;
  const auto* namesake = Settings().Users.Find(remote->UserName);
  switch (Compare(*remote, DeviceId(), namesake ? **namesake : Player())) {
    case SyncVerdict::GameIsTooOld:
      OutOfSyncWindowController::Make().ShowRestartAppWindow();
      break;
    case SyncVerdict::PlayerChooses:
      ShowOutOfSyncWindow(*remote);
      break;
    case SyncVerdict::SameSave:
      LogInfo("Device still logged in, no syncing required. Save Time {}", Player().LastSaveTime);
      _state = State::InStep;
      break;
    case SyncVerdict::DeviceIsAhead:
      _state = State::InStep;
      Settings().Save();
      break;
  }
  return true;
}

void CloudSave::ShowOutOfSyncWindow(const PlayfabData& remote) {
  _state = State::Choosing;
  OutOfSyncWindowController::Make().OpenForm(
      FiguresOf(*remote.UserDataNoLevel, remote.SaveTimeStamp), LocalFigures(),
      [self = Ref<CloudSave>(this), remote](bool takesRemote) {
        if (self && self->_state == State::Choosing) self->Choose(takesRemote, remote);
      });
}

void CloudSave::Choose(bool takesRemote, PlayfabData remote) {
  if (takesRemote) {
    remote.KeepLevelInProgressOf(Player());
    Settings().RewriteCustomUserData(remote);
  }
  // With a namesake on this device the player is only offered that one: the copy that they wanted
  // stays as it is, and is offered again.
  const bool isSettled = !takesRemote || Settings().User == remote.UserDataNoLevel;
  _state = isSettled ? State::InStep : State::Unseen;
  alreadySynchronizedData = true;  // or the village would ask again
}

// ---- Rolling back

void CloudSave::MakeRollBackData() {
  if (IsOpen()) _uploader.Store(_session, Halves(kRollBackKeys, Player(), LocalTicks()));
}

void CloudSave::GetRollBackSave() {
  if (!IsOpen()) return LogInfo("GetUserData:Not logged in.");
  GameClock().Run(RestoreRollBack(), this);
}

Routine CloudSave::RestoreRollBack() {
  const int signIn = _signIns;
  const Reply<BackendAnswer> read;
  Online().accounts->ReadData(_session, read);
  co_await read.Came();
  if (signIn != _signIns || !read->Ok()) co_return;
  if (!read->data) MakeRollBackData();
  if (!HasCopy(read->data, kRollBackKeys)) co_return;
  std::optional<PlayfabData> copy = ReadCopy(*read->data, kRollBackKeys);
  if (!copy) co_return;

  LogInfo("Got Rollback data");
  copy->KeepLevelInProgressOf(Player());
  Settings().Users[copy->UserName] = copy->UserDataNoLevel;
  Settings().ChangeUser(copy->UserName);
  EventManager::OnUserChangedEvent.Call();
  Settings().Save();
  if (GameManager::Flow().GetCurrentScene() != UIConsts::SCENE_ID::MAINMENU) {
    GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::MAINMENU);
  }
}
