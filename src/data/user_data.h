#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "data/save_records.h"
#include "engine/basics/slot_map.h"

struct MatchBoardData;
struct UpgradeItem;

// Everything that the game remembers about one player. The rest of the game reads and changes it
// directly, and saves it at the moments that matter.
//
// Fields are saved under these names, in the order of user_data_fields.cpp. A field that an
// older save lacks keeps the value given here; a new player also gets the values of
// `SetDefaults`. Times are ticks of the local clock.
struct UserData {
  // --- The profile
  std::string Name;
  int AvatarId = 0;
  bool isLoggedIn = false;
  std::int64_t LastSaveTime = -1;
  std::int64_t LastOnlineSaveTimeStamp = 0;  // of the account's copy that this progress continues
  std::int64_t SentSaveTimeStamp = 0;        // of the copy sent last, whether it arrived or not
  bool CustomUserProgress = false;           // a service code has changed the level

  // --- Progress over the levels
  int CurrentLevelNumber = 0;  // the level to play next, from 1
  int LevelsCompleted = 0;
  bool WinLevel = false;             // won since the village last checked
  bool LastLevelWinTrigger = false;  // the level that just ended was won
  int RestoreLevelNumberAfterLevelList = 0;
  OrderedMap<std::string, MapPointData> MapPointsData;  // by level number
  std::vector<int> randomlevels;  // level file of each level number; 0 once it is played
  int randomIndex = 0;            // levels played of the last block of `randomlevels`
  float MapLastPosX = 0, MapLastPosY = 0;
  int Stars = 0;  // of the last finished level
  int Badges = 0, BadgesStage = 0;
  float RoyalCommendation = 0;
  int Lives = 0;
  std::int64_t LivesStartCounterTime = 0;

  // --- The level being played
  int StartLevelTime = 0;                       // seconds played
  int TimeForLevel = 0, SavedTimeForLevel = 0;  // seconds allowed; left on a saved level's clock
  bool TimeStop = false, TimeEnded = false, OutOfTime = false;
  int Attempts = 0, RestartCounter = 0;
  int Resurrections = 0, ResurrectionsWithGems = 0, ResurrectionsWithAds = 0;
  float AmountOfAditionalLevelTimes = 0;
  int AmountOfAditionalLevelMoves = 0;
  bool resetLevel = false;  // the level must start from its beginning
  bool IsCurrentLevelTested = false;
  std::vector<ItemType> ObstacleItems;  // the level's bag: found there, not yet used
  std::vector<int> ChronicleRunesOnlvl;
  int TotalRunesOnLevel = 0;
  bool EyeBallMapOpened = false;
  bool Sunburst = false;       // the jump meter is charged
  float StartFillerValue = 1;  // fill of the jump meter at the start
  OrderedMap<EMinigameType, int> InGameMinigamesProgress;

  // --- A saved level in progress
  int SavedLevel = 0;  // -1: none
  bool IsLevelSaved = false, IsLevelFinished = false;
  SavedLevelData SavedActiveLevelData;

  // --- Possessions
  int Gem = 0, Feathers = 0, SlotTokens = 0, TradeTickets = 0, FreezePowerupCount = 0;
  OrderedMap<ResourceType, float> Resources;
  OrderedMap<ItemType, int> InventoryItems;
  float Shields = 0;

  // --- Power-ups and special chips
  OrderedMap<PowerUpType, int> PowerUpsState;  // below 0: locked
  OrderedMap<PowerUpType, int> PowerUpCounter, PowerUpsUpgradeLevel;
  OrderedMap<PowerUpType, float> PowerUpMeter;  // 0 to 1
  float BluePotionsMeter = 0;
  OrderedMap<int, int> ChipUpgrades;  // level by chip: gold, wood, stone, power-up, jump

  // --- The village
  OrderedMap<std::string, int> UpgradesProgress;  // by building: 0 may be built, 99 is built
  int TributesCount = 0, TributesSending = 0, TributeAchivedlevel = 0;
  TributeElement currentTribute;
  int RandomTributeGemsReward = 0;
  int conversionDay = 1, AlreadyExchangedResources = 0;
  std::int64_t lastLoginDateTicksForConversion = 0;
  // Bonuses of finished buildings
  bool ItemMap = false, UpgradeTreasureChestShownOnMap = false, JumpMeterx2 = false;
  bool UpgradeCompass = false, Extractor = false, PowerSlots = false, Sequencer = false;
  bool Spawner = false, DowsingRod = false;

