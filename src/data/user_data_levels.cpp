#include <algorithm>
#include <charconv>
#include <cmath>
#include <numeric>

#include "app/services.h"
#include "app/ui_consts.h"
#include "data/game_data.h"
#include "data/level_in_play.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "engine/machine/platform.h"

namespace {

constexpr int kFirstReplayedLevel = 11;  // the levels before it teach the game
constexpr int kFirstOfSecondBlock = 31;

// Sets every value of the enumeration; a negative `None` comes last.
template <class Key, class Value>
void SetAll(OrderedMap<Key, Value>& map, Value value) {
  map.clear();
  for (const EnumName& name : NamesOf(Key())) {
    if (name.value >= 0) map[static_cast<Key>(name.value)] = value;
  }
  if (NamesOf(Key()).front().value < 0) map[Key::None] = value;
}

void AppendShuffled(std::vector<int>& list, int first, int last) {
  std::vector<int> block(static_cast<std::size_t>(std::max(0, last - first + 1)));
  std::iota(block.begin(), block.end(), first);
  GameRandom().Shuffle(block);
  list.insert(list.end(), block.begin(), block.end());
}

}  // namespace

void UserData::SetDefaults() {
  AvatarId = 1;
  CurrentLevelNumber = 1;
  MapLastPosX = 18.64681f;
  MapLastPosY = 23.70441f;
  MapPointData first;
  first.Id = "1";
  first.State = 1;
  first.AnimationShowed = true;
  MapPointsData = {{first.Id, first}};
  randomlevels.resize(static_cast<std::size_t>(Catalogue().LevelFilesCount));
  std::iota(randomlevels.begin(), randomlevels.end(), 1);
  RoyalCommendation = 5;
  SavedLevel = -1;
  ResurrectionsWithGems = 1;

  Lives = Consts::MAX_LIVES_COUNT;
  Feathers = Consts::START_FEATHERS_COUNT;
  SlotTokens = Consts::START_TOKENS_COUNT;
  TradeTickets = Consts::START_TICKETS_COUNT;
  Gem = Consts::START_GEMS_COUNT;
  Resources = {{ResourceType::Gold, 0}, {ResourceType::Wood, 0}, {ResourceType::Stone, 0}};
  for (int chip = 0; chip < 5; ++chip) ChipUpgrades[chip] = 0;
  SetAll(PowerUpCounter, Consts::START_POWERUP_COUNT);
  SetAll(PowerUpsState, -1);
  SetAll(PowerUpsUpgradeLevel, 0);
  SetAll(PowerUpMeter, 0.0f);
  SetAll(MinigamesProgress, 0);
  SetAll(InGameMinigamesProgress, 0);

  const std::int64_t now = LocalTicks();
  lastLoginDateTicks = lastLoginDateTicksForConversion = now;
  LastLoginDateTicksForEvents = now - kTicksPerDay;
  gameDayCount = realDayCount = 1;
  CurrentDailyQuest = {};
  CurrentDailyQuest.RequiredAmount = 3;  // levels to win
  CurrentDailyQuest.Reward.Amount1 = 6;  // gems
  CurrentDailyQuest.ValidToTicks = now + kTicksPerDay;
  currentTribute.UpgradeName = "empty";
  CurrentVillageMinigame = EMinigameType::None;
  AppendShuffled(RandomizedPushNotifications, 0, Consts::PUSH_NOTIFICATIONS_COUNT - 1);

  MusicVolume = 0.55f;
  SoundVolume = 0.5f;
  VoiceVolume = 0.78f;
  AlwaysMode = AutoDialogs = Tutorials = DirectionArrow = ShowBonusOffers = true;
  ShowAds = FreeGemsBonus = true;

  ShieldGamePieceTrigger = BringingHomeTheBeaconCounter = -1;
  DontShowExitGameWindow = true;
  screenWidth = static_cast<int>(UIConsts::DESIGN_RESOLUTION.x);
  screenHeight = static_cast<int>(UIConsts::DESIGN_RESOLUTION.y);
}

// ---- The order of the levels

int UserData::GetNeededRandomLevelIndex() {
  // Levels released since the player began follow in their order.
  while (std::ssize(randomlevels) < Catalogue().LevelFilesCount) {
    randomlevels.push_back(static_cast<int>(randomlevels.size()) + 1);
  }
  const auto at = static_cast<std::size_t>(std::max(0, CurrentLevelNumber - 1));
  while (at >= randomlevels.size()) {
    const std::size_t before = randomlevels.size();
    AddRandomLevels();
    if (randomlevels.size() == before) return 0;
  }
  return randomlevels[at];
}

