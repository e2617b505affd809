#pragma once

#include <fmt/format.h>

#include "services/net/online_services.h"

// Replaces an analytics sink with a list, and returns it: "name", or "name key=value".
//
//   const auto& events = HeardEvents(Online().firebase);
inline std::vector<std::string>& HeardEvents(std::unique_ptr<IEventSink>& sink) {
  struct List : IEventSink {
    std::vector<std::string> events;

    bool IsReady() const override { return true; }
    void Send(const std::string& event, const std::vector<Param>& params) override {
      std::string& line = events.emplace_back(event);
      for (const Param& param : params) {
        std::visit([&](const auto& value) { line += fmt::format(" {}={}", param.name, value); },
                   param.value);
      }
    }
  };
  sink = std::make_unique<List>();
  return static_cast<List&>(*sink).events;
}
