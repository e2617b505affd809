#pragma once

#include <deque>

#include "engine/machine/http.h"

// Replaces the outside services. Records the requests, and answers them with `reply` in a later
// frame:
//
//   FakeHttp& http = FakeHttp::Install();
//   http.reply = [](const FakeHttp::Request& request) { return HttpAnswer{200, "", "[]"}; };
class FakeHttp final : public HttpClient {
 public:
  struct Request {
    std::string address;
    std::vector<HttpField> fields;
    std::string json;
    HttpCallback callback;
  };

  static FakeHttp& Install() {
    auto client = std::make_unique<FakeHttp>();
    FakeHttp& fake = *client;
    SetHttpClient(std::move(client));
    return fake;
  }

  void Get(const std::string& address, HttpCallback callback) override {
    Keep({address, {}, {}, std::move(callback)});
  }
  void PostForm(const std::string& address, std::vector<HttpField> fields,
                HttpCallback callback) override {
    Keep({address, std::move(fields), {}, std::move(callback)});
  }
  void PostJson(const std::string& address, std::string json, HttpCallback callback,
                const HttpHeaders&) override {
    Keep({address, {}, std::move(json), std::move(callback)});
  }
  void Deliver() override {
    for (std::size_t count = waiting.size(); count > 0; --count) {
      const Request request = std::move(waiting.front());
      waiting.pop_front();
      if (request.callback) request.callback(reply(request));
    }
  }

  std::function<HttpAnswer(const Request&)> reply = [](const Request&) {
    return HttpAnswer{0, "no network in tests", ""};
  };
  std::deque<Request> waiting;
  std::vector<Request> asked;  // all requests, even if answered

 private:
  void Keep(Request request) {
    asked.push_back(request);
    waiting.push_back(std::move(request));
  }
};
