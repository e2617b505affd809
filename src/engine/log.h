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

// While one stands, the lines of its thread begin with the name of the file that is being read.
class LogSource {
 public:
  explicit LogSource(std::string_view file);
  ~LogSource();
  LogSource(const LogSource&) = delete;
  LogSource& operator=(const LogSource&) = delete;

 private:
  std::string_view _outer;
};

// Hears every line as well, of any thread, one at a time; for tests and the command line. Null
// takes it away.
void ListenToLog(std::function<void(LogLevel, std::string_view)> listener);
