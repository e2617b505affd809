#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

#include "app/localization/localer.h"
#include "app/services.h"
#include "data/save_codec.h"
#include "engine/basics/random.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/machine/user_files.h"
#include "engine/time/background_work.h"
#include "services/account/out_of_sync_window_controller.h"
#include "services/account/sign_ins.h"
#include "services/account/vostrel_play_fab.h"
#include "services/net/file_backend.h"
#include "services/net/local_sign_in.h"
#include "tests/services/heard_events.h"
#include "tests/services/named_player.h"
#include "ui/base_ui_controller.h"

using testing::ElementsAre;
using testing::IsEmpty;
namespace fs = std::filesystem;

namespace {

// The real file backend, with calls that can fail or wait.
struct MoodyBackend : FileBackend {
  using FileBackend::FileBackend;

  void SignIn(const Proof& proof, ::Account which, Done done) override {
    if (!Refuses("sign-in", done)) FileBackend::SignIn(proof, which, done);
  }
  void Link(const Session& session, const Proof& proof, Done done) override {
    if (!Refuses("link", done)) FileBackend::Link(session, proof, done);
  }
  void ReadData(const Session& session, Done done) override {
    if (hasNoData) return InALaterFrame([done] { done({}); });
    if (!Refuses("read", done)) FileBackend::ReadData(session, done);
  }
  void WriteData(const Session& session, const Pairs& data, Done done) override {
    writes.push_back(data[0].first + " " + data[1].first);
    if (Refuses("write", done)) return;
    const auto write = [=, this] { FileBackend::WriteData(session, data, done); };
    GameClock().After(writeTime, write);
  }
  bool Refuses(std::string_view call, Done done) const {
    if (failing == call) InALaterFrame([done] { done({.error = "refused"}); });
    return failing == call;
  }

  std::string failing;
  bool hasNoData = false;
  float writeTime = 0;
  std::vector<std::string> writes;
};

class AccountTest : public NamedPlayerTest {
 protected:
  AccountTest() { Connect("ok"); }
  ~AccountTest() override { fs::remove_all(folder); }

  void Connect(const std::string& answer) {
    ServiceSettings settings;
    settings.cloudFolder = folder;
    settings.signInAnswer = answer;
    Online().Connect(settings);
    Online().accounts = std::make_unique<MoodyBackend>(folder);
  }
  static MoodyBackend& Backend() { return static_cast<MoodyBackend&>(*Online().accounts); }
  static VostrelPlayFab& Account() { return VostrelPlayFab::Instance(); }

  static std::string Disk() { return Prefs().GetString(Consts::APP_NAME); }

  void SignIn(Provider provider = Provider::Google) {
    Account().SignIn(provider, [this](SignInEnd end) {
      EXPECT_EQ(end, SignInEnd::SignedIn);
      session = Account().Cloud().CurrentSession();
    });
    Advance(1.2f);
  }
  void Save() {
    MoveCalendar(0.01);
    Settings().Save();
    Advance(0.4f);
  }
  std::optional<bool> Sync() {
    const auto result = std::make_shared<std::optional<bool>>();
    Settings().SyncTheGame([result](bool success) { *result = success; });
    Advance(1);
    return *result;
  }
  StringMap Stored() {
    StringMap stored;
    Backend().FileBackend::ReadData(session,
                                    [&](const BackendAnswer& read) { stored = *read.data; });
    Advance(0.2f);
    return stored;
  }
  PlayfabData CloudCopy() {
    StringMap stored = Stored();
    return PlayfabData::Decode(stored["MainData"], stored["SecondaryData"]).value();
  }
  std::string AccountFile() const { return fmt::format("{}/{}.json", folder, session.ticket); }
  void PutMainData(const std::string& text) {
    Backend().FileBackend::WriteData(session, {{"MainData", text}}, [](const BackendAnswer&) {});
  }
  // As on a device without the player's save.
  void BeginAnew(int gems) {
    Settings().ResetSettings();
    Settings().AddUser("Ann", false);
    Settings().ChangeUser("Ann");
    Settings().RemoveUser("default");
    Player().Gem = gems;
    Player().Tutorials = false;
    Save();
  }
  void Choose(std::string_view button) {
    Tap(button);
    GameInput().FeedText("YES");
    Advance(0.2f);
    Tap("ButtonConfirm");
  }

  Session session;  // of the last sign-in
  const std::string folder = fs::temp_directory_path() / ("cloud-" + NewGuid());
};

}  // namespace

