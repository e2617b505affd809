#pragma once

#include <fstream>

#include "services/net/online_services.h"

// Writes each event as a line of JSON to a file in the player's folder. A full file is emptied.
class LogSink : public IEventSink {
 public:
  static constexpr std::streamoff kLongestFile = 1 << 20;

  explicit LogSink(std::string_view fileName);  // "" discards all events

  bool IsReady() const override { return true; }
  void Send(const std::string& event, const std::vector<Param>& params) override;

 private:
  std::string _path;
  std::ofstream _file;
};
