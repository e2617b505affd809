#include <filesystem>

#include "data/save_codec.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "services/account/out_of_sync_window_controller.h"
#include "services/account/vostrel_play_fab.h"
#include "services/net/file_backend.h"
#include "tests/services/heard_events.h"
#include "tests/services/named_player.h"
#include "ui/base_ui_controller.h"

using testing::ElementsAre;
using testing::IsEmpty;
namespace fs = std::filesystem;

namespace {

// The real files, with calls that can fail or wait.
struct MoodyBackend : FileBackend {
  using FileBackend::FileBackend;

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

  void SignIn(Provider provider = Provider::Google) {
    Account().SignIn(provider, [](SignInEnd end) { EXPECT_EQ(end, SignInEnd::SignedIn); });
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
    Backend().FileBackend::ReadData(Account().Cloud().CurrentSession(),
                                    [&](const BackendAnswer& read) { stored = *read.data; });
    Advance(0.2f);
    return stored;
  }
  PlayfabData CloudCopy() {
    StringMap stored = Stored();
    return PlayfabData::Decode(stored["MainData"], stored["SecondaryData"]).value();
  }
  void PutMainData(const std::string& text) {
    Backend().FileBackend::WriteData(Account().Cloud().CurrentSession(), {{"MainData", text}},
                                     [](const BackendAnswer&) {});
  }
  void Choose(std::string_view button) {
    Tap(button);
    GameInput().FeedText("YES");
    Advance(0.2f);
    Tap("ButtonConfirm");
  }

  const std::string folder = fs::temp_directory_path() / ("cloud-" + NewGuid());
};

}  // namespace

TEST(PlayfabDataTest, TheHalvesHoldTheProfileWithoutItsLevel) {
  UserData ann;
  ann.Name = "Ann";
  ann.ShowedDialogs = {"Intro"};
  ann.TutorialsShowed = {"Tutorial_1"};
  ann.Gem = 77, ann.CurrentLevelNumber = ann.SavedLevel = 5, ann.LastSuperSaleLevel = 40;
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
  copy.KeepLevelInProgressOf(ann);
  EXPECT_EQ(back.SavedLevel, 5);

  for (const char* broken :
       {"[]", "{}", R"({"UserName":"Ann")", R"({"UserName":"Ann","UserDataNoLevel":{"Name":"B"}})",
        R"({"UserName":"A","UserDataNoLevel":{"Name":"A","CurrentLevelNumber":-4}})"}) {
    EXPECT_FALSE(PlayfabData::Decode(GZipHelper::Compress(broken), second)) << broken;
  }
  EXPECT_FALSE(PlayfabData::Decode(main, "no save string"));
}

TEST(PlayfabDataTest, ThePlayerChoosesOnlyWhereProgressCouldBeLost) {
  UserData local;
  local.Name = "Ann", local.CurrentLevelNumber = 5, local.LastSaveTime = 100;
  const PlayfabData copy(local, 100, "phone");
  using enum SyncVerdict;
  const struct {
    const char *device, *name;
    int level, savedAt;
    SyncVerdict verdict;
  } cases[] = {
      {"phone", "Ann", 5, 100, SameSave},      {"tablet", "Ann", 5, 100, PlayerChooses},
      {"phone", "Ann", 5, 101, DeviceIsAhead}, {"tablet", "Ann", 9, 101, PlayerChooses},
      {"phone", "Ann", 5, 99, PlayerChooses},  {"phone", "Ann", 1, 101, PlayerChooses},
      {"phone", "Bo", 5, -1, DeviceIsAhead},   {"phone", "Bo", 1, 101, PlayerChooses},
  };
  for (const auto& [device, name, level, savedAt, verdict] : cases) {
    local.Name = name, local.CurrentLevelNumber = level, local.LastSaveTime = savedAt;
    EXPECT_EQ(Compare(copy, device, local), verdict) << device << name << level << " " << savedAt;
  }
}

TEST_F(AccountTest, APlayerWithOneDeviceIsNotAskedWhichProgressToKeep) {
  SignIn();
  Player().CurrentLevelNumber = 3;
  Save();
  Account().Cloud().Close();  // as after a restart, before the village
  Player().Gem = 70;
  Save();
  Account().Init();
  Advance(1.2f);
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, 70);

  Backend().failing = "write";
  Player().Gem = 80;
  Save();
  Backend().failing = "";
  EXPECT_EQ(Sync(), true);
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, 80);

  Settings().AddUser("Bo", false);
  Settings().ChangeUser("Bo");
  EXPECT_EQ(Sync(), true);
  EXPECT_FALSE(FindShown("OutOfSyncWIndow"));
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