TEST(PlayfabDataTest, TheHalvesHoldTheProfileWithoutItsLevel) {
  UserData ann;
  ann.Name = "Ann";
  ann.ShowedDialogs = {"Intro"};
  ann.TutorialsShowed = {"Tutorial_1"};
  ann.Gem = 77, ann.CurrentLevelNumber = ann.SavedLevel = 5, ann.LastSuperSaleLevel = 40;
  ann.IsLevelSaved = true, ann.TimeForLevel = 300, ann.ChronicleRunesOnlvl = {1, 1};
  const std::string second = GZipHelper::Compress(ToJsonText(PlayfabDataSecondHalf(ann)));
  EXPECT_THAT(second, testing::StartsWith("jAAAAB+L"));
  const std::string mainText = ToJsonText(PlayfabData(ann, 9, "phone"));
  EXPECT_THAT(mainText, testing::Not(testing::HasSubstr("Tutorial_1")));

  const std::string main = GZipHelper::Compress(mainText);
  PlayfabData copy = PlayfabData::Decode(main, second).value();
  const UserData& back = *copy.UserDataNoLevel;
  EXPECT_EQ(back.Gem, 77);
  EXPECT_EQ(back.LastSuperSaleLevel, 0);
  EXPECT_THAT(back.TutorialsShowed, ElementsAre("Tutorial_1"));
  UserData further = ann;
  further.CurrentLevelNumber = further.SavedLevel = 6;
  copy.KeepLevelInProgressOf(further);
  EXPECT_EQ(back.SavedLevel, -1);
  EXPECT_THAT(back.ChronicleRunesOnlvl, IsEmpty()) << "a new board has all of them";
  copy.KeepLevelInProgressOf(ann);
  EXPECT_EQ(back.SavedLevel, 5);
  EXPECT_EQ(back.TimeForLevel, 300);
  EXPECT_EQ(back.ChronicleRunesOnlvl.size(), 2u);

  for (const char* broken :
       {"[]", "{}", R"({"UserName":"Ann")", R"({"UserName":"Ann","UserDataNoLevel":{"Name":"B"}})",
        R"({"UserName":"A","UserDataNoLevel":{"Name":"A","CurrentLevelNumber":-4}})"}) {
    EXPECT_FALSE(PlayfabData::Decode(GZipHelper::Compress(broken), second)) << broken;
  }
  EXPECT_FALSE(PlayfabData::Decode(main, "no save string"));

  const auto isTaken = [&](const UserData& player, const std::string& blanks = "") {
    const std::string text = blanks + ToJsonText(PlayfabData(player, 9, "phone"));
    return PlayfabData::Decode(GZipHelper::Compress(text), second).has_value();
  };
  EXPECT_TRUE(isTaken(ann));
  EXPECT_FALSE(isTaken(ann, std::string(60'000'000, ' '))) << "it would freeze the game";
  UserData debtor = ann, nowhere = ann, cheat = ann;
  debtor.Gem = -2147483648, nowhere.CurrentLevelNumber = 0;
  cheat.InventoryItems[ItemType::CronicleRune1] = -1;
  for (const UserData& hostile : {debtor, nowhere, cheat}) EXPECT_FALSE(isTaken(hostile));
}

// No matter when the program dies, or the player switches away.
TEST_F(AccountTest, APlayerWithOneDeviceIsNeverAskedWhichProgressToKeep) {
  SignIn();
  for (int step = 0; step < 300; ++step) {
    SCOPED_TRACE(step);
    Backend().writeTime = GameRandom().Range(0, 2) * 0.3f;
    Backend().failing = GameRandom().Range(0, 8) == 0 ? "write" : "";
    const int what = GameRandom().Range(0, 6);
    if (what == 0) {
      const std::string disk = Disk();
      Account().Cloud().Close();
      Advance(0.6f);  // requests under way still reach the account
      Prefs().SetString(Consts::APP_NAME, disk);
      Settings().LoadLocal();
    } else if (what == 1) {
      Account().Init();
    } else if (what == 2) {
      Settings().SyncTheGame({});
    } else {
      MoveCalendar(0.01);
      ++Player().Gem;
      Settings().Save();
    }
    Advance(GameRandom().Range(0, 12) * 0.05f);
    ASSERT_FALSE(FindShown("OutOfSyncWIndow"));
  }
  Backend().failing = "";
  MoveCalendar(0.01);
  ++Player().Gem;
  Settings().Save(SaveTo::Device);  // as within a level
  Account().Init();
  Advance(2);
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, Player().Gem);
}

