#include "services/account/playfab_data.h"

#include <memory>
#include <utility>

#include "app/consts.h"
#include "data/save_codec.h"

namespace {

template <class... Member>
void Reset(Member&... members) {
  ((members = Member()), ...);
}

template <class Half>
bool Read(std::string_view saveString, Half& half) {
  auto text = GZipHelper::Decompress(saveString);
  if (!text) return false;
  const JsonDocument document(std::move(*text));
  if (!document.Ok() || !document.Root().IsObject()) return false;
  FromJson(document.Root(), half);
  return true;
}

}  // namespace

PlayfabDataSecondHalf::PlayfabDataSecondHalf(const UserData& player)
    : userName(player.Name),
      dailyRewardTable(player.DailyRewardsTable),
      ShowedDialogs(player.ShowedDialogs),
      CompletedQuests(player.CompletedQuests),
      TutorialsShowed(player.TutorialsShowed),
      AnalyticEvents(player.AnalyticEvents) {}

void PlayfabDataSecondHalf::Fields(FieldVisitor& field) {
  field("userName", userName);
  field("dailyRewardTable", dailyRewardTable);
  field("ShowedDialogs", ShowedDialogs);
  field("CompletedQuests", CompletedQuests);
  field("TutorialsShowed", TutorialsShowed);
  field("AnalyticEvents", AnalyticEvents);
}

PlayfabData::PlayfabData(const UserData& player, std::int64_t savedAt, std::string device)
    : CloudProfile{player.Name, std::make_shared<UserData>(player), Consts::APP_VERSION,
                   Consts::SETTINGS_STRUCTURE_VERSION},
      SaveTimeStamp(savedAt),
      DevideID(std::move(device)) {
  MakeDataHolistic({});
  UserData& copy = *UserDataNoLevel;
  copy.SetMatchBoardData(nullptr, nullptr);
  copy.SavedLevel = -1;
  Reset(copy.SavedActiveLevelData, copy.SavedTimeForLevel, copy.IsLevelSaved, copy.IsLevelFinished);
  Reset(copy.isLoggedIn, copy.RewardedAdSpin, copy.IsCurrentLevelTested, copy.ABExperimentActive,
        copy.MinigameCurrentRewardCount, copy.LastSuperSaleLevel, copy.VezuvederExtraGame,
        copy.RovivAraziExtraGame);
}

void PlayfabData::Fields(FieldVisitor& field) {
  field("UserName", UserName);
  field("UserDataNoLevel", UserDataNoLevel);
  field("SaveTimeStamp", SaveTimeStamp);
  field("DevideID", DevideID);
  field("ApplicationVersion", ApplicationVersion);
  field("StructureVersion", StructureVersion);
}

std::optional<PlayfabData> PlayfabData::Decode(std::string_view main, std::string_view second) {
  PlayfabData copy;
  PlayfabDataSecondHalf lists;
  if (!Read(main, copy) || !Read(second, lists) || !copy.UserDataNoLevel) return std::nullopt;
  if (copy.UserName.empty() || copy.UserName != copy.UserDataNoLevel->Name) return std::nullopt;
  if (copy.SaveTimeStamp < 0 || !IsPlausible(*copy.UserDataNoLevel)) return std::nullopt;
  copy.MakeDataHolistic(std::move(lists));
  return copy;
}

void PlayfabData::MakeDataHolistic(PlayfabDataSecondHalf second) {
  UserData& copy = *UserDataNoLevel;
  copy.DailyRewardsTable = std::move(second.dailyRewardTable);
  copy.ShowedDialogs = std::move(second.ShowedDialogs);
  copy.CompletedQuests = std::move(second.CompletedQuests);
  copy.TutorialsShowed = std::move(second.TutorialsShowed);
  copy.AnalyticEvents = std::move(second.AnalyticEvents);
}

void PlayfabData::KeepLevelInProgressOf(const UserData& player) {
  UserData& copy = *UserDataNoLevel;
  if (copy.Name != player.Name || copy.CurrentLevelNumber != player.CurrentLevelNumber) return;
  copy.SavedActiveLevelData = player.SavedActiveLevelData;
  copy.SavedTimeForLevel = player.SavedTimeForLevel;
  copy.SavedLevel = player.SavedLevel;
  copy.IsLevelSaved = player.IsLevelSaved;
  copy.IsLevelFinished = player.IsLevelFinished;
  // As in every stored save, the copy's stock counts as holding the level's takings.
  MatchBoardSaveData& level = copy.SavedActiveLevelData.BoardData;
  level.StartResources = level.CollectedResources;
}

SyncVerdict Compare(const PlayfabData& remote, std::string_view device, const UserData& local) {
  if (remote.ApplicationVersion > Consts::APP_VERSION) return SyncVerdict::GameIsTooOld;
  if (remote.DevideID != device) return SyncVerdict::PlayerChooses;
  const UserData& copy = *remote.UserDataNoLevel;
  if (local.LastSaveTime == copy.LastSaveTime) return SyncVerdict::SameSave;
  // The device has fallen back on a backup, or the profile was begun anew.
  const bool isBehind = local.CurrentLevelNumber < copy.CurrentLevelNumber ||
                        (local.Name == copy.Name && local.LastSaveTime < copy.LastSaveTime);
  return isBehind ? SyncVerdict::PlayerChooses : SyncVerdict::DeviceIsAhead;
}
