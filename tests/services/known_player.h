#pragma once

#include "services/net/account_backend.h"

// A provider that knows the player, and their friends.
struct KnownPlayer : ISignIn {
  explicit KnownPlayer(Provider by, std::vector<std::string> named = {})
      : provider(by), friends(std::move(named)) {}
  void Start() override {}
  std::optional<Proof> Current() const override { return proof; }
  void SignIn(std::function<void(SignInEnd)> done) override {
    proof = Proof{provider, "secret-id", "secret-token"};
    InALaterFrame([done] { done(SignInEnd::SignedIn); });
  }
  void SignOut() override { proof.reset(); }
  std::vector<std::string> Friends() const override { return friends; }

  Provider provider;
  std::vector<std::string> friends;
  std::optional<Proof> proof;
};