TEST_F(AccountTest, AnotherPlayerOfTheDeviceIsAGuestUntilTheySignIn) {
  SignIn();
  Player().CurrentLevelNumber = 25;
  Save();
  Settings().AddUser("Bo", false);
  Settings().ChangeUser("Bo");
  bool isDeleted = true;
  Account().SubmitDeletion("Bo", [&](bool success) { isDeleted = success; });
  Save();
  Account().Init();
  EXPECT_EQ(Sync(), true);
  EXPECT_FALSE(FindShown("OutOfSyncWIndow"));
  EXPECT_FALSE(isDeleted);
  EXPECT_EQ(Account().SignedInWith(), Provider::None);

  SignIn();
  EXPECT_EQ(TextOf("ServerSave/PlayerName"), "Ann");
  EXPECT_EQ(TextOf("LocalSave/PlayerName"), "Bo");
  Backend().failing = "read";
  Save();
  Backend().failing = "";
  Tap("ButtonClose");
  EXPECT_EQ(Sync(), true);
  EXPECT_FALSE(FindShown("OutOfSyncWIndow")) << "once is enough";
  EXPECT_EQ(Account().SignedInWith(), Provider::None);
  Settings().ChangeUser("Ann");
  Account().Init();
  Advance(0.5f);
  Player().Gem = 77;
  Save();
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, 77) << "nobody has signed her out";

  Settings().ChangeUser("Bo");
  SignIn();
  Tap("ButtonServer");
  Advance(1);
  EXPECT_EQ(Player().Name, "Ann") << "nothing is replaced, so nothing has to be confirmed";
  EXPECT_EQ(Account().SignedInWith(), Provider::Google);
  EXPECT_EQ(Settings().Users.size(), 2u);
  EXPECT_FALSE(FindShown("OutOfSyncWIndow"));
}

// Players stay signed in until they sign out, whoever else signs in and whatever is put off.
TEST_F(AccountTest, EachPlayerHasASignInOfTheirOwn) {
  SignIn(Provider::Google);
  Save();
  const Session anns = session;
  Settings().AddUser("Bo", false);
  const auto turnOf = [this](const char* player) {
    Settings().ChangeUser(player);
    Account().Init();
    Advance(1);
  };
  turnOf("Bo");
  SignIn(Provider::Facebook);
  Save();
  EXPECT_EQ(CloudCopy().UserName, "Bo");
  turnOf("Ann");
  Backend().writeTime = 0.3f;
  for (const int gems : {76, 77}) {
    Player().Gem = gems;
    MoveCalendar(0.01);
    Settings().Save();
    Advance(0.1f);
  }
  turnOf("Bo");  // before the second save is uploaded
  session = anns;
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, 77);
  Settings().ChangeUser("Ann");
  Account().Init();
  turnOf("Bo");  // before Ann's account is open
  EXPECT_TRUE(Account().Cloud().IsOpen());

  Account().SignOut(Player().Name);
  SignIn(Provider::Google);  // as Ann
  Choose("ButtonLocal");
  Advance(0.5f);
  EXPECT_EQ(CloudCopy().UserName, "Bo");
  for (int start = 0; start < 2; ++start) {
    Account().Cloud().Close();
    turnOf("Ann");
    EXPECT_EQ(TextOf("ServerSave/PlayerName"), "Bo");
    Tap("ButtonClose");
    EXPECT_EQ(Account().SignedInWith(), Provider::Google);
  }

  Settings().AddUser("Cy", false);
  for (const bool isDeleted : {false, true}) {
    Settings().ChangeUser("Cy");
    if (isDeleted) Settings().RemoveUser("Bo");
    EXPECT_EQ(SignInOf("Bo").has_value(), !isDeleted);
    SignIn(Provider::Facebook);  // Bo's earlier account
    Tap("ButtonServer");
    EXPECT_EQ(FindShown("Notice") != nullptr, !isDeleted) << "Bo is in another account now";
    EXPECT_EQ(Player().Name, isDeleted ? "Bo" : "Cy");
    EXPECT_EQ(Account().SignedInWith(), isDeleted ? Provider::Facebook : Provider::None);
    if (!isDeleted) Advance(9);  // until the notice has closed
  }
}

TEST_F(AccountTest, PlayersWhoShareOnlyADeviceHaveAccountsOfTheirOwn) {
  UserFolder() = folder;
  Online().Connect({});
  for (const char* player : {"Ann", "Bo"}) {
    if (!Settings().Users.Contains(player)) Settings().AddUser(player, false);
    Settings().ChangeUser(player);
    KeepSignIn(player, {Provider::Google, "all", "token"});  // as older games did
    Account().Init();
    Advance(1);
    EXPECT_EQ(Account().Cloud().Now(), CloudSave::Standing::Saved) << player;
  }
  UserFolder() = "";
}

