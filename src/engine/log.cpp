#include "engine/log.h"

#include <spdlog/spdlog.h>

namespace {
std::function<void(LogLevel, std::string_view)> listener;
}

void LogText(LogLevel level, std::string_view text) {
  const auto severity = level == LogLevel::Info      ? spdlog::level::info
                        : level == LogLevel::Warning ? spdlog::level::warn
                                                     : spdlog::level::err;
  spdlog::log(severity, "{}", text);
  if (listener) listener(level, text);
}

void ListenToLog(std::function<void(LogLevel, std::string_view)> newListener) {
  listener = std::move(newListener);
}