  // --- Quests: by name, random ones by id
  std::vector<std::string> NewQuests, CurrentQuests, CompletedQuests;
  SlotMap<int, Quest> RandomQuests;  // by the index of their template
  std::vector<int> CurrentRandomQuests;
  int RandomQuestIndex = 0;
  bool AllRegularQuestsUsed = false, AllFixedQuestsUsed = false, LastAddedQuestIsFixed = false;
  int LastQuestOnLevel = 0;
  DailyQuest CurrentDailyQuest;
  std::vector<DailyQuest> DailyQuestsQueue;
  bool ShowTextMarkNEW = false;

  // --- Daily rewards and medallions
  std::vector<DailyReward> DailyRewardsTable;
  std::int64_t lastLoginDateTicks = 0;  // of the last claim
  int gameDayCount = 0, realDayCount = 0;
  bool DailyRewardWindowShowed = false, DoubleDailyReward = false, DailyQuestDoubleReward = false;
  MedallionSavingData medallionSavingData;
  bool ReceivedMedallionsReward = false;

  // --- Minigames
  OrderedMap<EMinigameType, int> MinigamesProgress;
  ::EMinigameType CurrentVillageMinigame{};
  OrderedMap<EMinigameType, int> VillageMinigameLevels;
  bool VillageMinigameCompleted = false;
  int MinigameCurrentRewardCount = 0;
  int SpinCounter = 0;
  std::int64_t NextFreeSpinTimeTicks = 0;
  bool RewardedAdSpin = false;
  std::int64_t VezuvederResetTicks = 0, RovivAraziResetTicks = 0;
  bool VezuvederExtraGame = false, RovivAraziExtraGame = false;

  // --- Shop, sales, adverts
  bool ShowAds = false, purchase_made = false, player_bought_inapp = false;
  bool FlashSaleShown = false;
  std::int64_t FlashSaleEndTime = 0;
  std::vector<std::string> TimedSalesShown, RedeemedCodes;
  int LastSuperSaleLevel = 0;
  bool FreeGemsBonus = false, FirstMidLevelAdOffer = false, LinkRewardWasGiven = false;
  bool UnlockMapFreeButton = false, MaximizeMillPromocodeUsed = false;
  bool reviewRequestWindowShowed = false;
  std::int64_t lastMapDateTicks = 0, lastRessurectDateTicks = 0;
  int AdsShowed = 0;

  // --- Surveys and seasons
  int NextSurvwayPopup = 0, SurwayNoCounter = 0;
  bool ScreenerAgreement = false, OutOfMovesScreenerAgreement = false;
  std::int64_t FirstDaySurveyTime = 0;  // not saved
  bool FirstGemSurveyShowed = false, FirstOutOfMovesSurveyShowed = false;
  int GemsSurveyNeglectCounter = 0, OutOfMovesSurveyNeglectCounter = 0;
  bool ABExperimentActive = false;
  bool ChristmasUpdateWasActivated = false, HalloweenUpdateWasActivated = false;
  bool GiveRewardForTheUpdate = false, GiveRewardForTheHalloweenUpdate = false;

  // --- What the player has seen
  std::vector<std::string> TutorialsShowed, ShowedDialogs;
  std::vector<std::string> TutorialsUnread;  // shown, but too briefly to be read; not saved
  bool IntroSkipped = false;
  std::vector<int> RandomizedPushNotifications;

  // --- Options
  float MusicVolume = 0, SoundVolume = 0, VoiceVolume = 0;
  bool AutoDialogs = false, Tutorials = false, DirectionArrow = false, ShowBonusOffers = false;
  bool TimedMode = false, AlwaysMode = false;
  bool CustomCursor = false;
  std::string CustomCursorName, LastVazur3Track;
  bool ShowReminderOnExit = false;

  // --- Counted for analytics
  std::vector<std::string> AnalyticEvents;  // each is sent only once
  std::int64_t LastLoginDateTicksForEvents = 0;
  int LoginDaysCount = 0, EnterTheGameAmount = 0;
  bool WoodCollectedLog = false;
  int WoodCollected = 0, TreasureChestsUnlocked = 0, BombsCreated = 0, SequencesCompleted = 0;

  // --- Only for the saves of other releases; the game doesn't use them
  int RockArtefactsCounter = 0, ShieldGamePieceTrigger = 0, BringingHomeTheBeaconCounter = 0;
  int Lantern = 0, screenWidth = 0, screenHeight = 0;
  std::vector<ItemType> ChronicleRunes;
  OrderedMap<std::string, bool> ArtefactSetsProgress;
  OrderedMap<ItemType, int> ArtefactItems;
  bool Fullscreen = false, AspectRatio = false, DontShowExitGameWindow = false;
  std::string FacebookID;

