#include "services/net/local_sign_in.h"

#include <fmt/format.h>

#include <cerrno>
#include <cstring>

#include "engine/basics/log.h"
#include "engine/machine/user_files.h"

LocalSignIn::LocalSignIn(Provider provider, std::string_view name, ServiceSettings settings)
    : _provider(provider),
      _file(fmt::format("made-up-sign-in-{}.json", name)),
      _settings(std::move(settings)) {}

void LocalSignIn::SignIn(Done done) {
  InALaterFrame([self = Ref<LocalSignIn>(this), done] {
    Proof proof;
    const SignInEnd end = self ? self->Ask(proof) : SignInEnd::Failed;
    done(end, proof);
  });
}

SignInEnd LocalSignIn::Ask(Proof& proof) const {
  if (_settings.signInAnswer == "cancelled") return SignInEnd::Cancelled;
  if (_settings.signInAnswer != "ok" || _settings.cloudFolder.empty()) return SignInEnd::Failed;
  const std::string shared = fmt::format("{}/{}", _settings.cloudFolder, _file);
  const auto fail = [&shared](std::string_view what) {
    LogWarning("{} can't be {}: {}", shared, what, std::strerror(errno));
    return SignInEnd::Failed;
  };
  const auto known = ReadFileAt(shared);
  if (!known && errno != ENOENT) return fail("read");  // it may be another user's
  proof = ReadProof(known.value_or(""), _provider).value_or(Proof());
  if (proof.userId.empty()) {
    proof = {_provider, NewGuid(), NewGuid()};
    const std::string text = ToJsonObject({{"id", proof.userId}, {"token", proof.token}});
    if (!WriteFileAt(shared, text)) return fail("written");
  }
  if (!_settings.signInId.empty()) proof.userId = _settings.signInId;
  if (!_settings.signInToken.empty()) proof.token = _settings.signInToken;
  return SignInEnd::SignedIn;
}

std::vector<std::string> LocalSignIn::Friends() const {
  const bool isSignedIn = TheAccount().SignedInWith() == _provider;
  return isSignedIn ? _settings.signInFriends : std::vector<std::string>();
}
