#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/time/routine.h"

struct HttpAnswer {
  int status = 0;     // 0: no answer
  std::string error;  // human-readable; empty if there was an answer
  std::string body;
  bool Ok() const { return status >= 200 && status < 300; }
};
using HttpCallback = std::function<void(const HttpAnswer&)>;

// Allows https, and plain http to this machine. Requests to any other address fail.
bool IsSafeAddress(std::string_view address);

// An answer that a routine waits for. It may arrive even after the routine has ended.
//
//   const HttpReply reply;
//   Http().Get(address, reply);
//   co_await reply.Came();
//   if (reply->Ok()) Show(reply->body);
class HttpReply {
 public:
  operator HttpCallback() const {
    return [kept = _kept](const HttpAnswer& answer) { *kept = {true, answer}; };
  }
  Wait Came() const {
    return {[kept = _kept] { return kept->came; }};
  }
  const HttpAnswer* operator->() const { return &_kept->answer; }

 private:
  struct Kept {
    bool came = false;
    HttpAnswer answer;
  };
  std::shared_ptr<Kept> _kept = std::make_shared<Kept>();
};

struct HttpField {
  std::string name, value;
  std::string fileName;  // if set, sent as a file
};

using HttpHeaders = std::vector<std::string>;  // "Name: value"

// Sends requests to outside services. The callback runs exactly once, even if the request fails, in
// a later frame on the main thread. Tests install their own client.
class HttpClient {
 public:
  virtual ~HttpClient() = default;
  virtual void Get(const std::string& address, HttpCallback callback) = 0;
  virtual void PostForm(const std::string& address, std::vector<HttpField> fields,
                        HttpCallback callback) = 0;  // multipart when a field is a file
  virtual void PostJson(const std::string& address, std::string json, HttpCallback callback,
                        const HttpHeaders& headers = {}) = 0;
  virtual void Deliver() = 0;  // runs the callbacks of finished requests
};
HttpClient& Http();
void SetHttpClient(std::unique_ptr<HttpClient> client);
