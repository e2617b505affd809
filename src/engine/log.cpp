/*
 * Passes each line to spdlog and then to one optional listener; a lock keeps the calls to it from
 * overlapping between threads.
 */
#include "engine/log.h"

#include <spdlog/spdlog.h>

#include <mutex>

namespace {
std::function<void(LogLevel, std::string_view)> listener;
std::recursive_mutex guard;  // of the listener, which may log as well
}  // namespace

void LogText(LogLevel level, std::string_view text) {
  const auto severity = level == LogLevel::Info      ? spdlog::level::info
                        : level == LogLevel::Warning ? spdlog::level::warn
                                                     : spdlog::level::err;
  // Passed as an argument, so that braces in the text aren't taken for a format.
  spdlog::log(severity, "{}", text);
  const std::lock_guard lock(guard);
  if (listener) listener(level, text);
}

void ListenToLog(std::function<void(LogLevel, std::string_view)> newListener) {
  const std::lock_guard lock(guard);
  listener = std::move(newListener);
}
