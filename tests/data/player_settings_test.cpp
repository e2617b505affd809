/*
 * Checks how player settings are saved, backed up, loaded after damage and brought up from older
 * versions. Many tests change Player() and save, or write a prepared text into Prefs, and then
 * call Restart, which throws the settings away and loads them again, so that what they check has
 * really been stored. Saves are finished in the background, so WaitForSaves comes before a test
 * touches the files, and NextFrame before it expects callbacks. AccountOfTest stands in for the
 * online account, and SavedFilesTest adds real files.
 */
#include "data/player_settings.h"

#include <unistd.h>

#include <filesystem>

#include "app/events/event_manager.h"
#include "data/save_codec.h"
#include "data/save_migration.h"
#include "engine/machine/user_files.h"
#include "engine/scene/scene_tree.h"
#include "tests/data/player_fixture.h"

namespace {

std::string StoredText(std::string_view key) {
  return GZipHelper::Decompress(Settings().Stored(key)).value_or("");
}

// Counts and removes the notices shown since the last call
int Notices() {
  int count = 0;
  // DestroyNow has to remove the notice at once, or Find would return the same one for ever.
  while (Object* notice = GameManager::Instance()->GetObject().Find("Notice(Clone)")) {
    Scenes().DestroyNow(notice);
    ++count;
  }
  return count;
}

// Keeps the callback of each upload instead of calling it, so that a test decides when an upload
// ends.
class AccountOfTest : public BackendClient {
 public:
  void Upload(const StandaloneSavedData&, std::function<void()> ended) override {
    uploads.push_back(std::move(ended));
  }
  void MakeRollBackData() override { ++rollBacks; }
  bool HoldsThisGame() const override { return true; }

  std::vector<std::function<void()>> uploads;
  int rollBacks = 0;
};

}  // namespace

using PlayerSettingsTest = PlayerTest;

TEST_F(PlayerSettingsTest, TheFirstStartLeavesASave) {
  Prefs().RemoveAll();
  Restart();
  EXPECT_EQ(Player().Name, "default");
  EXPECT_EQ(Prefs().GetInt("SettingsVersion"), 108);
  Player().Gem = 77;
  Prefs().SetString("SystemLanguage", "German");  // chosen for the whole device
  Settings().AddUser("Ann", false);
  Settings().AddUser("Ann", false);
  EXPECT_EQ(Prefs().GetString("SystemLanguage"), "German");
  Settings().Save();
  Restart();
  EXPECT_EQ(Player().Gem, 77);
  EXPECT_EQ(Settings().Users.size(), 2u);
}

TEST_F(PlayerSettingsTest, AWonLevelsBackupNeverGoesBack) {
  Player().CurrentLevelNumber = 9;
  Settings().CreateLocalBackUp();
  const std::string kept = Backups().GetString("TX_backup");
  // Level 8 is below the 9 in the backup, so nothing is written. An equal level is enough to
  // replace it, which the changed gems show below.
  Player().CurrentLevelNumber = 8;
  Settings().CreateLocalBackUp();
  EXPECT_EQ(Backups().GetString("TX_backup"), kept);
  Player().CurrentLevelNumber = 9;
  Player().Gem = 5;
  Settings().CreateLocalBackUp();
  EXPECT_NE(Backups().GetString("TX_backup"), kept);

  // A player with less progress gets a backup too, for example after a purchase.
  const std::string withoutBo = Backups().GetString("TX_backup");
  Settings().AddUser("Bo", false);
  Settings().ChangeUser("Bo");
  Settings().CreateLocalBackUp();
  EXPECT_NE(Backups().GetString("TX_backup"), withoutBo);
}

TEST_F(PlayerSettingsTest, TheBackupReplacesAnUnreadableSave) {
  Notices();
  Player().Gem = 31;
  Settings().CreateLocalBackUp();
  // Four ways to be unreadable: no users at all, JSON that stops half way, an empty user list and
  // a level of 200000. Each replaces the save, so the 31 gems can only come from the backup.
  for (const std::string& text :
       {std::string("{}"), std::string(R"({"Users":)"),
        std::string(R"({"Users":{"_keys":[],"_values":[]}})"),
        std::string(R"({"Users":{"_keys":["A"],"_values":[{"CurrentLevelNumber":200000}]}})")}) {
    Prefs().SetString("Thornvex Mobile", GZipHelper::Compress(text));
    Restart();
    EXPECT_EQ(Player().Gem, 31) << text;
  }
  Prefs().SetString("Thornvex Mobile", "nonsense");
  Restart();
  EXPECT_EQ(Player().Gem, 31);
  EXPECT_EQ(Notices(), 5);
}