  void Fields(FieldVisitor& field);

  void SetDefaults();  // a new player's start

  // --- Levels (user_data_levels.cpp)
  bool IsCurrentLevelSaved() const { return SavedLevel > 0 && SavedLevel == CurrentLevelNumber; }
  // The level file to play. After the last one, levels repeat in shuffled blocks.
  int GetNeededRandomLevelIndex();
  void AddRandomLevels();
  void AddNewRandomLevels();  // replaces the order after the current level, for older saves
  // `id` is the number of the level that now follows, as text. A level counts only once.
  void OnWinLevel(const std::string& id, int starsCount = 0, bool badge = false, int points = 0);
  void ClearSavedLevel();
  // Varies the time of replayed levels at random: the easier the level, the more.
  void SetNewTimer(int timerTime, int difficulty);
  void MakeTheMinigameCompleted(EMinigameType type, int count);
  int GetMaxLevel() const;
  bool IsAllBadgesCollected() const;
  bool IsAllLevelsCompleted() const;
  void AddAnalyticsEvent(const std::string& eventName, bool sendToAppsFlyer = false,
                         bool justAdd = false);  // only once per player

  // The current board and its goals. The board sets them, and they live as long as it does.
  void SetMatchBoardData(std::shared_ptr<::MatchBoardData> data, const BadgeStatistic* goals);
  const std::shared_ptr<::MatchBoardData>& MatchBoardData() const { return _matchBoardData; }
  float GetBadgePoints() const;  // how complete the board is, 0 to 100

  // --- Possessions (user_data_items.cpp). Gold, wood and stone are resources. As an item,
  // `Gem` is counted and removed as gold; gems have their own functions. None checks a price.
  int GetGemsCount() const { return Gem; }
  void AddGems(int amount, bool showAnim = true);
  void AddGemsWithoutMessage(int amount) { Gem += amount; }
  void RemoveGems(int amount);
  // Counts the whole group if the item isn't owned.
  int GetItemsCount(ItemType type, ItemGroup itemGroup = ItemGroup::None) const;
  int GetItemsCount(std::string_view itemName) const;  // of an item, a group or "BuyAllUpgrades"
  void AddItem(ItemType type, int count);
  bool RemoveItem(ItemType type, int count);  // returns whether some remain
  void AddItemByGroup(std::string_view group, int count);
  void RemoveItemByGroup(std::string_view group, int count);
  void RemoveResource(ItemType type, int amount);
  void AddResourceEvent(ResourceType resourceType);
  void TryAddItemsForBombAndFirstQuest(ItemType itemType, int itemsNeeded);
  void CopyItemsToInventory();  // from the level's bag
  void RemoveResourcesForUpgrade(const UpgradeItem& upgrade);
  void ReceiveBonusForUpgrade(const UpgradeItem& upgrade);

  // --- Quests (user_data_quests.cpp)
  bool SetActiveNextQuest();  // returns false if there is none, or if three are active
  bool SetNextQuest(QuestType questType);
  bool SetNextRandomQuest();
  void AddRandomQuestToList();
  void RemoveRandomQuestFromList(const std::string& id);  // and adds another
  bool AddQuest(const std::string& id);
  bool IsCanCompleteQuest(const std::string& id) const;
  void CompleteQuest(std::string id);  // takes the required items; the caller pays the reward
  void RemoveItemsForQuest(const std::string& id);
  bool CheckQuestsCompleted(QuestType questType) const;

  // --- What was seen, and daily rewards (user_data_rewards.cpp)
  bool IsTutorialShowed(std::string_view id) const;
  void SetTutorialShowed(const std::string& id);
  void SetTutorialUnread(const std::string& id);  // shown again if the player leaves the game now
  void RemoveTutorialFromShowed(std::string_view id);
  bool IsDialogShowed(std::string_view dialogName) const;
  void SetDialogShowed(const std::string& dialogName);
  bool IsTimedSaleShown(std::string_view itemName) const;
  void SetTimedSaleShowed(const std::string& itemName);
  bool NeedShowDailyRewards() const;
  bool IsAllDailyRewardsCollected() const;
  void RefreshDailyRewardsTable();  // unlocks the next day when it is due
  void GenerateNewDailyRewardsTable();

 private:
  int CountFor(const QuestRequiredItem& item) const;

  std::shared_ptr<::MatchBoardData> _matchBoardData;
  const BadgeStatistic* _goals = nullptr;
};
