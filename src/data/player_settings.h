#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "data/save_records.h"
#include "data/user_data.h"
#include "engine/time/side_work.h"

class Preferences;

// A player's profile as the online account keeps it.
struct CloudProfile {
  std::string UserName;
  std::shared_ptr<UserData> UserDataNoLevel;
  int ApplicationVersion = 0, StructureVersion = 0;
};

// For a record that comes from outside.
bool IsPlausible(const UserData& player);
// Brings numbers that no game writes into their range, and drops a saved level that lacks what
// every level has, so that no code behind has to doubt them.
void MendNumbers(UserData& player);

// What a save is to reach. The account gets those that matter, this device as many as it takes. The
// record alone is written anew when the player has got no further.
enum class SaveTo { Record, Device, Account };

// All players of this device and their save: one string in the preferences, and two backups in a
// file of their own. A save that can't be read is kept before anything replaces it, and the player
// is told. One of a newer game stays as it is: this run keeps nothing.
//
// A save copies the record at once. All else happens on another thread, one save after the other; a
// program that dies leaves the old save or the new one.
class QPlayerSettings {
 public:
  using Done = std::function<void(bool success)>;

  std::shared_ptr<UserData> User;  // the current player; a member of `Users` once loaded
  Profiles Users;                  // by name
  OrderedMap<int, MatchLevelInfo> LevelsInfo;  // by number, of the levels that were entered
  Vec2 UserSelectionNorm;  // the profile list when it was last closed: its length, its scroll

  // ---- Saving
  // Calls back in later frames: when the save is written on this device, or can't be, which the
  // player is told; and when its upload to the player's account has ended in one way or the other.
  void Save(SaveTo where = SaveTo::Account, Done written = {}, std::function<void()> uploaded = {});
  bool IsWritten() const { return _saves.IsDone(); }
  void WaitForSaves() const { _saves.Wait(); }
  void CreateLocalBackUp();  // after a win or purchase; never replaces one that is further on
  void CreateUpgradeVersionBackUp(const StandaloneSavedData& save);
  void SyncTheGame(const Done& done);
  void OnLogoutSaveUpdate();

  // ---- Loading
  void LoadLocal();
  std::string Stored(std::string_view key) const;  // the save string or a backup; "" without one
  std::optional<StandaloneSavedData> StoredSave() const;  // read anew; nothing when damaged
  // Takes over a save string. False, and nothing changes, when it can't be read.
  bool LoadSettingsFromString(const std::string& saveString);
  void RewriteCustomUserData(const CloudProfile& remote);
  void OnMapLoadComplete(const MatchLevelInfo& level) { LevelsInfo[level.LevelNumber] = level; }
  void ResetSettings();         // one new player called "default"
  bool ForgetDeletedAccount();  // removes its player alone, from the backups too

  // ---- Players
  void AddUser(const std::string& name, bool clearsettings);  // does not make it the current one
  void RemoveUser(const std::string& name) { Users.Remove(name); }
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
  int GetUpgradeProgressCount() const;  // buildings that stand
  const TributeElement& DueTribute() const;
  bool IsAllItemsCollected() const;  // for the due tribute
  void CheckNewUpgrade();            // a paid tribute opens a building, once a level was played
  bool CheckLockedUpgradeForTribute(int tributes);
  void GiveGemsForTribute();
  OrderedMap<ItemType, int> GetItemsNeeded() const;  // what levels should hide for the player
  int IsEnoughItems(ItemType itemType, int itemsNeeded) const;  // how many are missing

 private:
  StandaloneSavedData MakeRecord() const;
  void Write(std::string_view key, StandaloneSavedData save,
             const SideWork<int>::Done& written = {});
  void TellIfNothingIsKept();
  void Answer(int problem, const Done& done);
  void Adopt(StandaloneSavedData&& save);

  SideWork<int> _saves;             // each ends with 0, or the `errno` of what has failed
  bool _knowsOfFailure = false;     // the player, that nothing can be saved at the moment
  std::optional<int> _backupLevel;  // that the won level's backup has reached, once it was read
};

void TellThatNothingIsKept(int problem);  // the `errno` of what has failed

QPlayerSettings& Settings();
Preferences& Backups();  // kept apart, so that one fault never takes both
UserData& Player();      // the current player; a blank one before there is any

// Puts the player's data and the catalogue into the start of the game.
void ConnectPlayerData();