// The file may belong to another user of the computer.
TEST_F(AccountTest, AnIdentityThatCantBeReadIsNotReplaced) {
  const fs::path file = folder + "/made-up-sign-in-google.json";
  fs::create_directories(folder);
  fs::create_symlink(file, file);
  std::optional<SignInEnd> end;
  Account().SignIn(Provider::Google, [&end](SignInEnd how) { end = how; });
  Advance(0.5f);
  EXPECT_EQ(end, SignInEnd::Failed);
  EXPECT_TRUE(fs::is_symlink(file));
}

TEST_F(AccountTest, AnOlderGamesSignInGoesToItsPlayer) {
  Settings().AddUser("Bo", false);
  Settings().Users["Bo"]->LastOnlineSaveTimeStamp = 9;
  UserFolder() = folder;
  for (const std::string noted : {"", "Ann"}) {
    WriteUserFile("sign-ins", "text 1 Ann\n{\ntext 1 Bo\n{\nend\n");  // damaged
    if (!noted.empty()) Prefs().SetString("SignedInPlayer", noted);
    WriteUserFile("sign-in-google.json", R"({"id":"a","token":"b"})");
    for (int start = 0; start < 2; ++start) OpenSignIns();
    EXPECT_EQ(SignInOf("Ann").has_value(), !noted.empty());
    EXPECT_EQ(SignInOf("Bo").has_value(), noted.empty());
  }
  UserFolder() = "";
}

TEST_F(AccountTest, AFailedSignInDoesNotAffectAnotherPlayers) {
  SignIn(Provider::Facebook);
  Settings().AddUser("Bo", false);
  for (const std::string answer : {"cancelled", "failed", "ok"}) {  // Ann plays when it arrives
    SCOPED_TRACE(answer);
    ServiceSettings settings;
    settings.cloudFolder = folder;
    settings.signInAnswer = answer;
    Online().google = std::make_unique<LocalSignIn>(Provider::Google, "google", settings);
    Settings().ChangeUser("Bo");
    std::vector<SignInEnd> ends;
    Account().SignIn(Provider::Google, [&](SignInEnd end) { ends.push_back(end); });
    Settings().ChangeUser("Ann");
    EXPECT_EQ(Account().SignedInWith(), Provider::Facebook) << "even if the program ends now";
    Advance(0.5f);
    ASSERT_EQ(ends.size(), 1u);
    EXPECT_NE(ends[0], SignInEnd::SignedIn);
    EXPECT_EQ(Account().SignedInWith(), Provider::Facebook);
    ++Player().Gem;
    Save();
    EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, Player().Gem);
  }
}

TEST_F(AccountTest, WithoutANetworkTheWindowSaysSoAndStaysUsable) {
  Online().settings.accountAddress = "https://accounts.invalid";
  const auto isOnline = std::exchange(TheDevice().isOnline, [] { return false; });
  OpenWindow(FORM_ID::CONNECTFACEBOOK_WINDOW);
  Advance(0.6f);
  Tap("PlayFacebook");
  TheDevice().isOnline = isOnline;
  EXPECT_EQ(Account().SignedInWith(), Provider::None);
  ASSERT_TRUE(FindShown("confirm_window"));
  Tap("confirm_window/ButtonYes");
  EXPECT_TRUE(Player().TimeStop) << "the sign-in window is still open";
  Tap("PlayFacebook");
  Advance(0.6f);
  EXPECT_EQ(Account().SignedInWith(), Provider::Facebook);
}

TEST_F(AccountTest, TheWindowSignsInAndOutAndPaysOnce) {
  const int gems = Player().Gem;
  OpenWindow(FORM_ID::CONNECTFACEBOOK_WINDOW);
  Advance(0.6f);
  for (const std::string answer : {"failed", "cancelled"}) {
    Connect(answer);
    Tap("ConnectGoogle");
    EXPECT_EQ(FindShown("ErrorText") != nullptr, answer == "failed");
  }
  Connect("ok");
  Backend().failing = "link";
  Tap("PlayFacebook");
  Advance(0.5f);
  EXPECT_EQ(Account().SignedInWith(), Provider::None);
  EXPECT_EQ(Player().Gem, gems);

  const auto& events = HeardEvents(Online().firebase);
  for (int visit = 0; visit < 2; ++visit) {
    Tap("ConnectGoogle");
    Advance(0.6f);
    EXPECT_FALSE(Flow().IsSomeWindow());
    EXPECT_TRUE(Prefs().Has("GoogleLoginUserIDKey"));
    EXPECT_EQ(Player().Gem, gems + 5);
    OpenWindow(FORM_ID::CONNECTFACEBOOK_WINDOW);
    Advance(0.6f);
    EXPECT_FALSE(FindShown("PlayFacebook"));
    Tap("ConnectGoogle");
    EXPECT_EQ(Account().SignedInWith(), Provider::None);
    EXPECT_FALSE(Prefs().Has("GoogleLoginUserIDKey"));
  }
  Tap("PlayGuest");
  EXPECT_THAT(events, ElementsAre("login_GP", "login_GP", "login_guest"));
  EXPECT_FALSE(Player().TimeStop);
  for (const auto& file : fs::directory_iterator(folder)) {
    EXPECT_EQ(file.status().permissions(), fs::perms::owner_read | fs::perms::owner_write);
  }
}

