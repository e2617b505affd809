#include "engine/machine/user_files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <utility>

#include "engine/basics/log.h"

namespace {

constexpr std::size_t kMostRead = 64 << 20;

class OpenFile {
 public:
  OpenFile(const std::string& path, int how) : _file(open(path.c_str(), how | O_CLOEXEC, 0600)) {}
  OpenFile(const OpenFile&) = delete;
  OpenFile& operator=(const OpenFile&) = delete;
  ~OpenFile() {
    const int problem = errno;
    if (_file >= 0) close(_file);
    errno = problem;
  }
  operator int() const { return _file; }

 private:
  const int _file;
};

bool IsStillAt(int file, const std::string& path) {
  struct stat own = {}, there = {};
  return fstat(file, &own) == 0 && stat(path.c_str(), &there) == 0 && own.st_ino == there.st_ino;
}

bool WriteAll(int file, std::string_view text) {
  if (ftruncate(file, 0) != 0) return false;  // removes what a killed program left
  while (!text.empty()) {
    const ssize_t written = write(file, text.data(), text.size());
    if (written < 0 && errno != EINTR) return false;
    text.remove_prefix(static_cast<std::size_t>(std::max<ssize_t>(written, 0)));
  }
  return fsync(file) == 0;
}

// Makes a new name survive a power cut. Some file systems can't do this, and report EINVAL.
bool SyncFolder(const std::string& folder) {
  const OpenFile opened(folder, O_RDONLY | O_DIRECTORY);
  return opened >= 0 && (fsync(opened) == 0 || errno == EINVAL);
}

}  // namespace

std::string& UserFolder() {
  static std::string folder;
  return folder;
}

bool TakeUserFolder(const std::string& folder) {
  static std::optional<OpenFile> lock;
  lock.reset();
  UserFolder() = folder;
  if (folder.empty()) return true;
  std::error_code error;  // a folder that can't be created or written is noticed when saving
  std::filesystem::create_directories(folder, error);
  lock.emplace(UserFilePath("lock"), O_RDWR | O_CREAT);
  return *lock < 0 || flock(*lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

std::optional<std::string> ReadFileAt(const std::string& path) {
  const OpenFile file(path, O_RDONLY);
  if (file < 0) return std::nullopt;
  std::string text;
  for (std::size_t size = 0; size < kMostRead;) {
    text.resize(size + (64 << 10));
    const ssize_t count = read(file, text.data() + size, text.size() - size);
    if (count < 0 && errno != EINTR) return std::nullopt;
    size += static_cast<std::size_t>(std::max<ssize_t>(count, 0));
    text.resize(size);
    if (count == 0) break;
  }
  return text;
}

bool WriteFileAt(const std::string& path, std::string_view text) {
  const std::filesystem::path folder = std::filesystem::path(path).parent_path();
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  const std::string draft = path + ".new";
  while (true) {
    const OpenFile file(draft, O_WRONLY | O_CREAT);
    if (file < 0 || flock(file, LOCK_EX) != 0) return false;
    if (!IsStillAt(file, draft)) continue;  // another program has just renamed this draft
    if (WriteAll(file, text) && std::rename(draft.c_str(), path.c_str()) == 0) break;
    const int problem = errno;
    unlink(draft.c_str());
    errno = problem;
    return false;
  }
  return SyncFolder(folder);
}

std::string KeepCopyOf(const std::string& path) {
  int count = 1;
  const auto name = [&] { return fmt::format("{}.damaged-{}", path, count); };
  std::error_code error;
  while (std::filesystem::exists(name(), error)) ++count;
  // Files are replaced and never changed, so a hard link is as good as a copy.
  std::filesystem::create_hard_link(path, name(), error);
  if (error) std::filesystem::copy_file(path, name(), error);
  return error ? "" : name();
}

std::string UserFilePath(std::string_view name) {
  return UserFolder().empty() ? "" : fmt::format("{}/{}", UserFolder(), name);
}

std::optional<std::string> ReadUserFile(std::string_view name) {
  const std::string path = UserFilePath(name);
  auto text = ReadFileAt(path);
  if (!text && errno != ENOENT) LogWarning("{} could not be read: {}", path, std::strerror(errno));
  return text;
}

bool WriteUserFile(std::string_view name, std::string_view text) {
  const std::string path = UserFilePath(name);
  if (path.empty()) return false;
  const bool isWritten = WriteFileAt(path, text);
  if (!isWritten) LogWarning("{} could not be written: {}", path, std::strerror(errno));
  return isWritten;
}
