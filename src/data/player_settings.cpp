#include "data/player_settings.h"

#include <algorithm>
#include <cerrno>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/notice.h"
#include "app/services.h"
#include "data/game_data.h"
#include "data/level_in_play.h"
#include "data/level_time.h"
#include "data/player_services.h"
#include "data/save_and_load.h"
#include "data/save_codec.h"
#include "data/save_migration.h"
#include "data/stand_in.h"
#include "engine/basics/log.h"
#include "engine/machine/platform.h"
#include "engine/machine/user_files.h"
#include "engine/scene/add_components.h"
#include "engine/time/clock.h"
#include "engine/time/side_work.h"

namespace {

// No real player gets further than this.
constexpr int kMostLevels = 100'000;

bool IsPlausible(const StandaloneSavedData& save) {
  return !save.Users.empty() && std::ranges::all_of(save.Users, [](const auto& user) {
    return user.second && ::IsPlausible(*user.second);
  });
}

// Returns nullopt if the string is damaged or isn't a save.
enum class Upgrade { No, ToCurrent };
std::optional<StandaloneSavedData> ReadSave(const std::string& saveString, Upgrade upgrade) {
  try {
    auto text = GZipHelper::Decompress(saveString);
    if (!text) return {};
    const JsonDocument document(std::move(*text), JsonDocument::Check::None);
    StandaloneSavedData save;
    FromJson(document.Root(), save);
    if (!IsPlausible(save)) return {};
    for (const auto& [name, user] : save.Users) MendNumbers(*user);
    if (upgrade == Upgrade::ToCurrent) UpgradeToCurrent(save, document.Root());
    return save;
  } catch (const std::exception& problem) {  // e.g. it needs more memory than there is
    LogError("SETTINGS: {}", problem.what());
    return {};
  }
}

bool IsFromNewerGame(const StandaloneSavedData& save) {
  return save.ApplicationVersion > Consts::APP_VERSION ||
         save.StructureVersion > Consts::SETTINGS_STRUCTURE_VERSION;
}

}  // namespace

bool IsPlausible(const UserData& player) {
  return player.CurrentLevelNumber >= 0 && player.CurrentLevelNumber <= kMostLevels;
}

void MendNumbers(UserData& player) {
  constexpr int kBestLook = 3, kStars = 3, kMostRunes = 100;
  for (auto& [chip, look] : player.ChipUpgrades) look = std::clamp(look, 0, kBestLook);
  constexpr int kMostCounted = 1'000'000'000;  // leaves room for further counting
  for (int* count :
       {&player.LoginDaysCount, &player.EnterTheGameAmount, &player.WoodCollected,
        &player.TreasureChestsUnlocked, &player.BombsCreated, &player.SequencesCompleted}) {
    *count = std::clamp(*count, 0, kMostCounted);
  }
  const SavedLevelData& level = player.SavedActiveLevelData;
  const bool isSound = level.BoardData.Scores.StarPointsNeeded.size() == kStars &&
                       level.BoardData.BadgeStatistic.ItemsInStonesTotal <= kMostRunes &&
                       level.RunesInUI.size() <= kMostRunes;
  if (player.IsLevelSaved && !isSound) player.ClearSavedLevel();
}

QPlayerSettings& Settings() {
  static QPlayerSettings settings;
  return settings;
}

UserData& Player() {
  static UserData nobody;
  return Settings().User ? *Settings().User : nobody;
}

Preferences& Backups() {
  static Preferences backups;
  return backups;
}

PlayerServices& ThePlayerServices() {
  static PlayerServices services;
  return services;
}

// ---- Saving

void TellThatNothingIsKept(int problem) {
  const bool isFull = problem == ENOSPC || problem == EDQUOT;
  ShowNotice(Localer::GetText(isFull ? "Save.DiskFull" : "Save.Impossible"));
}

QPlayerSettings::QPlayerSettings() : _saves(std::make_shared<SideWork<int>>()) {}

bool QPlayerSettings::IsWritten() const {
  return _saves->IsDone();
}
void QPlayerSettings::WaitForSaves() const {
  _saves->Wait();
}

