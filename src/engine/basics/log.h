#pragma once

#include <fmt/format.h>

#include <functional>
#include <string>
#include <string_view>

enum class LogLevel { Info, Warning, Error };

void LogText(LogLevel level, std::string_view text);

template <class... Args>
void LogInfo(fmt::format_string<Args...> format, Args&&... args) {
  LogText(LogLevel::Info, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogWarning(fmt::format_string<Args...> format, Args&&... args) {
  LogText(LogLevel::Warning, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogError(fmt::format_string<Args...> format, Args&&... args) {
  LogText(LogLevel::Error, fmt::format(format, std::forward<Args>(args)...));
}

// While one exists, its thread's log lines begin with the place in the file being read.
class LogSource {
 public:
  explicit LogSource(std::function<std::string()> place);  // called for each line
  ~LogSource();
  LogSource(const LogSource&) = delete;
  LogSource& operator=(const LogSource&) = delete;

  std::string Place() const { return _place(); }

 private:
  std::function<std::string()> _place;
  const LogSource* _outer;
};

// Also passes every line of any thread to `listener`, one at a time; for tests and the command
// line. Null removes it.
void ListenToLog(std::function<void(LogLevel, std::string_view)> listener);
