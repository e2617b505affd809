#include "data/user_data.h"
#include "engine/files/named_fields.h"

// The order in which a player's record is saved.
void UserData::Fields(FieldVisitor& field) {
  FIELDS(Name, AvatarId, isLoggedIn, LastSaveTime, RockArtefactsCounter,
         RestoreLevelNumberAfterLevelList, CurrentLevelNumber, WinLevel, LevelsCompleted,
         MapPointsData);
  FIELDS(PowerUpCounter, PowerUpsState, PowerUpMeter, MinigamesProgress, InGameMinigamesProgress,
         PowerUpsUpgradeLevel, MapLastPosX, MapLastPosY, RoyalCommendation);
  FIELDS(ShowedDialogs, NewQuests, CurrentQuests, CompletedQuests, RandomQuests,
         CurrentRandomQuests, RandomQuestIndex, AllRegularQuestsUsed, AllFixedQuestsUsed,
         LastQuestOnLevel, LastAddedQuestIsFixed);
  FIELDS(InventoryItems, ObstacleItems, ChronicleRunes, ChronicleRunesOnlvl, TotalRunesOnLevel,
         ShieldGamePieceTrigger, Gem, Stars, Badges, Lives, LivesStartCounterTime, Feathers,
         SlotTokens, SpinCounter, NextFreeSpinTimeTicks, TradeTickets, Shields, BluePotionsMeter);
  FIELDS(UpgradesProgress, TributesCount, TributesSending, TributeAchivedlevel, ItemMap,
         UpgradeTreasureChestShownOnMap, JumpMeterx2, StartFillerValue, UpgradeCompass, Resources,
         ChipUpgrades, LastLevelWinTrigger);
  FIELDS(FlashSaleShown, TimedSalesShown, IntroSkipped, BringingHomeTheBeaconCounter,
         ArtefactSetsProgress, ArtefactItems, StartLevelTime, TimeStop);
  FIELDS(TimedMode, AlwaysMode, CustomCursorName, CustomCursor, Fullscreen, AspectRatio,
         AutoDialogs, Tutorials, DirectionArrow, MusicVolume, SoundVolume, VoiceVolume,
         LastVazur3Track, DontShowExitGameWindow, ShowReminderOnExit);
  FIELDS(TutorialsShowed, BadgesStage, gameDayCount, realDayCount, lastLoginDateTicks,
         DailyRewardsTable, DailyRewardWindowShowed, CurrentDailyQuest, ShowTextMarkNEW,
         DailyQuestsQueue, FreeGemsBonus, lastMapDateTicks, lastRessurectDateTicks);
  FIELDS(Extractor, PowerSlots, Sequencer, Spawner, DowsingRod, Lantern, EnterTheGameAmount);
  FIELDS(TimeForLevel, SavedTimeForLevel, TimeEnded, screenWidth, screenHeight, SavedLevel,
         SavedActiveLevelData, IsLevelSaved, IsLevelFinished);
  FIELDS(FacebookID, LastOnlineSaveTimeStamp, Sunburst, ShowAds, randomlevels, randomIndex,
         currentTribute, RandomTributeGemsReward, EyeBallMapOpened, RestartCounter,
         RandomizedPushNotifications, UnlockMapFreeButton, OutOfTime, Resurrections,
         ResurrectionsWithGems, ResurrectionsWithAds, Attempts, player_bought_inapp,
         FlashSaleEndTime);
  FIELDS(RedeemedCodes, AmountOfAditionalLevelTimes, AmountOfAditionalLevelMoves,
         medallionSavingData, ReceivedMedallionsReward, ChristmasUpdateWasActivated,
         HalloweenUpdateWasActivated, GiveRewardForTheUpdate, GiveRewardForTheHalloweenUpdate,
         resetLevel, LinkRewardWasGiven, RewardedAdSpin, DailyQuestDoubleReward, DoubleDailyReward);
  FIELDS(WoodCollectedLog, WoodCollected, TreasureChestsUnlocked, BombsCreated, SequencesCompleted,
         AnalyticEvents, LastLoginDateTicksForEvents, LoginDaysCount, AdsShowed,
         FirstMidLevelAdOffer, ShowBonusOffers, NextSurvwayPopup, SurwayNoCounter,
         ScreenerAgreement, conversionDay, AlreadyExchangedResources,
         lastLoginDateTicksForConversion, IsCurrentLevelTested);
  FIELDS(FirstGemSurveyShowed, GemsSurveyNeglectCounter, ABExperimentActive,
         OutOfMovesScreenerAgreement, OutOfMovesSurveyNeglectCounter, FirstOutOfMovesSurveyShowed,
         MaximizeMillPromocodeUsed, reviewRequestWindowShowed, CustomUserProgress);
  FIELDS(FreezePowerupCount, CurrentVillageMinigame, VillageMinigameLevels,
         VillageMinigameCompleted, MinigameCurrentRewardCount, purchase_made, LastSuperSaleLevel,
         VezuvederResetTicks, VezuvederExtraGame, RovivAraziResetTicks, RovivAraziExtraGame,
         SentSaveTimeStamp);
}