StandaloneSavedData QPlayerSettings::MakeRecord() const {
  StandaloneSavedData save;
  save.Users = Users;
  save.LevelsInfo = LevelsInfo;
  if (User) save.CurrentUser = User->Name;
  save.UserSelectionNormX = UserSelectionNorm.x;
  save.UserSelectionNormY = UserSelectionNorm.y;
  save.ApplicationVersion = Consts::APP_VERSION;
  save.StructureVersion = Consts::SETTINGS_STRUCTURE_VERSION;
  return save;
}

namespace {

bool IsBackup(std::string_view key) {
  return key != Consts::APP_NAME;
}
Preferences& FileOf(std::string_view key) {
  return IsBackup(key) ? Backups() : Prefs();
}

}  // namespace

void QPlayerSettings::Write(std::string_view key, StandaloneSavedData save,
                            std::function<void(int problem)> written) {
  for (auto& [name, user] : save.Users) user = std::make_shared<UserData>(*user);  // a snapshot
  const auto write = [key = std::string(key), save = std::move(save)] {
    Preferences& file = FileOf(key);
    if (key == Consts::APP_NAME) file.SetInt("SettingsVersion", Consts::APP_VERSION);
    file.SetString(key, GZipHelper::Compress(ToJsonText(save)));
    return file.Flush() ? 0 : errno;
  };
  _saves->Do(write, std::move(written));
}

void QPlayerSettings::Save(SaveTo where, Done written, std::function<void()> uploaded) {
  TheLevelInPlay().Store([&] {
    const StandaloneSavedData save = MakeRecord();
    if (where != SaveTo::Record && User && !User->isLoggedIn) {
      User->LastSaveTime = save.SaveTimeStamp;
    }
    Write(Consts::APP_NAME, save,
          [this, written = std::move(written)](int problem) { Answer(problem, written); });
    if (where != SaveTo::Account) return;
    TheAccount().Upload(save, [uploaded = std::move(uploaded)] {
      if (uploaded) GameClock().AfterUnscaled(0, uploaded);
    });
  });
}

void QPlayerSettings::Answer(int problem, const Done& done) {
  const bool wasTold = std::exchange(_knowsOfFailure, problem != 0);
  if (problem != 0 && (!wasTold || done)) TellThatNothingIsKept(problem);
  if (done) done(problem == 0);
}

void QPlayerSettings::CreateLocalBackUp() {
  if (!_backupLevel) {
    const auto backup = ReadSave(Stored(Consts::BACKUP_NAME), Upgrade::No);
    const auto* player = backup ? backup->Users.Find(User->Name) : nullptr;
    _backupLevel = player ? (*player)->CurrentLevelNumber : 0;
  }
  if (User->CurrentLevelNumber < *_backupLevel) return;
  _backupLevel = User->CurrentLevelNumber;
  Write(Consts::BACKUP_NAME, MakeRecord());
}

void QPlayerSettings::CreateUpgradeVersionBackUp(const StandaloneSavedData& save) {
  Write(Consts::BACKUP_NAME_VERSION, save);
  TheAccount().MakeRollBackData();
}

void QPlayerSettings::SyncTheGame(const Done& done) {
  TheAccount().Sync([done](bool success) {
    if (done) done(success);
  });
}

void QPlayerSettings::OnLogoutSaveUpdate() {
  if (!User || !std::exchange(User->isLoggedIn, false)) return;
  Save();
}

// ---- Loading

std::string QPlayerSettings::Stored(std::string_view key) const {
  WaitForSaves();
  return FileOf(key).GetString(key, Prefs().GetString(key));  // older releases kept backups there
}

