#include "services/account/playfab_data.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "app/consts.h"
#include "data/save_codec.h"
#include "engine/files/named_fields.h"

namespace {

template <class... Member>
void Reset(Member&... members) {
  ((members = Member()), ...);
}

// Copies the saved level with all that belongs to it. Levels stay on their device.
void TakeLevelInProgress(UserData& to, const UserData& from) {
  const auto take = [&](auto... member) { ((to.*member = from.*member), ...); };
  using U = UserData;
  take(&U::SavedActiveLevelData, &U::SavedLevel, &U::IsLevelSaved, &U::IsLevelFinished,
       &U::ChronicleRunesOnlvl, &U::StartLevelTime, &U::TimeForLevel, &U::SavedTimeForLevel,
       &U::TimeEnded);
}

constexpr std::size_t kLongestHalf = 4 << 20;

template <class Half>
bool Read(std::string_view saveString, Half& half) {
  auto text = GZipHelper::Decompress(saveString, kLongestHalf);
  if (!text) return false;
  const JsonDocument document(std::move(*text));
  if (!document.Ok() || !document.Root().IsObject()) return false;
  FromJson(document.Root(), half);
  return true;
}

bool IsPlayable(const UserData& player) {
  const int amounts[] = {player.Gem, player.Feathers, player.SlotTokens, player.TradeTickets,
                         player.FreezePowerupCount};
  return IsPlausible(player) && player.CurrentLevelNumber > 0 && std::ranges::min(amounts) >= 0 &&
         std::ranges::all_of(player.InventoryItems,
                             [](const auto& item) { return item.second >= 0; });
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
  FIELDS(userName, dailyRewardTable, ShowedDialogs, CompletedQuests, TutorialsShowed,
         AnalyticEvents);
}

PlayfabData::PlayfabData(const UserData& player, std::int64_t savedAt, std::string device)
    : CloudProfile{player.Name, std::make_shared<UserData>(player), Consts::APP_VERSION,
                   Consts::SETTINGS_STRUCTURE_VERSION},
      SaveTimeStamp(savedAt),
      DevideID(std::move(device)) {
  MakeDataHolistic({});
  UserData& copy = *UserDataNoLevel;
  copy.SetMatchBoardData(nullptr, nullptr);
  TakeLevelInProgress(copy, {});
  copy.SavedLevel = -1;
  Reset(copy.isLoggedIn, copy.RewardedAdSpin, copy.IsCurrentLevelTested, copy.ABExperimentActive,
        copy.MinigameCurrentRewardCount, copy.LastSuperSaleLevel, copy.VezuvederExtraGame,
        copy.RovivAraziExtraGame);
}

void PlayfabData::Fields(FieldVisitor& field) {
  FIELDS(UserName, UserDataNoLevel, SaveTimeStamp, DevideID, ApplicationVersion, StructureVersion);
}

std::optional<PlayfabData> PlayfabData::Decode(std::string_view main, std::string_view second) {
  PlayfabData copy;
  PlayfabDataSecondHalf lists;
  if (!Read(main, copy) || !Read(second, lists) || !copy.UserDataNoLevel) return std::nullopt;
  if (copy.UserName.empty() || copy.UserName != copy.UserDataNoLevel->Name) return std::nullopt;
  if (copy.SaveTimeStamp <= 0 || !IsPlayable(*copy.UserDataNoLevel)) return std::nullopt;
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
  const bool isSame =
      copy.Name == player.Name && copy.CurrentLevelNumber == player.CurrentLevelNumber;
  if (!isSame || !player.IsLevelSaved) return;
  TakeLevelInProgress(copy, player);
  copy.TimedMode = player.TimedMode;
  // As in every stored save, the copy's stock already includes the level's takings.
  MatchBoardSaveData& level = copy.SavedActiveLevelData.BoardData;
  level.StartResources = level.CollectedResources;
}