void UserData::AddRandomLevels() {
  const int last = Catalogue().LevelFilesCount;
  AppendShuffled(randomlevels, kFirstReplayedLevel, std::min(last, kFirstOfSecondBlock - 1));
  AppendShuffled(randomlevels, kFirstOfSecondBlock, last);
  randomIndex = 0;
}

void UserData::AddNewRandomLevels() {
  const auto at = static_cast<std::size_t>(std::max(0, CurrentLevelNumber - 1));
  std::vector<int> levels(at);
  std::iota(levels.begin(), levels.end(), 1);
  if (at < randomlevels.size()) levels.push_back(randomlevels[at]);
  AppendShuffled(levels, Consts::PREV_MAIN_LEVELS_COUNT, Consts::LEVELS_COUNT);
  AppendShuffled(levels, kFirstReplayedLevel, Consts::PREV_MAIN_LEVELS_COUNT - 1);
  randomlevels = std::move(levels);
  randomIndex = 0;
}

// ---- Winning a level

void UserData::OnWinLevel(const std::string& id, int, bool, int) {
  if (!TheLevelInPlay().NoteWin(*this)) return ClearSavedLevel();
  ThePlayerServices().reportWin({.level = id,
                                 .outOfTime = OutOfTime,
                                 .resurrections = Resurrections,
                                 .attempts = Attempts,
                                 .additionalTimes = AmountOfAditionalLevelTimes,
                                 .timedMode = TimedMode});
  for (const auto& [type, count] : InGameMinigamesProgress) MinigamesProgress[type] += count;
  ClearSavedLevel();

  Resurrections = ResurrectionsWithAds = Attempts = RestartCounter = 0;
  ResurrectionsWithGems = 1;
  AmountOfAditionalLevelTimes = 0;
  OutOfTime = false;
  FreeGemsBonus = WinLevel = true;
  ++NextSurvwayPopup;
  CurrentDailyQuest.Count(DailyQuestType::Win_X_levels, 1);
  Settings().CreateLocalBackUp();

  if (ThePlayerServices().isCheating()) return;
  const auto played =
      std::clamp<std::ptrdiff_t>(CurrentLevelNumber - 1, 0, std::ssize(randomlevels));
  std::fill_n(randomlevels.begin(), played, 0);
}

void UserData::ClearSavedLevel() {
  TheLevelInPlay().NoteCleared(*this);
  ChronicleRunesOnlvl.clear();
  EyeBallMapOpened = IsLevelSaved = IsLevelFinished = false;
  SavedLevel = -1;
  SavedActiveLevelData = {};
  InGameMinigamesProgress.clear();
  StartFillerValue = 1;
}

void UserData::SetNewTimer(int timerTime, int difficulty) {
  TimeForLevel = timerTime;
  if (CurrentLevelNumber <= Catalogue().LevelFilesCount) return;
  constexpr float kChange[] = {0.25f, 0.18f, 0.1f};
  if (difficulty < 1 || difficulty > 3) {
    LogInfo("no difficulty for this level");
    return;
  }
  const int change = static_cast<int>(static_cast<float>(timerTime) * kChange[difficulty - 1]);
  TimeForLevel += GameRandom().Range(0, 2) == 0 ? change : -change;
}

void UserData::MakeTheMinigameCompleted(EMinigameType type, int count) {
  InGameMinigamesProgress[type] += count;
}

// ---- The map of levels

int UserData::GetMaxLevel() const {
  int most = 1;
  for (const auto& [key, point] : MapPointsData) {
    int level = 0;
    std::from_chars(key.data(), key.data() + key.size(), level);
    most = std::max(most, level);
  }
  return most;
}

bool UserData::IsAllBadgesCollected() const {
  for (int level = 1; level <= 200; ++level) {
    const MapPointData* point = MapPointsData.Find(std::to_string(level));
    if (!point || !point->Badge) return false;
  }
  return true;
}

bool UserData::IsAllLevelsCompleted() const {
  const MapPointData* last = MapPointsData.Find("200");
  return last && last->State > 1;
}

// ---- The rest

void UserData::AddAnalyticsEvent(const std::string& eventName, bool, bool justAdd) {
  if (Contains(AnalyticEvents, eventName)) return;
  AnalyticEvents.push_back(eventName);
  if (!justAdd) TheServices().analytics->Report(eventName);
}

void UserData::SetMatchBoardData(std::shared_ptr<::MatchBoardData> data,
                                 const BadgeStatistic* goals) {
  _matchBoardData = std::move(data);
  _goals = goals;
}

float UserData::GetBadgePoints() const {
  return _goals ? ::GetBadgePoints(*_goals, CurrentLevelNumber) : 0;
}
