#include "services/net/local_sign_in.h"

#include <fmt/format.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/basics/log.h"
#include "engine/machine/user_files.h"
#include "services/net/json_values.h"

namespace {

std::string AsText(const Proof& proof) {
  return ToJsonObject({{"id", proof.userId}, {"token", proof.token}});
}

}  // namespace

LocalSignIn::LocalSignIn(Provider provider, std::string_view name, ServiceSettings settings)
    : _provider(provider),
      _file(fmt::format("sign-in-{}.json", name)),
      _settings(std::move(settings)) {}

std::optional<Proof> LocalSignIn::Read(const std::string& path) const {
  auto values = JsonValues::Parse(ReadFileAt(path).value_or(""));
  if (!values || (*values)["id"].empty()) return std::nullopt;
  return Proof{_provider, (*values)["id"], (*values)["token"]};
}

void LocalSignIn::Start() {
  _current = Read(UserFilePath(_file));
}

void LocalSignIn::SignIn(std::function<void(SignInEnd)> done) {
  InALaterFrame(
      [self = Ref<LocalSignIn>(this), done] { done(self ? self->Ask() : SignInEnd::Failed); });
}

SignInEnd LocalSignIn::Ask() {
  if (_settings.signInAnswer == "cancelled") return SignInEnd::Cancelled;
  if (_settings.signInAnswer != "ok" || _settings.cloudFolder.empty()) return SignInEnd::Failed;
  const std::string shared = fmt::format("{}/made-up-{}", _settings.cloudFolder, _file);
  std::optional<Proof> proof = Read(shared);
  if (!proof) {
    proof = Proof{_provider, NewGuid(), NewGuid()};
    if (!WriteFileAt(shared, AsText(*proof))) {
      LogWarning("{} can't be written: {}", shared, std::strerror(errno));
      return SignInEnd::Failed;
    }
  }
  if (!_settings.signInId.empty()) proof->userId = _settings.signInId;
  if (!_settings.signInToken.empty()) proof->token = _settings.signInToken;
  _current = proof;
  WriteUserFile(_file, AsText(*proof));
  return SignInEnd::SignedIn;
}

std::vector<std::string> LocalSignIn::Friends() const {
  return _current ? _settings.signInFriends : std::vector<std::string>();
}

void LocalSignIn::SignOut() {
  _current.reset();
  std::error_code error;
  std::filesystem::remove(UserFilePath(_file), error);
}