// Uses real files, as a start of the game does
class SavedFilesTest : public PlayerTest {
 protected:
  SavedFilesTest() {
    TakeUserFolder(folder);
    Open();
  }
  ~SavedFilesTest() override {
    Prefs().Open("");
    Backups().Open("");
    TakeUserFolder("");
    std::filesystem::remove_all(folder);
  }
  void Open() {
    Prefs().Open(file);
    Backups().Open(UserFilePath("backups"));
  }
  void StartAnew() {
    Settings().WaitForSaves();
    Open();
    Restart();
  }
  std::string Content() const { return ReadFileAt(file).value_or(""); }
  // Waits first, so that a save still in the queue cannot overwrite the content under test.
  void Write(const std::string& content) const {
    Settings().WaitForSaves();
    ASSERT_TRUE(WriteFileAt(file, content));
  }

  // The process id keeps test programs that run at the same time apart. file is built from folder
  // and so has to stay below it.
  const std::string folder = testing::TempDir() + fmt::format("saves_{}", getpid());
  const std::string file = folder + "/preferences";
};

TEST_F(SavedFilesTest, DamageCostsAtMostTheLastLevel) {
  Notices();
  Player().CurrentLevelNumber = 40;
  Prefs().SetString("SystemLanguage", "German");
  Settings().CreateLocalBackUp();
  Settings().Save();
  Settings().WaitForSaves();
  const std::string whole = Content();
  std::string damagedText = whole;
  // Flips one bit of the stored save: the key has 15 characters, so 40 characters on lies in the
  // text after it.
  damagedText[whole.find("Thornvex Mobile") + 40] ^= 1;
  for (const std::string& content : {damagedText, std::string(), std::string(5000, '\0')}) {
    Write(content);
    StartAnew();
    EXPECT_EQ(Player().CurrentLevelNumber, 40);
  }
  EXPECT_EQ(Notices(), 3);
  for (const char* kept : {".damaged-1", ".damaged-2", ".damaged-3"}) {
    EXPECT_TRUE(std::filesystem::exists(file + kept));
  }
  std::string damagedLine = whole;
  damagedLine[whole.find(" SystemLanguage") - 1] ^= 1;
  Write(damagedLine);
  StartAnew();
  EXPECT_EQ(Player().CurrentLevelNumber, 40);
  EXPECT_EQ(Notices(), 0) << "the save itself is undamaged";
}

TEST_F(SavedFilesTest, ASaveOfANewerGameStaysAsItIs) {
  Settings().Save();
  std::string text = StoredText("Thornvex Mobile");
  // This has to match what the game writes. If its version is raised, find no longer hits and
  // replace throws.
  const std::string version = "\"ApplicationVersion\":108";
  text.replace(text.find(version), version.size(), "\"ApplicationVersion\":109");
  Prefs().SetString("Thornvex Mobile", GZipHelper::Compress(text));
  Prefs().Flush();
  const std::string newer = Content();
  int asked = 0;
  ThePlayerServices().askForUpdate = [&] { ++asked; };
  ThePlayerServices().prepareStore = [] {
    EXPECT_FALSE(ReadUserFile("preferences")) << "the store would finish unsaved payments";
  };
  StartAnew();
  EXPECT_EQ(asked, 1);
  Settings().Save();
  Settings().WaitForSaves();
  EXPECT_EQ(Content(), newer);
}