TEST_F(AccountTest, TheReopenedWindowShowsTheEndOfASlowSignOut) {
  SignIn();
  Backend().writeTime = 3;
  for (const char* button : {"ConnectGoogle", "PlayGuest", ""}) {
    if (!FindShown("ConnectFacebookWindow")) OpenWindow(FORM_ID::CONNECTFACEBOOK_WINDOW);
    Advance(0.6f);
    EXPECT_FALSE(FindShown("PlayFacebook")) << "that is for guests";
    if (*button) Tap(button);
  }
  Advance(3);
  EXPECT_TRUE(FindShown("PlayFacebook"));
}

TEST_F(AccountTest, OnASecondDeviceThePlayerChoosesWhichProgressToKeep) {
  SignIn(Provider::Facebook);
  Player().Gem = 300;
  Save();
  EXPECT_EQ(Sync(), true);
  EXPECT_FALSE(FindShown("OutOfSyncWIndow"));

  Account().SignOut(Player().Name);
  BeginAnew(1);  // as a second device would
  Account().SignIn(Provider::Facebook, [](SignInEnd) {});
  for (int frame = 0; frame < 30; ++frame) {  // none of these may overwrite the account's copy
    Settings().Save();
    Advance(kFrame);
  }
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, 300);
  Tap("ButtonLocal");
  GameInput().FeedText("Ye");
  Advance(0.2f);
  EXPECT_FALSE(PressNamed(engine, "ButtonConfirm"));
  Tap("LoadConfirmWindow/ButtonCancel");
  Localer::SetLanguage("Russian");  // on a keyboard without its letters
  Choose("ButtonServer");
  Localer::SetLanguage("English");
  EXPECT_EQ(Player().Gem, 300);
  Account().Init();
  Advance(1);
  EXPECT_FALSE(FindShown("OutOfSyncWIndow"));

  BeginAnew(2);
  EXPECT_EQ(Sync(), true);
  Choose("ButtonLocal");
  Advance(0.5f);
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, 2);

  constexpr std::int64_t minute = 60 * kTicksPerSecond;
  for (const auto& [ago, text] : {std::pair(25 * 60 * minute, "1 d ago"),
                                  {59 * minute, "59 min ago"},
                                  {61 * minute, "1 h ago"},
                                  {-minute * 3 / 2, "0 min ago"}}) {
    EXPECT_EQ(OutOfSyncWindowController::TimeDiff(UniversalTicks() - ago), text);
  }
  const auto moveTo = [](int zone) {
    TheWallClock().local = [zone] { return UniversalTicks() + zone * 60 * minute; };
  };
  moveTo(-2);
  const std::int64_t savedAt = StandaloneSavedData().SaveTimeStamp;
  moveTo(2);  // where the other device is
  EXPECT_EQ(OutOfSyncWindowController::TimeDiff(savedAt), "0 min ago");
}

TEST_F(AccountTest, ANamesakeOnTheDeviceIsComparedBeforeTheyAreReplaced) {
  SignIn();
  Player().Gem = 300;
  Save();
  BeginAnew(1);
  Settings().AddUser("Bo", false);
  Settings().ChangeUser("Bo");
  SignIn();
  Tap("ButtonServer");
  EXPECT_EQ(Player().Name, "Ann");
  EXPECT_EQ(Player().Gem, 1) << "this device's Ann";
  EXPECT_EQ(Sync(), true);
  Choose("ButtonServer");
  EXPECT_EQ(Player().Gem, 300);
}

TEST_F(AccountTest, DeletingAnAccountKeepsAGameThatItDoesNotHold) {
  SignIn();
  Save();
  BeginAnew(5);
  Sync();
  Tap("ButtonClose");  // decides later
  OpenWindow(FORM_ID::CONNECTFACEBOOK_WINDOW);
  Advance(0.6f);
  EXPECT_EQ(TextOf("ConnectFacebookWindow/Why"),
            "Your account holds different progress: Ann, level 1. New progress is kept on this "
            "device only.");
  Account().SubmitDeletion(
      "Ann", [](bool success) { EXPECT_TRUE(success && Settings().ForgetDeletedAccount()); });
  Advance(0.5f);
  EXPECT_EQ(Player().Gem, 5);
  EXPECT_EQ(Account().SignedInWith(), Provider::None);
}

