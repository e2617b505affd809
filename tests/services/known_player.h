#pragma once

#include "services/net/account_backend.h"

// A provider that knows the player, and their friends.
struct KnownPlayer : ISignIn {
  explicit KnownPlayer(Provider by, std::vector<std::string> named = {})
      : provider(by), friends(std::move(named)) {}
  void SignIn(Done done) override {
    const Proof proof{provider, "secret-id", "secret-token"};
    InALaterFrame([done, proof] { done(SignInEnd::SignedIn, proof); });
  }
  std::vector<std::string> Friends() const override { return friends; }

  Provider provider;
  std::vector<std::string> friends;
};
