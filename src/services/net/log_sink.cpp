#include "services/net/log_sink.h"

#include "engine/files/json.h"
#include "engine/machine/user_files.h"

LogSink::LogSink(std::string_view fileName) {
  if (fileName.empty()) return;
  _path = UserFilePath(fileName);
  _file.open(_path, std::ios::app | std::ios::ate);
}

void LogSink::Send(const std::string& event, const std::vector<Param>& params) {
  if (!_file.is_open()) return;
  JsonWriter json;
  json.BeginObject();
  json.Key("event");
  json.String(event);
  for (const Param& param : params) {
    json.Key(param.name);
    const int* number = std::get_if<int>(&param.value);
    number ? json.Int(*number) : json.String(std::get<std::string>(param.value));
  }
  json.EndObject();
  const std::string line = json.Take();
  if (std::streamoff(_file.tellp()) + std::ssize(line) >= kLongestFile)
    _file = std::ofstream(_path);
  _file << line << std::endl;
}
