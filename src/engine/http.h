#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

struct HttpAnswer {
  int status = 0;     // 0: no answer came
  std::string error;  // for people; empty when an answer came
  std::string body;
  bool Ok() const { return status >= 200 && status < 300; }
};
using HttpCallback = std::function<void(const HttpAnswer&)>;

struct HttpField {
  std::string name, value;
  std::string fileName;  // set: sent as a file
};

// Requests to outside services. The callback runs on the main thread, in a later frame, exactly
// once; also when the request fails. Tests put their own in place.
class HttpClient {
 public:
  virtual ~HttpClient() = default;
  virtual void Get(const std::string& address, HttpCallback callback) = 0;
  virtual void PostForm(const std::string& address, std::vector<HttpField> fields,
                        HttpCallback callback) = 0;  // multipart when a field is a file
  virtual void PostJson(const std::string& address, std::string json, HttpCallback callback) = 0;
  virtual void Deliver() = 0;  // runs the callbacks of what has ended since
};
HttpClient& Http();
void SetHttpClient(std::unique_ptr<HttpClient> client);
