#include "engine/machine/http.h"

#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "engine/scene/scene_tree.h"
#include "tests/engine/fake_http.h"
#include "tests/engine/tiny_server.h"

using testing::HasSubstr;

namespace {

struct HttpTest : testing::Test {
  ~HttpTest() override { SetHttpClient(nullptr); }

  HttpCallback Keep() {
    return [this](const HttpAnswer& given) {
      answer = given;
      ++calls;
    };
  }
  void WaitForAnswer() {
    for (int i = 0; i < 1000 && calls == 0; ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      Http().Deliver();
    }
    Http().Deliver();
    EXPECT_EQ(calls, 1);
  }

  HttpAnswer answer;
  int calls = 0;
};

}  // namespace

TEST_F(HttpTest, SendsFormsFilesAndJson) {
  const std::string ok = "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello";
  struct Case {
    std::function<void(const std::string& address)> send;
    std::vector<std::string> expected;
  };
  const Case cases[] = {
      {[&](const auto& to) { Http().Get(to, Keep()); }, {"GET /x"}},
      {[&](const auto& to) {
         Http().PostForm(to, {{"a b", "1&2", ""}, {"c", "", ""}}, Keep());
       },
       {"POST /x", "application/x-www-form-urlencoded", "\r\n\r\na%20b=1%262&c="}},
      {[&](const auto& to) {
         Http().PostForm(to, {{"save", "{}", "save.json"}}, Keep());
       },
       {"multipart/form-data", "name=\"save\"; filename=\"save.json\"", "\r\n\r\n{}\r\n"}},
      {[&](const auto& to) { Http().PostJson(to, "{\"a\":1}", Keep()); },
       {"Content-Type: application/json", "\r\n\r\n{\"a\":1}"}},
  };
  for (const Case& tried : cases) {
    TinyServer server(ok);
    calls = 0;
    tried.send(server.Address());
    EXPECT_EQ(calls, 0) << "an answer must wait for a later frame";
    WaitForAnswer();
    EXPECT_TRUE(answer.Ok());
    EXPECT_EQ(answer.body, "hello");
    for (const std::string& part : tried.expected) EXPECT_THAT(server.Request(), HasSubstr(part));
  }
}

TEST_F(HttpTest, ReportsFailuresOnce) {
  TinyServer closed("");
  const std::string refused = closed.Address();
  closed.Close();
  for (const std::string& address : {refused, std::string("file:///etc/hostname"), std::string()}) {
    calls = 0;
    Http().Get(address, Keep());
    WaitForAnswer();
    EXPECT_EQ(answer.status, 0) << address;
    EXPECT_NE(answer.error, "") << address;
  }

  TinyServer failing("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");
  calls = 0;
  Http().Get(failing.Address(), Keep());
  WaitForAnswer();
  EXPECT_EQ(answer.status, 404);
  EXPECT_FALSE(answer.Ok());
}

TEST_F(HttpTest, RefusesUnsafeAddresses) {
  TinyServer server("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
  const std::string port = server.Address().substr(std::string("http://127.0.0.1").size());
  const std::function<void(const std::string&)> requests[] = {
      [&](const auto& to) { Http().Get(to, Keep()); },
      [&](const auto& to) { Http().PostJson(to, "{}", Keep()); },
      [&](const auto& to) {
        Http().PostForm(to, {{"a", "b", ""}}, Keep());
      }};
  for (const auto& send : requests) {
    for (const auto& [host, status] : {std::pair("http://127.0.0.1", 200), {"http://0.0.0.0", 0}}) {
      calls = 0;
      send(host + port);
      WaitForAnswer();
      EXPECT_EQ(answer.status, status) << host;
    }
  }
  TinyServer redirecting("HTTP/1.1 307 X\r\nLocation: " + server.Address() +
                         "\r\nContent-Length: 0\r\n\r\n");
  calls = 0;
  Http().Get(redirecting.Address(), Keep());
  WaitForAnswer();
  EXPECT_EQ(answer.status, 0) << "only https is followed";
}

TEST_F(HttpTest, PostedDataReachesNoOtherHost) {
  TinyServer server(
      "HTTP/1.1 307 X\r\nLocation: https://127.0.0.1:1/\r\nContent-Length: 0\r\n\r\n");
  const struct {
    std::function<void()> send;
    int status;
  } cases[] = {{[&] { Http().Get(server.Address(), Keep()); }, 0},  // nothing listens there
               {[&] { Http().PostJson(server.Address(), "{}", Keep()); }, 307},
               {[&] {
                  Http().PostForm(server.Address(), {{"a", "b", ""}}, Keep());
                },
                307}};
  for (const auto& [send, status] : cases) {
    calls = 0;
    send();
    WaitForAnswer();
    EXPECT_EQ(answer.status, status);
  }
}

TEST_F(HttpTest, AnAnswerMayArriveAfterItsRoutineHasEnded) {
  FakeHttp& http = FakeHttp::Install();
  http.reply = [](const FakeHttp::Request&) { return HttpAnswer{200, "", "hello"}; };
  std::string heard;
  const auto ask = [](std::string& heardBy) -> Routine {
    const HttpReply reply;
    Http().Get("x", reply);
    co_await reply.Came();
    heardBy += reply->body;
  };
  Component* asking = Scenes().Add("Asking")->AddComponent<Component>();
  Component* leaving = Scenes().Add("Leaving")->AddComponent<Component>();
  asking->Run(ask(heard));
  leaving->Run(ask(heard));
  Scenes().DestroyNow(&leaving->GetObject());
  GameClock().AdvanceTimed();
  EXPECT_EQ(heard, "");
  http.Deliver();
  GameClock().AdvanceTimed();
  EXPECT_EQ(heard, "hello");
  Scenes().Clear();
}

TEST_F(HttpTest, EndsWhileAServerIsSilent) {
  TinyServer silent("");
  Http().Get(silent.Address(), Keep());
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  const auto start = std::chrono::steady_clock::now();
  SetHttpClient(nullptr);
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
  EXPECT_EQ(calls, 0);
}
