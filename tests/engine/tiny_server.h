/*
 * Plays an HTTP server for tests on one background thread. The thread accepts a connection, reads
 * the request until it is whole, stores it and keeps the connection open until there is an answer
 * to send. It shares the answer and the stored requests with the test's thread under one mutex,
 * and an atomic flag ends its loop.
 */
#pragma once

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// Receives requests on its own port and answers each with a given text. While the text is empty,
// they are kept waiting.
class TinyServer {
 public:
  explicit TinyServer(std::string answer) : _answer(std::move(answer)) {
    _socket = socket(AF_INET, SOCK_STREAM, 0);
    // The port stays 0, so the system picks a free one, and getsockname reads it back.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    listen(_socket, 8);
    _port = ntohs(address.sin_port);
    _thread = std::thread([this] { Serve(); });
  }
  ~TinyServer() { Close(); }

  std::string Address() const { return "http://127.0.0.1:" + std::to_string(_port) + "/x"; }
  void AnswerWith(std::string answer) {
    const std::lock_guard lock(_guard);
    _answer = std::move(answer);
  }
  std::string Request() {  // the latest
    const std::lock_guard lock(_guard);
    return _requests.empty() ? "" : _requests.back();
  }
  std::vector<std::string> Requests() {
    const std::lock_guard lock(_guard);
    return _requests;
  }
  void Close() {
    // The destructor calls this again after an explicit Close, and a thread can't be joined twice.
    if (_isClosed.exchange(true)) return;
    _thread.join();
    close(_socket);
  }

 private:
  void Serve() {
    std::vector<int> waiting;
    while (!_isClosed) {
      pollfd caller{_socket, POLLIN, 0};
      // Waiting at most 2 milliseconds lets the loop notice a new answer or the end. Read locks
      // the mutex itself, so it must run before the lock below.
      if (poll(&caller, 1, 2) > 0) Read(waiting.emplace_back(accept(_socket, nullptr, nullptr)));
      const std::lock_guard lock(_guard);
      for (; !_answer.empty() && !waiting.empty(); waiting.pop_back()) {
        // The text goes out as it is, so it must hold the status line and headers too.
        // MSG_NOSIGNAL keeps a caller that hung up from raising SIGPIPE.
        send(waiting.back(), _answer.data(), _answer.size(), MSG_NOSIGNAL);
        close(waiting.back());
      }
    }
    for (const int client : waiting) close(client);
  }
  void Read(int client) {
    std::string request;
    char buffer[4096];
    while (!IsWhole(request)) {
      const ssize_t count = read(client, buffer, sizeof buffer);
      if (count <= 0) break;
      request.append(buffer, count);
    }
    const std::lock_guard lock(_guard);
    _requests.push_back(request);
  }
  static bool IsWhole(const std::string& request) {
    const std::size_t headerEnd = request.find("\r\n\r\n");
    if (headerEnd == std::string::npos) return false;
    const std::size_t length = request.find("Content-Length: ");
    // With the blank line found at 80 and a length of 5, the request is whole at 80 + 4 + 5 = 89
    // bytes.
    const std::size_t expected =
        length == std::string::npos ? 0 : std::stoul(request.substr(length + 16));
    return request.size() >= headerEnd + 4 + expected;
  }

  int _socket = -1, _port = 0;
  std::mutex _guard;  // guards the texts
  std::string _answer;
  std::vector<std::string> _requests;
  std::atomic<bool> _isClosed = false;
  std::thread _thread;
};
