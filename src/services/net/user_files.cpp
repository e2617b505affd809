#include "services/net/user_files.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/basics/log.h"
#include "engine/machine/user_folder.h"

std::string UserFilePath(std::string_view name) {
  return UserFolder().empty() ? "" : fmt::format("{}/{}", UserFolder(), name);
}

std::optional<std::string> ReadUserFile(std::string_view name) {
  const std::ifstream file(UserFilePath(name), std::ios::binary);
  if (!file) return std::nullopt;
  std::ostringstream text;
  text << file.rdbuf();
  return text.str();
}

bool WriteUserFile(std::string_view name, std::string_view text) {
  const std::string path = UserFilePath(name);
  if (path.empty()) return false;
  std::ofstream file(path + ".new", std::ios::binary);
  file << text;
  file.close();
  std::error_code error;
  if (file) std::filesystem::rename(path + ".new", path, error);
  if (!file || error) LogWarning("{} could not be written", path);
  return file && !error;
}