TEST_F(AccountTest, ADeletedPlayersLastSaveStillArrives) {
  Settings().AddUser("Bo", false);
  SignIn();
  Save();
  const int gems = Player().Gem += 500;
  const std::string name = Player().Name;
  MoveCalendar(0.01);
  Settings().Save();
  Advance(0.05f);
  Settings().ChangeUser("Bo");
  Settings().RemoveUser(name);
  Advance(4);
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, gems);
  EXPECT_FALSE(SignInOf(name));
}

TEST_F(AccountTest, ADeletedAccountTakesItsGameAlongWhateverIsOnItsWay) {
  SignIn();
  Save();
  Backend().writeTime = 1;
  std::optional<bool> isGone;
  Account().SubmitDeletion(
      "Ann", [&](bool success) { isGone = success && Settings().ForgetDeletedAccount(); });
  Advance(kFrame * 2);
  Settings().Save();
  Advance(0.4f);
  EXPECT_EQ(isGone, true);
  EXPECT_FALSE(Settings().Users.Contains("Ann"));
}

TEST_F(AccountTest, AnUnusableCopyIsNotOverwrittenWithoutAsking) {
  SignIn();
  Save();
  PlayfabData newer(Player(), UniversalTicks(), "other");
  newer.ApplicationVersion = Consts::APP_VERSION + 1;
  for (const bool isNewer : {false, true}) {
    const std::string text = isNewer ? GZipHelper::Compress(ToJsonText(newer)) : "damaged";
    PutMainData(text);
    Backend().failing = "read";
    SignIn();
    Save();
    Backend().failing = "";
    EXPECT_EQ(Sync(), true) << "a read that has failed is tried again";
    EXPECT_EQ(FindShown("RestartApp") != nullptr, isNewer);
    if (!isNewer) Tap("ButtonClose");
    for (const bool hasNoData : {false, true}) {
      Backend().hasNoData = hasNoData;  // a server that says "success" and nothing more
      Save();
      Backend().hasNoData = false;
      EXPECT_EQ(Stored()["MainData"], text);
    }
  }
  const StringMap half{{"SecondaryData", Stored()["SecondaryData"]}};
  WriteFileAt(AccountFile(), ToJsonObject({half.begin(), half.end()}));
  Save();
  EXPECT_EQ(Stored(), half);
}

TEST_F(AccountTest, SavesAreUploadedOneAtATimeAndEachIsReportedOnce) {
  SignIn();
  int uploads = 0;
  const auto save = [&](int gems) {
    Player().Gem = gems;
    MoveCalendar(0.01);
    Settings().Save(SaveTo::Account, {}, [&] { ++uploads; });
  };
  Backend().writes.clear();
  Backend().writeTime = 1;
  for (const int gems : {1, 2, 3}) save(gems);
  Settings().SyncTheGame({});
  Advance(0.5f);
  save(4);  // while the others are being written
  EXPECT_TRUE(BackgroundWork::IsAny());
  Advance(4);
  EXPECT_EQ(uploads, 4);
  EXPECT_FALSE(BackgroundWork::IsAny());
  EXPECT_EQ(Backend().writes.size(), 2u) << "the first ones were replaced by the third";
  EXPECT_FALSE(FindShown("OutOfSyncWIndow")) << "the device's own saves are no conflict";
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, 4);

  Backend().failing = "write";
  save(5);
  Advance(0.4f);
  EXPECT_EQ(uploads, 5);
  Backend().failing = "";
  Backend().writeTime = 100;
  save(6);
  Advance(11);
  EXPECT_EQ(uploads, 6);
  Backend().writeTime = 0;
  Advance(90);
  EXPECT_EQ(Sync(), true) << "a slow write is recognised too";
  EXPECT_FALSE(FindShown("OutOfSyncWIndow"));
}

