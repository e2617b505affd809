#include "engine/basics/log.h"

#include <spdlog/spdlog.h>

#include <mutex>
#include <utility>

namespace {
std::function<void(LogLevel, std::string_view)> listener;
std::recursive_mutex guard;  // guards the listener, which may itself log
thread_local const LogSource* source = nullptr;
}  // namespace

LogSource::LogSource(std::function<std::string()> place)
    : _place(std::move(place)), _outer(std::exchange(source, this)) {}
LogSource::~LogSource() {
  source = _outer;
}

void LogText(LogLevel level, std::string_view text) {
  std::string withSource;
  if (source) text = withSource = fmt::format("{}: {}", source->Place(), text);
  const auto severity = level == LogLevel::Info      ? spdlog::level::info
                        : level == LogLevel::Warning ? spdlog::level::warn
                                                     : spdlog::level::err;
  spdlog::log(severity, "{}", text);
  const std::lock_guard lock(guard);
  if (listener) listener(level, text);
}

void ListenToLog(std::function<void(LogLevel, std::string_view)> newListener) {
  const std::lock_guard lock(guard);
  listener = std::move(newListener);
}
