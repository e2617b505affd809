#include "engine/machine/http.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <list>
#include <mutex>
#include <thread>

#include "engine/basics/log.h"

namespace {

constexpr std::size_t kLargestBody = 16 << 20;

// A running request, with everything that curl needs until it ends.
struct Transfer {
  Transfer() : handle(curl_easy_init()) {}
  ~Transfer() {
    curl_easy_cleanup(handle);
    curl_mime_free(parts);
    curl_slist_free_all(headers);
  }
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;

  CURL* handle;
  curl_mime* parts = nullptr;
  curl_slist* headers = nullptr;
  std::string posted;
  HttpAnswer answer;
  HttpCallback callback;
  char error[CURL_ERROR_SIZE] = "";
};
using TransferRef = std::unique_ptr<Transfer>;

std::size_t TakeBody(const char* data, std::size_t size, std::size_t count, void* transfer) {
  std::string& body = static_cast<Transfer*>(transfer)->answer.body;
  if (body.size() + size * count > kLargestBody) return 0;  // ends the transfer with an error
  body.append(data, size * count);
  return size * count;
}

void NoteEnd(Transfer& transfer, CURLcode result) {
  HttpAnswer& answer = transfer.answer;
  if (result == CURLE_OK) {
    long status = 0;
    curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
    answer.status = static_cast<int>(status);
  } else {
    answer.body.clear();
    answer.error = *transfer.error ? transfer.error : curl_easy_strerror(result);
  }
}

// Runs all requests in parallel, on one thread of its own.
class CurlClient final : public HttpClient {
 public:
  CurlClient() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    _multi = curl_multi_init();
    _thread = std::thread([this] { Work(); });
  }
  ~CurlClient() override {
    _ending = true;
    curl_multi_wakeup(_multi);
    _thread.join();
    curl_multi_cleanup(_multi);
  }

  void Get(const std::string& address, HttpCallback callback) override {
    TransferRef transfer = Make(address, std::move(callback));
    // Only GET follows redirects: posted data must not reach another host.
    curl_easy_setopt(transfer->handle, CURLOPT_FOLLOWLOCATION, 1L);
    Send(std::move(transfer));
  }

  void PostForm(const std::string& address, std::vector<HttpField> fields,
                HttpCallback callback) override {
    TransferRef transfer = Make(address, std::move(callback));
    bool hasFile = false;
    for (const HttpField& field : fields) hasFile = hasFile || !field.fileName.empty();
    if (hasFile) {
      AddParts(*transfer, fields);
    } else {
      Post(*transfer, Encoded(transfer->handle, fields));
    }
    Send(std::move(transfer));
  }

  void PostJson(const std::string& address, std::string json, HttpCallback callback,
                const HttpHeaders& headers) override {
    TransferRef transfer = Make(address, std::move(callback));
    transfer->headers = curl_slist_append(nullptr, "Content-Type: application/json");
    for (const std::string& header : headers) curl_slist_append(transfer->headers, header.c_str());
    curl_easy_setopt(transfer->handle, CURLOPT_HTTPHEADER, transfer->headers);
    Post(*transfer, std::move(json));
    Send(std::move(transfer));
  }

  void Deliver() override {
    std::list<TransferRef> ended;
    {
      const std::lock_guard lock(_mutex);
      ended.swap(_ended);
    }
    for (const TransferRef& transfer : ended) {
      if (transfer->callback) transfer->callback(transfer->answer);
    }
  }