// Whatever the account has lost is restored, and the window shows the account's state.
TEST_F(AccountTest, ADamagedOrMissingAccountIsRestored) {
  const auto window = [this] {
    OpenWindow(FORM_ID::CONNECTFACEBOOK_WINDOW);
    Advance(0.6f);
    const std::string text = TextOf("ConnectFacebookWindow/Why");
    Tap("PlayGuest");
    return text;
  };
  SignIn(Provider::Facebook);
  Save();
  const std::string saved = "Your progress is saved to your account.\nSaved: 0 min ago";
  EXPECT_EQ(window(), saved);
  Backend().failing = "write";
  Save();
  EXPECT_THAT(window(), testing::StartsWith("Your progress can’t be saved"));
  Backend().failing = "";

  const std::string file = AccountFile();
  for (const char* text : {"", "{\"MainData\":\"jAA"}) {
    std::ofstream(file) << text;
    EXPECT_EQ(Sync(), true);
    EXPECT_THAT(TextOf("Question"), testing::StartsWith("The progress in your account is damaged"));
    EXPECT_FALSE(FindShown("ServerSave"));
    Tap("ButtonClose");
    EXPECT_THAT(window(), testing::StartsWith("The progress in your account is damaged."));
    SignIn(Provider::Facebook);
    Tap("ButtonLocal");
    Advance(0.5f);
    EXPECT_EQ(CloudCopy().UserName, "Ann");
    EXPECT_EQ(window(), saved);
  }
  EXPECT_EQ(fs::file_size(file + ".damaged-1"), 0u);
  EXPECT_GT(fs::file_size(file + ".damaged-2"), 0u);

  fs::rename(file, file + ".away");             // like a missing drive
  for (int save = 0; save < 3; ++save) Save();  // the first one finds that the session has ended
  EXPECT_THAT(window(), testing::StartsWith("Your progress can’t be saved"));
  EXPECT_FALSE(fs::exists(file)) << "nobody has asked for a new account";
  fs::rename(file + ".away", file);
  Save();
  Advance(1);
  EXPECT_EQ(window(), saved);

  fs::remove(file);
  SignIn(Provider::Facebook);
  EXPECT_EQ(CloudCopy().UserName, "Ann");
}

TEST_F(AccountTest, TheRollbackCopyCanBeRestoredAndADeletedAccountCannot) {
  std::optional<bool> deleted;
  Account().SubmitDeletion("Ann", [&](bool success) { deleted = success; });
  Advance(0.3f);
  EXPECT_EQ(deleted, false) << "a guest has no account";

  Player().Gem = 41;
  Backend().hasNoData = true;
  SignIn();
  Backend().hasNoData = false;
  Player().Gem = 0;
  Save();
  EXPECT_EQ(Backend().writes.front(), "rbd2 rbd");
  Account().GetRollBackSave();
  Advance(0.6f);
  EXPECT_EQ(Player().Gem, 41);

  // Deleting the account removes only its own player.
  Settings().AddUser("Bo", false);
  Account().Cloud().Close();  // as after a restart, in the main menu
  int quits = 0;
  const auto quit = std::exchange(TheDevice().quit, [&quits] { ++quits; });
  for (const std::string whose : {"Bo", "Ann"}) {
    OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "delete_account"}, {"parameter", whose}});
    Advance(0.6f);
    EXPECT_THAT(TextOf("confirm_window/CaptionText"), testing::HasSubstr(whose));
    Tap("confirm_window/ButtonYes");
    Advance(1);
    EXPECT_EQ(quits, whose == "Ann" ? 1 : 0) << "only the account asked about";
    if (quits == 0) Tap("confirm_window/ButtonYes");
  }
  TheDevice().quit = quit;
  EXPECT_FALSE(FindShown("OutOfSyncWIndow")) << "no question about deleted progress";
  ASSERT_EQ(Settings().Users.size(), 1u);
  EXPECT_EQ(Player().Name, "Bo");
  EXPECT_EQ(Account().SignedInWith(), Provider::None);
  EXPECT_EQ(std::distance(fs::directory_iterator(folder), {}), 1) << "only the sign-in is left";
}

// ---- Two devices

namespace {

using Words = std::set<std::string>;

Words WordsOf(const UserData& player) {
  return {player.ShowedDialogs.begin(), player.ShowedDialogs.end()};
}

// Two devices with the same two players share one account. Each player's progress is a list of
// words in their record: none may be lost unless a question named that player.
class TwoDevicesTest : public AccountTest {
 protected:
  TwoDevicesTest() {
    Settings().AddUser("Bo", false);
    Save();
    older = Disk();
    saves = {older, older};
    SignIn();
  }

  bool Chance(int percent) { return GameRandom().Range(0, 100) < percent; }

