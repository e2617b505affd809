#pragma once

#include <fstream>

#include "services/net/online_services.h"

// Writes each event as a line of JSON into a file of the player's folder. A full file starts anew.
class LogSink : public IEventSink {
 public:
  static constexpr std::streamoff kLongestFile = 1 << 20;

  explicit LogSink(std::string_view fileName);  // "": events go nowhere

  bool IsReady() const override { return true; }
  void Send(const std::string& event, const std::vector<Param>& params) override;

 private:
  std::string _path;
  std::ofstream _file;
};