TEST_F(PlayerSettingsTest, ImpossibleNumbersAreClamped) {
  // An upgrade that is too high is brought down to 3, but a saved level with impossible numbers is
  // dropped whole: 0 stars or 60000 runes lose the level, while 3 stars and 5 runes keep it.
  Player().ChipUpgrades[4] = 2'000'000'000;
  const struct {
    std::size_t stars;
    int runes;
    bool isKept;
  } levels[] = {{3, 5, true}, {0, 5, false}, {3, 60'000, false}};
  for (const auto& [stars, runes, isKept] : levels) {
    // Fetched anew in each pass, because Restart replaces the settings that own the level.
    MatchBoardSaveData& level = Player().SavedActiveLevelData.BoardData;
    level.Scores.StarPointsNeeded.assign(stars, 100);
    level.BadgeStatistic.ItemsInStonesTotal = runes;
    Player().IsLevelSaved = true;
    Player().SavedLevel = 7;
    Settings().Save();
    Restart();
    EXPECT_EQ(Player().IsLevelSaved, isKept) << stars << " stars, " << runes << " runes";
  }
  EXPECT_EQ(Player().ChipUpgrades.Get(4), 3);
}

TEST_F(PlayerSettingsTest, ASaveWithoutItsPlayerUsesTheFirst) {
  Settings().AddUser("Ann", false);
  Settings().RemoveUser("default");
  Settings().Save();
  Restart();
  EXPECT_EQ(Player().Name, "Ann");
  Settings().ChangeUser("Bob");
  EXPECT_EQ(Player().Name, "Ann");

  Settings().RemoveUser("Ann");
  // This save holds no players, which loading answers with the backup. Once the backups are gone
  // too, a new default player is made.
  Settings().Save();
  Restart();
  EXPECT_EQ(Player().Name, "Ann") << "an earlier start made a backup";
  Settings().RemoveUser("Ann");
  Settings().Save();
  Settings().WaitForSaves();
  Backups().RemoveAll();
  Restart();
  EXPECT_EQ(Player().Name, "default");
}

TEST_F(PlayerSettingsTest, EverySaveCallsBackOnce) {
  auto owned = std::make_unique<AccountOfTest>();
  AccountOfTest& account = *owned;
  ThePlayerServices().backend = std::move(owned);
  std::vector<bool> answers;
  int uploads = 0;
  const auto save = [&] {
    Settings().Save(
        SaveTo::Account, [&](bool success) { answers.push_back(success); }, [&] { ++uploads; });
    EXPECT_EQ(uploads, 0);
    Settings().WaitForSaves();
    NextFrame();
  };
  save();
  save();
  EXPECT_EQ(answers, (std::vector{true, true})) << "nobody waits for the account";
  for (const auto& ended : account.uploads) ended();
  EXPECT_EQ(uploads, 0) << "an upload is reported in a later frame";
  NextFrame();
  // exchange sets the count back to 0, which the check inside save needs when it runs again below.
  EXPECT_EQ(std::exchange(uploads, 0), 2);

  // /dev/null is no folder, so nothing can be written below it and the saves fail.
  Prefs().Open("/dev/null/preferences");
  Notices();
  Settings().Save();
  Settings().WaitForSaves();
  Settings().Save();
  Settings().WaitForSaves();
  NextFrame();
  EXPECT_EQ(Notices(), 1) << "once is enough";
  // This save has a callback, so its failure is shown again although one notice was already given.
  save();
  EXPECT_FALSE(answers.back());
  EXPECT_EQ(Notices(), 1) << "but the caller waited for this save";
  Prefs().Open("");
  save();
  EXPECT_TRUE(answers.back());
}

TEST_F(PlayerSettingsTest, ADeletedAccountTakesOnlyItsOwnPlayerAlong) {
  for (const char* name : {"Ann", "Bo"}) Settings().AddUser(name, false);
  Settings().RemoveUser("default");
  Settings().ChangeUser("Ann");
  Settings().Save();
  Settings().CreateLocalBackUp();
  ThePlayerServices().backend = std::make_unique<AccountOfTest>();
  // Removes the current player, Ann, from the save and from the backup. The second call does the
  // same to Bo and leaves nobody, so a new default is made.
  EXPECT_TRUE(Settings().ForgetDeletedAccount());
  for (const char* key : {"Thornvex Mobile", "TX_backup"}) {
    EXPECT_EQ(StoredText(key).find("Ann"), std::string::npos);
    EXPECT_NE(StoredText(key).find("Bo"), std::string::npos);
  }
  EXPECT_EQ(Player().Name, "Bo");
  EXPECT_TRUE(Settings().ForgetDeletedAccount());
  EXPECT_EQ(Player().Name, "default") << "there is always a player";
}

TEST_F(PlayerSettingsTest, TheAccountsProfileLeavesTheOtherPlayersWhereTheyAre) {
  Settings().AddUser("Ann", false);
  const auto take = [](const std::string& name) {
    const auto remote = std::make_shared<UserData>();
    remote->Name = name;
    remote->Gem = 500;
    Settings().RewriteCustomUserData({name, remote, 108, 108});
    EXPECT_EQ(Player().Name, name);
    return Player().Gem;
  };
  // The current player is overwritten and the unknown Zoe is added, but Ann, who is here already
  // and not current, keeps her own 10 gems.
  EXPECT_EQ(take("default"), 500);
  EXPECT_EQ(take("Zoe"), 500);
  EXPECT_EQ(take("Ann"), 10) << "she may have more progress here";
  EXPECT_EQ(Settings().Users.size(), 3u);
}

// ---- Saves of older releases

TEST_F(PlayerSettingsTest, OldSavesAreBroughtUpToDate) {
  // Builds a save of the given version with one player, Ann, and starts from it. Other saves and
  // backups are removed first, so the name Ann shows that this text was read.
  const auto load = [this](int version, const std::string& player) {
    Prefs().RemoveAll();
    Backups().RemoveAll();
    Prefs().SetString(
        "Thornvex Mobile",
        GZipHelper::Compress(R"({"Users":{"_keys":["Ann"],"_values":[{"Name":"Ann",)" + player +
                             R"(}]},"CurrentUser":"Ann","StructureVersion":)" +
                             std::to_string(version) + "}"));
    Restart();
    ASSERT_EQ(Player().Name, "Ann") << log;
  };

  load(-3, R"("CurrentLevelNumber":7,"LevelsCompleted":6,"SavedLevel":-1,"randomlevels":[1,2])");
  // Both level numbers move up by two. SavedLevel is left out of this, as its -1 would otherwise
  // become 1.
  EXPECT_EQ(Player().CurrentLevelNumber, 9);
  EXPECT_EQ(Player().LevelsCompleted, 8);
  EXPECT_EQ(Player().SavedLevel, -1);
  EXPECT_EQ(Player().randomlevels, (std::vector{1, 2, 41, 42}));
  EXPECT_TRUE(Player().DirectionArrow);

  // A level far beyond the list
  load(84, R"("CurrentLevelNumber":60,"randomlevels":[1,2,3])");
  EXPECT_EQ(Player().randomlevels.size(), 61u + 71u + 31u);

  // The flags of saved cells
  load(86, R"("CurrentLevelNumber":20,"SavedActiveLevelData":{"Cells":{"_keys":[5,6],"_values":[)"
           R"({"Locked":true},{"Visible":true,"Enabled":true}]}})");
  // The third letter is Locked, and Visible and Enabled fill the first and fourth. Flags that the
  // old save leaves out become F.
  EXPECT_EQ(Player().SavedActiveLevelData.Cells.Find(5)->Letters(), "FFTFFFF");
  EXPECT_EQ(Player().SavedActiveLevelData.Cells.Find(6)->Letters(), "TFFTFFF");

  load(93, R"("CurrentLevelNumber":3,"ChronicleRunes":[29,29,30],"ShowAds":false,)"
           R"("CompletedQuests":["A","QUESTS.TitleText_Halloween"])");
  EXPECT_TRUE(Player().resetLevel);
  EXPECT_EQ(Player().GetItemsCount(ItemType::CronicleRune1), 2);
  EXPECT_TRUE(Player().purchase_made);
  EXPECT_EQ(Player().CompletedQuests, std::vector<std::string>{"A"});
  EXPECT_NE(StoredText("TX_backup_version").find("\"StructureVersion\":102"), std::string::npos);

  load(104, R"("CurrentLevelNumber":2,"randomlevels":[115,30])");
  // 30 is kept and 115 is replaced by a number from 11 to 111, so the check gives a range instead
  // of a value.
  EXPECT_EQ(Player().randomlevels[1], 30);
  EXPECT_GE(Player().randomlevels[0], 11);
  EXPECT_LE(Player().randomlevels[0], 111);
  EXPECT_FALSE(Player().resetLevel);
}

TEST_F(PlayerSettingsTest, UpgradingAnOldSaveMakesSecondCopies) {
  auto owned = std::make_unique<AccountOfTest>();
  AccountOfTest& account = *owned;
  ThePlayerServices().backend = std::move(owned);
  StandaloneSavedData save;
  save.StructureVersion = 94;
  UpgradeToCurrent(save, {});
  // Counts the copies made over the whole way from 94, so a step that asks for one more changes
  // the sum of 7.
  EXPECT_EQ(account.rollBacks, 1 + 4 + 2);
}