  // The program ends on one device and starts on the same or the other one.
  void Kill() {
    saves[device] = Disk();
    Account().Cloud().Close();
    if (Object* question = FindShown("OutOfSyncWIndow")) Scenes().Destroy(question);
    Advance(0.3f);
    device = Chance(50) ? 0 : 1;
    // Sometimes with an old save: the new one was damaged, or the folder came from the other
    // device.
    if (Chance(15)) saves[device] = Chance(50) ? older : saves[1 - device];
    Prefs().SetString(Consts::APP_NAME, saves[device]);
    Settings().LoadLocal();
    seen.erase("Ann here"), seen.erase("Bo here");
    Account().Init();
  }
  void Play(UserData& player) {
    player.ShowedDialogs.push_back(fmt::format("{} {}", player.Name, ++count));
    ++player.CurrentLevelNumber;
  }
  // The account's player plays on elsewhere while this game is open.
  void PlayElsewhere() {
    UserData player = *CloudCopy().UserDataNoLevel;
    Play(player);
    player.LastSaveTime = UniversalTicks();
    const PlayfabData copy(player, player.LastSaveTime, "laptop");
    const PlayfabDataSecondHalf lists(player);
    Backend().FileBackend::WriteData(session,
                                     {{"MainData", GZipHelper::Compress(ToJsonText(copy))},
                                      {"SecondaryData", GZipHelper::Compress(ToJsonText(lists))}},
                                     [](const BackendAnswer&) {});
  }
  void Act() {
    switch (GameRandom().Range(0, 8)) {
      case 0:
        return Kill();
      case 1:
        return Settings().ChangeUser(Player().Name == "Ann" ? "Bo" : "Ann");
      case 2:
        Account().SignOut(Player().Name);
        return SignIn();
      case 3:
        return Settings().SyncTheGame({});  // the player switches back to the game
      case 4:
        return PlayElsewhere();
      case 5:
        older = Disk();
        [[fallthrough]];
      default:
        Play(Player());
        Chance(30) ? TheServices().player->Save() : Settings().Save();
    }
  }
  // Answers a question, and returns the place whose progress it replaced.
  std::string Answer() {
    if (!FindShown("ButtonLocal")) return "";
    EXPECT_NE(Account().SignedInWith(), Provider::None) << "a guest was asked";
    const std::string account = CloudCopy().UserName, player = Player().Name;
    EXPECT_EQ(TextOf("ServerSave/PlayerName"), account);
    EXPECT_EQ(TextOf("LocalSave/PlayerName"), player);
    Advance(0.5f);
    if (Chance(30)) return Tap("ButtonClose"), "";
    const bool takesAccount = Chance(50);
    Tap(takesAccount ? "ButtonServer" : "ButtonLocal");
    if (FindShown("LoadConfirmWindow")) {
      GameInput().FeedText("yes");
      Advance(0.2f);
      Tap("ButtonConfirm");
    }
    if (!takesAccount) return "account";
    return account == player ? player + " here" : "";
  }
  // The words that each place holds now.
  std::map<std::string, Words> Look() {
    std::map<std::string, Words> now;
    const StandaloneSavedData save = Settings().StoredSave().value();
    for (const auto& [name, player] : save.Users) {
      now[name + " here"] = WordsOf(*player);
    }
    if (Stored().contains("MainData")) now["account"] = WordsOf(*CloudCopy().UserDataNoLevel);
    return now;
  }

  std::array<std::string, 2> saves;
  std::string older;
  std::size_t device = 0;
  int count = 0;
  std::map<std::string, Words> seen;
};

}  // namespace

TEST_F(TwoDevicesTest, NothingIsLostWithoutAQuestionThatNamesIt) {
  for (const unsigned seed : {1, 2, 3, 4, 5, 6}) {
    GameRandom().Seed(seed);
    int questions = 0;
    for (int step = 0; step < 60; ++step) {
      SCOPED_TRACE(fmt::format("seed {}, step {}", seed, step));
      if (!FindShown("OutOfSyncWIndow")) Act();
      Advance(Chance(50) ? kFrame * 2 : 0.6f);
      const std::string replaced = Answer();
      questions += !replaced.empty();
      if (!replaced.empty()) Advance(0.6f);
      const std::map<std::string, Words> now = Look();
      for (const auto& [place, words] : seen) {
        if (place == replaced) continue;
        const Words& kept = now.at(place);
        EXPECT_TRUE(std::ranges::includes(kept, words)) << place;
      }
      seen = now;
      if (HasFailure()) return;
    }
    EXPECT_GT(questions, 0);
  }
}

// Otherwise the question which progress to keep calls yesterday's game a new one.
TEST_F(TwoDevicesTest, ASaveKeepsItsTimeIfThePlayerOnlyLooksAway) {
  const std::int64_t savedAt = Player().LastSaveTime;
  const auto lookAway = [&] {
    bool mayEnd = false;
    TheServices().player->Save([&] { mayEnd = true; });
    Advance(0.4f);
    EXPECT_TRUE(mayEnd);
    EXPECT_EQ(Player().LastSaveTime, savedAt);
  };
  MoveCalendar(20);
  lookAway();
  EXPECT_EQ(CloudCopy().SaveTimeStamp, savedAt);
  PlayElsewhere();
  Sync();
  EXPECT_TRUE(FindShown("OutOfSyncWIndow"));
  lookAway();
}
