// The account and the statistics, against a real server that misbehaves, on this machine.

#include <chrono>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "board/cheats/match_cheats.h"
#include "engine/machine/http.h"
#include "engine/ui/label.h"
#include "services/account/vostrel_play_fab.h"
#include "services/qstat.h"
#include "tests/engine/tiny_server.h"
#include "tests/game/whole_game.h"
#include "tests/services/known_player.h"

using testing::HasSubstr;
using testing::Not;

namespace {

std::string Page(const std::string& body, int status = 200) {
  return fmt::format("HTTP/1.1 {} X\r\nConnection: close\r\nContent-Length: {}\r\n\r\n{}", status,
                     body.size(), body);
}

// A valid answer to every call.
const std::string kGood =
    Page(R"({"code":200,"data":{"PlayFabId":"P1","SessionTicket":"secret-ticket","Data":{}}})");

struct Mood {
  const char* name;
  std::string answer;
  bool isHttpOk, isGood;
};
const Mood kMoods[] = {
    {"twice", kGood + kGood, true, true},
    {"an error", Page(R"({"code":400,"errorMessage":"secret-token is bad"})", 400), false, false},
    {"an error inside", Page(R"({"code":500,"data":{"Data":{}}})"), true, false},
    {"half", kGood.substr(0, kGood.size() - 20), false, false},
    {"garbage", "\x01\xff nonsense\r\n\r\n", false, false},
    {"garbage inside", Page(R"({"code":200,"data":{"Data":)"), true, false},
    {"never", "", false, false},
};

class ServerTest : public WholeGameTest {
 protected:
  ServerTest() {
    SetHttpClient(nullptr);
    ServiceSettings settings;
    settings.accountAddress = settings.functionsAddress = settings.statisticsAddress =
        server.Address();
    Online().Connect(settings);
    Online().google = std::make_unique<KnownPlayer>(Provider::Google);
    ListenToLog([](LogLevel level, std::string_view line) {
      EXPECT_NE(level, LogLevel::Error) << line;
      EXPECT_THAT(std::string(line), Not(HasSubstr("secret")));
    });
  }
  ~ServerTest() override {
    SetHttpClient(nullptr);
    MatchCheats::IsCheatEnabled = false;
  }

