#include "services/net/user_files.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/basics/log.h"
#include "engine/machine/user_folder.h"

std::optional<std::string> ReadFileAt(const std::string& path) {
  const std::ifstream file(path, std::ios::binary);
  if (!file) return std::nullopt;
  std::ostringstream text;
  text << file.rdbuf();
  return text.str();
}

bool WriteFileAt(const std::string& path, std::string_view text) {
  std::error_code error;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
  std::string draft = path + ".XXXXXX";  // another device may be writing too
  const int file = mkstemp(draft.data());
  if (file < 0) return false;
  const bool isWhole = write(file, text.data(), text.size()) == std::ssize(text);
  const bool isWritten = close(file) == 0 && isWhole;
  if (isWritten) std::filesystem::rename(draft, path, error);
  if (isWritten && !error) return true;
  std::filesystem::remove(draft, error);
  return false;
}

std::string UserFilePath(std::string_view name) {
  return UserFolder().empty() ? "" : fmt::format("{}/{}", UserFolder(), name);
}

std::optional<std::string> ReadUserFile(std::string_view name) {
  return ReadFileAt(UserFilePath(name));
}

bool WriteUserFile(std::string_view name, std::string_view text) {
  const std::string path = UserFilePath(name);
  if (path.empty()) return false;
  const bool isWritten = WriteFileAt(path, text);
  if (!isWritten) LogWarning("{} could not be written", path);
  return isWritten;
}
