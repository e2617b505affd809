#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "data/save_records.h"
#include "data/user_data.h"

class Preferences;
template <class Result>
class SideWork;

// A player's profile as the online account keeps it.
struct CloudProfile {
  std::string UserName;
  std::shared_ptr<UserData> UserDataNoLevel;
  int ApplicationVersion = 0, StructureVersion = 0;
};

// Checks a record that comes from outside.
bool IsPlausible(const UserData& player);
// Clamps numbers that no game would write, and drops a saved level that lacks what every level
// has, so that later code needs no checks.
void MendNumbers(UserData& player);

// Record: this device, without a new save time (no progress was made). Device: with one.
// Account: also uploads.
enum class SaveTo { Record, Device, Account };

// All players of this device and their save: one string in the preferences, and two backups in a
// separate file. An unreadable save is copied before anything replaces it, and the player is
// told. A save of a newer release stays as it is: this run then saves nothing.
//
// Saving copies the record at once. The rest runs on another thread, one save after the other;
// if the program dies, either the old save or the new one remains.
class QPlayerSettings {
 public:
  using Done = std::function<void(bool success)>;

  QPlayerSettings();

  std::shared_ptr<UserData> User;  // the current player; a member of `Users` once loaded
  Profiles Users;                  // by name
  OrderedMap<int, MatchLevelInfo> LevelsInfo;  // by number, of the levels that were entered
  Vec2 UserSelectionNorm;  // length and scroll position of the profile list when last closed

  // ---- Saving
  // Calls back in later frames: `written` when this device has the save or can't write it,
  // which the player is told; `uploaded` when the account's upload has succeeded or failed.
  void Save(SaveTo where = SaveTo::Account, Done written = {}, std::function<void()> uploaded = {});
  bool IsWritten() const;
  void WaitForSaves() const;
  void CreateLocalBackUp();  // after a win or purchase; never replaces one with more progress
  void CreateUpgradeVersionBackUp(const StandaloneSavedData& save);
  void SyncTheGame(const Done& done);
  void OnLogoutSaveUpdate();

  // ---- Loading
  void LoadLocal();
  std::string Stored(std::string_view key) const;         // the save or a backup; "" without one
  std::optional<StandaloneSavedData> StoredSave() const;  // reads it again; nullopt if damaged
  // Loads a save string. Returns false, and changes nothing, if it can't be read.
  bool LoadSettingsFromString(const std::string& saveString);
  void RewriteCustomUserData(const CloudProfile& remote);
  void OnMapLoadComplete(const MatchLevelInfo& level) { LevelsInfo[level.LevelNumber] = level; }
  void ResetSettings();         // one new player called "default"
  bool ForgetDeletedAccount();  // removes only its player, from the backups too

  // ---- Players
  void AddUser(const std::string& name, bool clearsettings);  // does not make it the current one
  void RemoveUser(const std::string& name);
  void ChangeUser(const std::string& name);

  // ---- The current player's options. The caller saves.
  void SetMusicVolume(float volume);
  void SetSoundVolume(float volume);
  void SetVoiceVolume(float volume) { User->VoiceVolume = volume; }
  void SetAutoDialogs(bool isOn) { User->AutoDialogs = isOn; }
  void SetTutorials(bool isOn) { User->Tutorials = isOn; }
  void SetDirectionArrow(bool isOn) { User->DirectionArrow = isOn; }
  void SetMode(bool asksEachTime) { User->AlwaysMode = !asksEachTime; }
  void SetTimedMode(bool isTimed) { User->TimedMode = isTimed; }
  void SetShowOffers(bool isOn) { User->ShowBonusOffers = isOn; }

  // ---- The village (village_queries.cpp)
  static constexpr int kBuilt = 99;
  int GetUpgradeProgress(const std::string& id) const;  // -1: locked, 0: may be built
  void SetUpgradeProgress(const std::string& id, int state) { User->UpgradesProgress[id] = state; }
  UpgradeName GetUpgradeTypeByName(std::string_view name) const;
  bool IsFullyUpgradeDazezudar() const;
  bool IsAllUpgradesUnlocked() const;
  int GetUpgradeProgressCount() const;  // finished buildings
  const TributeElement& DueTribute() const;
  bool IsAllItemsCollected() const;  // for the due tribute
  void CheckNewUpgrade();            // unlocks a paid tribute's building, once a level was played
  bool CheckLockedUpgradeForTribute(int tributes);
  void GiveGemsForTribute();
  OrderedMap<ItemType, int> GetItemsNeeded() const;  // what levels should hide for the player
  int IsEnoughItems(ItemType itemType, int itemsNeeded) const;  // how many are missing

 private:
  StandaloneSavedData MakeRecord() const;
  void Write(std::string_view key, StandaloneSavedData save,
             std::function<void(int problem)> written = {});
  void TellIfNothingIsKept();
  void Answer(int problem, const Done& done);
  void Adopt(StandaloneSavedData&& save);

  std::shared_ptr<SideWork<int>> _saves;  // each returns 0, or the `errno` if it failed
  bool _knowsOfFailure = false;           // the player was told that saving fails
  std::optional<int> _backupLevel;        // level number in the backup, once that was read
};

void TellThatNothingIsKept(int problem);  // the `errno` of the failure

QPlayerSettings& Settings();
Preferences& Backups();  // a separate file, so that one fault never destroys both
UserData& Player();      // the current player; an empty one before the first is loaded

// Registers the start steps that load the catalogue and the player's data.
void ConnectPlayerData();
