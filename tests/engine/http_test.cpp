#include "engine/machine/http.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/scene/scene_tree.h"
#include "tests/engine/fake_http.h"

using testing::HasSubstr;

namespace {

// Takes one request on a port of its own and answers with a given text; silent when it is empty.
class TinyServer {
 public:
  explicit TinyServer(std::string answer) {
    _socket = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    listen(_socket, 1);
    _port = ntohs(address.sin_port);
    if (!answer.empty()) _thread = std::thread([this, answer] { Serve(answer); });
  }
  ~TinyServer() { Close(); }

  std::string Address() const { return "http://127.0.0.1:" + std::to_string(_port) + "/x"; }
  // Ends the server and gives what it was sent.
  const std::string& Request() {
    Close();
    return _request;
  }
  void Close() {
    if (_thread.joinable()) _thread.join();
    if (_socket >= 0) close(_socket);
    _socket = -1;
  }

 private:
  void Serve(const std::string& answer) {
    const int client = accept(_socket, nullptr, nullptr);
    char buffer[4096];
    while (!IsWhole()) {
      const ssize_t count = read(client, buffer, sizeof buffer);
      if (count <= 0) break;
      _request.append(buffer, count);
    }
    if (write(client, answer.data(), answer.size()) < 0) _request = "client is gone";
    close(client);
  }
  bool IsWhole() const {
    const std::size_t headerEnd = _request.find("\r\n\r\n");
    if (headerEnd == std::string::npos) return false;
    const std::size_t length = _request.find("Content-Length: ");
    const std::size_t expected =
        length == std::string::npos ? 0 : std::stoul(_request.substr(length + 16));
    return _request.size() >= headerEnd + 4 + expected;
  }

  int _socket = -1, _port = 0;
  std::string _request;
  std::thread _thread;
};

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

TEST_F(HttpTest, TellsFailuresOnce) {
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

TEST_F(HttpTest, AnswersARoutineAlsoWhenItHasEnded) {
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