void QPlayerSettings::LoadLocal() {
  bool isLost = Prefs().Has(kDamagedFileKey);
  Prefs().Remove(kDamagedFileKey);
  for (std::string_view key :
       {Consts::APP_NAME, Consts::BACKUP_NAME, Consts::BACKUP_NAME_VERSION}) {
    const std::string text = Stored(key);
    if (text.empty()) continue;
    if (LoadSettingsFromString(text)) {
      if (key != Consts::APP_NAME) {
        ShowNotice(Localer::GetText("Save.Restored", User->CurrentLevelNumber));
      }
      if (!Backups().Has(Consts::BACKUP_NAME)) CreateLocalBackUp();  // keeps it in two files
      return TellIfNothingIsKept();
    }
    isLost = true;
    LogError("SETTING: Error parsing local backup settings object.\n{}", key);
    if (Prefs().HasFile()) KeepCopyOf(UserFilePath(IsBackup(key) ? "backups" : "preferences"));
  }
  ResetSettings();
  if (isLost) {
    LogInfo("SETTINGS: Error loading StandaloneSavedData, creating new settings.");
    ShowNotice(Localer::GetText("Save.Lost"));
  } else {
    LogInfo("SETTINGS: No saved settings found. Creating new settings.");
    Write(Consts::APP_NAME, MakeRecord());
    SyncTheGame({});  // the player's account may have a save
  }
  TellIfNothingIsKept();
}

// Checks at the start, and not after hours of play.
void QPlayerSettings::TellIfNothingIsKept() {
  _saves->Do([] { return Prefs().Flush() ? 0 : errno; },
             [this](int problem) { Answer(problem, {}); });
}

std::optional<StandaloneSavedData> QPlayerSettings::StoredSave() const {
  return ReadSave(Stored(Consts::APP_NAME), Upgrade::No);
}

bool QPlayerSettings::LoadSettingsFromString(const std::string& saveString) {
  auto save = ReadSave(saveString, Upgrade::ToCurrent);
  if (!save) return false;
  const bool isFromNewerGame = IsFromNewerGame(*save);
  if (isFromNewerGame) {
    LogError("New version avialable. Please update the application.");
    // This run saves nothing from here on, and the store finds no payments to finish.
    Prefs().Open("");
    Backups().Open("");
    TakeUserFolder("");
  }
  Adopt(std::move(*save));
  if (isFromNewerGame) ThePlayerServices().askForUpdate();
  return true;
}

void QPlayerSettings::Adopt(StandaloneSavedData&& save) {
  Users = std::move(save.Users);
  LevelsInfo = std::move(save.LevelsInfo);
  UserSelectionNorm = {save.UserSelectionNormX, save.UserSelectionNormY};
  ChangeUser(Users.Contains(save.CurrentUser) ? save.CurrentUser : Users.begin()->first);

  // Every other run asks once more before the game ends.
  User->ShowReminderOnExit = GetUpgradeProgress("Casino") >= 0 && !User->ShowReminderOnExit;
  if (GameManager* game = GameManager::Instance()) game->isNeedReminder = User->ShowReminderOnExit;
  SyncTheGame({});
}

void QPlayerSettings::RewriteCustomUserData(const CloudProfile& remote) {
  StandaloneSavedData save;
  save.Users[remote.UserName] = remote.UserDataNoLevel;
  if (!IsPlausible(save)) return LogError("SETTINGS: the account's profile is damaged");
  save.StructureVersion = remote.StructureVersion;
  UpgradeToCurrent(save, {});

  LogInfo("Rewriting data. current username:  {}remote: {}", Player().Name, remote.UserName);
  // Another player of that name may have more progress here, which is compared later.
  const bool isPlaying = User && User->Name == remote.UserName;
  if (isPlaying || !Users.Contains(remote.UserName)) {
    Users[remote.UserName] = remote.UserDataNoLevel;
  }
  ChangeUser(remote.UserName);
  EventManager::OnUserChangedEvent.Call();
  if (GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::MAINMENU) return;
  GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VILLAGE);
}

void QPlayerSettings::ResetSettings() {
  Users.clear();
  LevelsInfo.clear();
  AddUser(kStandIn, true);
  ChangeUser(kStandIn);
}