TEST_F(AccountTest, OnASecondDeviceThePlayerChoosesWhichProgressToKeep) {
  SignIn(Provider::Facebook);
  EXPECT_THAT(Backend().writes, IsEmpty()) << "the save of an empty account's sync stays here";
  Player().Gem = 300;
  Save();
  EXPECT_THAT(Backend().writes, ElementsAre("SecondaryData MainData"));
  EXPECT_EQ(Sync(), true);
  EXPECT_FALSE(FindShown("OutOfSyncWIndow"));

  Account().SignOut();
  Prefs().SetString("DeviceId", "second");
  Player().Gem = 1;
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
  Choose("ButtonServer");
  EXPECT_EQ(Player().Gem, 300);
  EXPECT_FALSE(FindShown("OutOfSyncWIndow"));
  Account().Init();
  Advance(1);
  EXPECT_EQ(CloudCopy().DevideID, "second") << "the village saves, and does not ask again";

  Prefs().SetString("DeviceId", "third");
  Player().Gem = 2;
  EXPECT_EQ(Sync(), true);
  Choose("OutOfSyncWIndow/ButtonClose");
  Save();
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, 2);

  const std::int64_t minute = 60 * kTicksPerSecond;
  for (const auto& [ago, text] : {std::pair(25 * 60 * minute, "1 d ago"),
                                  {59 * minute, "59 min ago"},
                                  {61 * minute, "1 h ago"},
                                  {-minute * 3 / 2, "0 min ago"}}) {
    EXPECT_EQ(OutOfSyncWindowController::TimeDiff(LocalTicks() - ago), text);
  }
}

TEST_F(AccountTest, TheChosenCopyOutlivesTheSwitchToItsNamesake) {
  SignIn();
  Player().Gem = 300;
  Save();
  Player().Gem = 1;
  Prefs().SetString("DeviceId", "second");
  Settings().AddUser("Bo", false);
  Settings().ChangeUser("Bo");
  Sync();
  Choose("ButtonServer");
  Save();
  Tap("confirm_window/ButtonYes");
  ASSERT_TRUE(AdvanceUntil([] { return FindShown("ButtonServer") != nullptr; }));
  Advance(0.5f);
  Choose("ButtonServer");
  EXPECT_EQ(Player().Name, "Ann");
  EXPECT_EQ(Player().Gem, 300);
}

TEST_F(AccountTest, ACopyThatCantBeUsedIsNeverOverwritten) {
  SignIn();
  Save();
  PlayfabData newer(Player(), LocalTicks(), "other");
  newer.ApplicationVersion = Consts::APP_VERSION + 1;
  for (const bool isNewer : {false, true}) {
    const std::string text = isNewer ? GZipHelper::Compress(ToJsonText(newer)) : "damaged";
    PutMainData(text);
    Backend().failing = "read";
    SignIn();
    Save();
    EXPECT_FALSE(Account().Cloud().Syncing()) << "a read that has failed is tried again";
    Backend().failing = "";
    EXPECT_EQ(Sync(), isNewer);
    EXPECT_EQ(FindShown("RestartApp") != nullptr, isNewer);
    Save();
    EXPECT_EQ(Stored()["MainData"], text);
  }
}

TEST_F(AccountTest, SavesAreUploadedOneAtATimeAndEachIsAnsweredOnce) {
  SignIn();
  int answers = 0;
  const auto save = [&](int gems) {
    Player().Gem = gems;
    MoveCalendar(0.01);
    Settings().Save([&](bool success) { answers += success; });
  };
  Backend().writeTime = 1;
  for (const int gems : {1, 2, 3}) save(gems);
  Settings().SyncTheGame({});
  Advance(0.5f);
  EXPECT_EQ(answers, 1) << "the second was replaced";
  save(4);  // held back by the sync
  Advance(4);
  EXPECT_EQ(answers, 4);
  EXPECT_EQ(Backend().writes.size(), 3u);
  EXPECT_FALSE(FindShown("OutOfSyncWIndow")) << "the device's own saves are no conflict";
  EXPECT_EQ(CloudCopy().UserDataNoLevel->Gem, 4);

  Backend().failing = "write";
  save(5);
  Advance(0.4f);
  EXPECT_EQ(answers, 5);
  Backend().failing = "";
  Account().MakeRollBackData();
  Backend().writeTime = 100;
  save(6);
  Advance(10.2f);
  EXPECT_EQ(answers, 6) << "ten seconds in all, with the wait for its turn";
}

TEST_F(AccountTest, TheRollbackCopyComesBackAndADeletedAccountDoesNot) {
  std::optional<bool> deleted;
  Account().SubmitDeletion([&](bool success) { deleted = success; });
  Advance(0.3f);
  EXPECT_EQ(deleted, false) << "a guest has none";

  Player().Gem = 41;
  Backend().hasNoData = true;
  SignIn();
  Backend().hasNoData = false;
  Player().Gem = 0;
  Save();
  EXPECT_THAT(Backend().writes, ElementsAre("rbd2 rbd", "SecondaryData MainData"));
  Account().GetRollBackSave();
  Advance(0.6f);
  EXPECT_EQ(Player().Gem, 41);

  Account().SubmitDeletion([&](bool success) { deleted = success; });
  Advance(0.3f);
  EXPECT_EQ(deleted, true);
  EXPECT_EQ(Account().SignedInWith(), Provider::None);
  SignIn();
  EXPECT_THAT(Stored(), IsEmpty());
}