  // Game time barely passes while an answer is due; if none will come, it runs out.
  void WaitFor(const std::function<bool()>& isThere, bool isSilent = false) {
    if (isSilent) engine.Advance(10.5f, 0.25f);
    for (int i = 0; i < 5000 && !isSilent && !isThere(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      engine.Frame(0.001f);
    }
  }
  // Returns the answer of a call, which must come exactly once.
  bool Outcome(const std::function<void(std::function<void(bool)>)>& call, bool isSilent = false) {
    const auto answers = std::make_shared<std::vector<bool>>();
    call([answers](bool success) {
      EXPECT_THAT(*answers, testing::IsEmpty());
      answers->push_back(success);
    });
    EXPECT_THAT(*answers, testing::IsEmpty()) << "answered inside the call";
    WaitFor([&] { return !answers->empty(); }, isSilent);
    EXPECT_EQ(answers->size(), 1u);
    return !answers->empty() && answers->front();
  }
  bool SignIn(bool isSilent = false) {
    const bool isIn = Outcome(
        [](auto done) {
          Account().SignIn(Provider::Google,
                           [done](SignInEnd end) { done(end == SignInEnd::SignedIn); });
        },
        isSilent);
    WaitFor([] { return !Account().Cloud().IsBusy(); });
    return isIn;
  }
  static VostrelPlayFab& Account() { return VostrelPlayFab::Instance(); }

  TinyServer server{kGood};
};

}  // namespace

TEST_F(ServerTest, ThePlayerIsNeverLeftWaitingForTheAccount) {
  for (const Mood& mood : kMoods) {
    SCOPED_TRACE(mood.name);
    const bool isSilent = mood.answer.empty();
    server.AnswerWith(mood.answer);
    EXPECT_EQ(SignIn(isSilent), mood.isGood);

    server.AnswerWith(kGood);  // also answers the request that still waits, but too late
    ASSERT_TRUE(SignIn());
    server.AnswerWith(mood.answer);
    const int gems = ++Player().Gem;
    EXPECT_TRUE(Outcome([](auto done) { Settings().Save(SaveTo::Account, done); }));
    EXPECT_TRUE(Outcome(
        [](auto done) { Settings().Save(SaveTo::Account, {}, [done] { done(true); }); }, isSilent));
    EXPECT_EQ(Outcome([](auto done) { Settings().SyncTheGame(done); }, isSilent), mood.isGood);
    EXPECT_FALSE(
        Outcome([](auto done) { Account().SubmitDeletion(Player().Name, done); }, isSilent));
    WaitFor([] { return !Account().Cloud().IsBusy(); }, isSilent);
    EXPECT_FALSE(Account().Cloud().IsBusy());
    EXPECT_EQ(Settings().StoredSave()->Users.Get(Player().Name)->Gem, gems);
  }
  server.AnswerWith(Page(R"({"result":{"success":true}})"));
  Advance(0.3f);
  EXPECT_EQ(Account().SignedInWith(), Provider::Google) << "late answers change nothing";
}

TEST_F(ServerTest, RequestsProveWhoIsAsking) {
  server.AnswerWith(Page(R"({"code":200,"data":{"SessionTicket":"a\r\nX-Other: b"}})"));
  EXPECT_FALSE(SignIn());
  EXPECT_THAT(server.Request(), HasSubstr("POST /x/Client/LoginWithOpenIdConnect"));
  EXPECT_THAT(server.Request(), HasSubstr(R"("IdToken":"secret-token","CreateAccount":true})"));

  server.AnswerWith(kGood);
  ASSERT_TRUE(SignIn());
  Outcome([](auto done) { Settings().Save(SaveTo::Account, {}, [done] { done(true); }); });
  EXPECT_THAT(server.Request(), HasSubstr("X-Authorization: secret-ticket\r\n"));
  EXPECT_THAT(
      server.Request(),
      testing::ContainsRegex(R"(\{"Data":\{"SecondaryData":"[^"]+","MainData":"[^"]+"\}\})"));

  server.AnswerWith(Page(R"({"result":{"success":true}})"));
  EXPECT_TRUE(Outcome([](auto done) { Account().SubmitDeletion(Player().Name, done); }));
  EXPECT_THAT(server.Request(), HasSubstr("X-Authorization: secret-ticket\r\n"));
  EXPECT_THAT(server.Request(), HasSubstr(R"("playfabId":"P1","authCode":"")"));

  server.AnswerWith(kGood);
  ASSERT_TRUE(SignIn());
  server.AnswerWith(Page("", 401));
  Outcome([](auto done) { Settings().Save(SaveTo::Account, {}, [done] { done(true); }); });
  Settings().SyncTheGame({});
  const auto signsInAgain = [this] {
    return server.Request().find("/LoginWith") != std::string::npos;
  };
  WaitFor(signsInAgain);
  EXPECT_TRUE(signsInAgain()) << "a ticket that has run out is renewed";

  for (const char* address : {"", "/x", "http://example.org", "http://localhost.example.org/",
                              "http://127.0.0.1:80@example.org/", "file:///etc/passwd"}) {
    EXPECT_FALSE(IsSafeAddress(address)) << address;
  }
}

TEST_F(ServerTest, FacebookSignsInAndLinksANewAccountInBothModes) {
  for (const bool isLimited : {false, true}) {
    ServiceSettings settings = Online().settings;
    settings.limitedLogin = isLimited;
    Online().Connect(settings);
    Online().facebook = std::make_unique<KnownPlayer>(Provider::Facebook);
    Account().SignOut(Player().Name);
    const std::size_t first = server.Requests().size();
    Account().SignIn(Provider::Facebook,
                     [](SignInEnd end) { EXPECT_EQ(end, SignInEnd::SignedIn); });
    WaitFor([] { return Account().Cloud().IsOpen() && !Account().Cloud().IsBusy(); });
    const std::vector<std::string> requests = server.Requests();
    ASSERT_EQ(requests.size(), first + 4) << "login, check, link, sync";
    const std::string &login = requests[first], &link = requests[first + 2];
    EXPECT_THAT(login, HasSubstr(isLimited ? "/LoginWithOpenIdConnect " : "/LoginWithFacebook "));
    EXPECT_THAT(link, HasSubstr(isLimited ? "/LinkOpenIdConnect " : "/LinkFacebookAccount "));
    const char* proof = isLimited ? R"("FacebookLimitedLogin","IdToken":"secret-token")"
                                  : R"("AccessToken":"secret-token")";
    EXPECT_THAT(login, HasSubstr(proof));
    EXPECT_THAT(link, HasSubstr(proof));
  }
}

TEST_F(ServerTest, StatisticsCarryTheLevelAndTheSave) {
  TheDevice().platform = "Android";
  Player().Tutorials = false;
  EnterLevel(1);
  EventListener listener;
  const auto post = [&listener](std::function<void(bool)> done) {
    listener.Clear();
    listener.On(EventManager::OnStatisticSendOk, [done] { done(true); });
    listener.On(EventManager::OnStatisticSendFail, [done] { done(false); });
    QStat::PostSessionToServer();
  };
  EXPECT_TRUE(Outcome(post));
  const std::string request = server.Request();
  EXPECT_THAT(request, HasSubstr("POST /x/thornvex_stat/poststat.php"));
  EXPECT_THAT(request,
              testing::ContainsRegex(
                  "\"platform\"\r\n\r\nAndroid\r\n.*\"app\"\r\n\r\nThornvexF2P.*\"levelname\".*"
                  "\"levelnumber\"\r\n\r\n1\r\n.*\"iswin\"\r\n\r\n0\r\n.*\"filedata\""));
  EXPECT_THAT(request,
              HasSubstr("\"filedata.dat\"\r\nContent-Type: application/octet-stream\r\n\r\n" +
                        Prefs().GetString(Consts::APP_NAME) + "\r\n--"));

  for (const Mood& mood : kMoods) {
    server.AnswerWith(mood.answer);
    EXPECT_EQ(Outcome(post, mood.answer.empty()), mood.isHttpOk) << mood.name;
  }
  server.AnswerWith(kGood);
  Online().settings.statisticsAddress = "";
  EXPECT_FALSE(Outcome(post));
}

TEST_F(ServerTest, TestersSendStatisticsFromBothResultWindows) {
  Player().Tutorials = false;
  MatchCheats::IsCheatEnabled = true;
  EnterLevel(1);
  Flow().ShowFinishWindow();
  Advance(4);
  Tap("SendStatisticButton");
  WaitFor([this] { return !server.Request().empty(); });
  EXPECT_THAT(server.Request(), HasSubstr("\"levelnumber\"\r\n\r\n1\r\n"));
  EXPECT_FALSE(FindShown("SendStatisticButton"));

  EnterScene(SCENE_ID::DEBUG_LEVELLIST);
  Tap("Debug_Result");
  const char* button = "StatisticWindowSendServerButton";
  ASSERT_TRUE(AdvanceUntil([&] { return FindShown(button) != nullptr; }));
  const auto caption = [&] { return FindShown(button)->GetInChildren<Label>()->Text(); };
  for (const bool isGood : {false, true}) {
    server.AnswerWith(isGood ? kGood : Page("", 500));
    Tap(button);
    const std::string expected = Localer::GetText(isGood ? "SendStatsOk" : "SendStatsFail");
    WaitFor([&] { return caption() == expected; });
    EXPECT_EQ(caption(), expected);
  }
  Advance(0.5f);
  EXPECT_FALSE(PressNamed(engine, button)) << "once is enough";
  EXPECT_THAT(server.Request(), HasSubstr("\"scores\""));
}
