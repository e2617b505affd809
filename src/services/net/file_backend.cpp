#include "services/net/file_backend.h"

#include <fmt/format.h>

#include <cstdint>
#include <filesystem>

#include "engine/machine/user_files.h"
#include "engine/time/clock.h"
#include "services/net/json_values.h"

namespace {

constexpr std::string_view kNoAccount = "there is no such account";

// Valid as a file name for any text, and the same on every device.
std::string Digest(std::string_view text) {
  std::uint64_t hash = 0xcbf29ce484222325;
  for (const char letter : text) hash = (hash ^ static_cast<unsigned char>(letter)) * 0x100000001b3;
  return fmt::format("{:016x}", hash);
}

BackendAnswer Read(const std::string& file) {
  const auto text = ReadFileAt(file);
  if (!text) return {.error = std::string(kNoAccount), .isSignedOut = true};
  auto data = JsonValues::Parse(*text);
  if (!data) return {.data = StringMap(), .isDamaged = true};
  return {.data = std::move(data)};
}

BackendAnswer Write(const std::string& file, const StringMap& data) {
  if (WriteFileAt(file, ToJsonObject({data.begin(), data.end()}))) return {};
  return {.error = "the account's file can't be written"};
}

}  // namespace

void FileBackend::Do(const Session& session, Work work, Done done) {
  if (_folder.empty()) return InALaterFrame([done] { done({.error = "no folder for accounts"}); });
  const std::string file = fmt::format("{}/{}.json", _folder, session.ticket);
  _work.Do([work = std::move(work), file] { return work(file); }, std::move(done));
}

// The token is part of the file's name, so that the user id alone doesn't open the account.
void FileBackend::SignIn(const Proof& proof, Account which, Done done) {
  const std::string player = fmt::format("{} {}", static_cast<int>(proof.provider), proof.userId);
  const Session session{Digest(player), Digest(player + " " + proof.token)};
  const auto open = [session, which](const std::string& file) {
    std::error_code error;
    const bool isNew = !std::filesystem::exists(file, error) && !error;
    if (isNew && which == Account::Known) return BackendAnswer{.error = std::string(kNoAccount)};
    BackendAnswer answer = isNew ? Write(file, {}) : BackendAnswer();
    answer.session = session;
    return answer;
  };
  Do(session, open, std::move(done));
}

// An account here is linked to its provider from the start.
void FileBackend::Link(const Session& session, const Proof&, Done done) {
  Do(session, Read, std::move(done));
}

void FileBackend::ReadData(const Session& session, Done done) {
  Do(session, Read, std::move(done));
}

void FileBackend::WriteData(const Session& session, const Pairs& data, Done done) {
  const auto change = [data](const std::string& file) {
    BackendAnswer account = Read(file);
    if (account.isDamaged && KeepCopyOf(file).empty())
      account.error = "a damaged file can't be set aside";
    if (!account.Ok()) return account;
    for (const auto& [key, text] : data) (*account.data)[key] = text;
    return Write(file, *account.data);
  };
  Do(session, change, std::move(done));
}

void FileBackend::DeleteAccount(const Session& session, const Pairs&, Done done) {
  const auto remove = [](const std::string& file) {
    std::error_code error;
    std::filesystem::remove(file, error);
    return BackendAnswer{.error = error ? error.message() : ""};
  };
  Do(session, remove, std::move(done));
}