 private:
  static TransferRef Make(const std::string& address, HttpCallback callback) {
    auto transfer = std::make_unique<Transfer>();
    transfer->callback = std::move(callback);
    CURL* const handle = transfer->handle;
    const bool isSafe = IsSafeAddress(address);
    if (!isSafe) LogWarning("Nothing is sent to \"{}\": it isn't an https address", address);
    curl_easy_setopt(handle, CURLOPT_URL, isSafe ? address.c_str() : "");
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "https,http");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(handle, CURLOPT_TIMEOUT, 10L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // don't wait for DNS when closing
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, transfer->error);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, TakeBody);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, transfer.get());
    return transfer;
  }

  static void Post(Transfer& transfer, std::string body) {
    transfer.posted = std::move(body);
    curl_easy_setopt(transfer.handle, CURLOPT_POSTFIELDS, transfer.posted.data());
    curl_easy_setopt(transfer.handle, CURLOPT_POSTFIELDSIZE_LARGE,
                     static_cast<curl_off_t>(transfer.posted.size()));
  }

  static std::string Encoded(CURL* handle, const std::vector<HttpField>& fields) {
    std::string form;
    const auto add = [&](const std::string& text) {
      char* escaped = curl_easy_escape(handle, text.data(), static_cast<int>(text.size()));
      form += text.empty() ? "" : escaped;
      curl_free(escaped);
    };
    for (const HttpField& field : fields) {
      if (!form.empty()) form += '&';
      add(field.name);
      form += '=';
      add(field.value);
    }
    return form;
  }

  static void AddParts(Transfer& transfer, const std::vector<HttpField>& fields) {
    transfer.parts = curl_mime_init(transfer.handle);
    for (const HttpField& field : fields) {
      curl_mimepart* part = curl_mime_addpart(transfer.parts);
      curl_mime_name(part, field.name.c_str());
      curl_mime_data(part, field.value.data(), field.value.size());
      if (field.fileName.empty()) continue;
      curl_mime_filename(part, field.fileName.c_str());
      curl_mime_type(part, "application/octet-stream");
    }
    curl_easy_setopt(transfer.handle, CURLOPT_MIMEPOST, transfer.parts);
  }

  void Send(TransferRef transfer) {
    {
      const std::lock_guard lock(_mutex);
      _sent.push_back(std::move(transfer));
    }
    curl_multi_wakeup(_multi);
  }

  // ---- On the worker thread

  void Work() {
    std::list<TransferRef> running;
    while (!_ending) {
      TakeSent(running);
      int count = 0;
      curl_multi_perform(_multi, &count);
      TakeEnded(running);
      curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
    }
    for (const TransferRef& transfer : running) curl_multi_remove_handle(_multi, transfer->handle);
  }

  void TakeSent(std::list<TransferRef>& running) {
    std::list<TransferRef> sent;
    {
      const std::lock_guard lock(_mutex);
      sent.swap(_sent);
    }
    for (const TransferRef& transfer : sent) curl_multi_add_handle(_multi, transfer->handle);
    running.splice(running.end(), sent);
  }

  void TakeEnded(std::list<TransferRef>& running) {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      const CURLcode result = message->data.result;
      CURL* const handle = message->easy_handle;
      curl_multi_remove_handle(_multi, handle);
      const auto found = std::find_if(running.begin(), running.end(),
                                      [&](const TransferRef& at) { return at->handle == handle; });
      NoteEnd(**found, result);
      const std::lock_guard lock(_mutex);
      _ended.splice(_ended.end(), running, found);
    }
  }

  CURLM* _multi = nullptr;
  std::mutex _mutex;  // guards the two lists
  std::list<TransferRef> _sent, _ended;
  std::atomic<bool> _ending = false;
  std::thread _thread;
};

std::unique_ptr<HttpClient>& Client() {
  static std::unique_ptr<HttpClient> client;
  return client;
}

}  // namespace

bool IsSafeAddress(std::string_view address) {
  if (address.starts_with("https://")) return true;
  for (const std::string_view host : {"http://127.0.0.1", "http://localhost", "http://[::1]"}) {
    if (!address.starts_with(host)) continue;
    std::string_view port = address.substr(host.size());
    port = port.substr(0, port.find('/'));
    return port.empty() || (port[0] == ':' && port.find_first_not_of("0123456789", 1) == port.npos);
  }
  return false;
}

HttpClient& Http() {
  if (!Client()) Client() = std::make_unique<CurlClient>();
  return *Client();
}

void SetHttpClient(std::unique_ptr<HttpClient> client) {
  Client() = std::move(client);
}