bool QPlayerSettings::ForgetDeletedAccount() {
  if (TheAccount().HoldsThisGame()) Users.Remove(User->Name);
  if (Users.empty()) {
    ResetSettings();
  } else if (!Users.Contains(User->Name)) {
    ChangeUser(Users.begin()->first);
  }
  WaitForSaves();
  for (std::string_view backup : {Consts::BACKUP_NAME, Consts::BACKUP_NAME_VERSION}) {
    Prefs().Remove(backup);  // older releases kept them there
  }
  Backups().Remove(Consts::BACKUP_NAME_VERSION);
  Write(Consts::BACKUP_NAME, MakeRecord());
  _backupLevel = User->CurrentLevelNumber;
  Save(SaveTo::Device);
  return _saves->LastResult() == 0;
}

// ---- Players

void QPlayerSettings::AddUser(const std::string& name, bool clearsettings) {
  const bool isKnown =
      std::ranges::any_of(Users, [&](const auto& entry) { return entry.second->Name == name; });
  if (isKnown) return;
  auto user = std::make_shared<UserData>();
  user->Name = name;
  user->SetDefaults();
  Users[name] = user;
  if (GameManager* game = GameManager::Instance(); game && clearsettings) game->FirstSession = true;
  TheServices().analytics->Report(clearsettings ? "tutorial_first_open"
                                                : "zz_001_010_avatar_chosen");
}

void QPlayerSettings::RemoveUser(const std::string& name) {
  TheAccount().SignOut(name);  // or the next player of that name would be signed in
  Users.Remove(name);
}

void QPlayerSettings::ChangeUser(const std::string& name) {
  const auto* user = Users.Find(name);
  if (!user) {
    LogError("SETTINGS: there is no player \"{}\"", name);
    return;
  }
  if (User != *user) TheLevelInPlay().Leave();  // the level stays with the player who began it
  User = *user;
  _backupLevel.reset();
  ThePlayerServices().prepareStore();
  SetMusicVolume(User->MusicVolume);
  SetSoundVolume(User->SoundVolume);
}

void QPlayerSettings::SetMusicVolume(float volume) {
  User->MusicVolume = volume;
  MusicManager::SetMusicVolume(volume, 0);
}

void QPlayerSettings::SetSoundVolume(float volume) {
  User->SoundVolume = volume;
  MusicManager::SetSoundVolume(volume);
}

// ---- Access for `src/app`

namespace {

class StoreOfThisDevice final : public PlayerStore {
 public:
  void Save(std::function<void()> uploaded) override {
    if (TheLevelInPlay().IsRunning()) {
      return Settings().Save(SaveTo::Account, {}, std::move(uploaded));
    }
    // Between levels, progress is saved when it is made. Looking away and leaving add none, so the
    // save keeps its time: the question which progress to keep shows it.
    Settings().Save(SaveTo::Record);
    Sync([uploaded = std::move(uploaded)](bool) {
      if (uploaded) uploaded();
    });
  }
  void WaitForSaves() override { Settings().WaitForSaves(); }
  void Sync(Done done) override { Settings().SyncTheGame(done); }

  int CurrentLevelNumber() const override { return Player().CurrentLevelNumber; }
  int LevelsCompleted() const override { return Player().LevelsCompleted; }
  bool IsLevelWon() const override { return Player().WinLevel; }
  bool IsLevelFinished() const override { return Player().IsLevelFinished; }
  bool IsLevelRunning() const override { return TheLevelInPlay().IsRunning(); }
  void LeaveLevel() override { TheLevelInPlay().Leave(); }
  float MusicVolume() const override { return Player().MusicVolume; }
  float SoundVolume() const override { return Player().SoundVolume; }
  float VoiceVolume() const override { return Player().VoiceVolume; }
  std::string LastVazur3Track() const override { return Player().LastVazur3Track; }
  void SetLastVazur3Track(const std::string& track) override { Player().LastVazur3Track = track; }
};

}  // namespace

void ConnectPlayerData() {
  TheServices().player = std::make_unique<StoreOfThisDevice>();
  ADD_COMPONENTS(ComponentTypes(), SaveAndLoad, TypeHolder);
  AtStart(StartStep::Content, [] { Catalogue().Load(); });
  AtStart(StartStep::PlayerData, [] {
    Backups().Open(UserFilePath("backups"));
    Settings().LoadLocal();
    GameManager::Instance()->GetObject().AddComponent<LevelTime>();
  });
}
