#pragma once

#include "engine/basics/ref.h"
#include "services/net/account_backend.h"

// A provider without a network. Unless the settings name the player, it makes one up and keeps it
// in the cloud folder, so that all devices which share the folder sign in as the same.
class LocalSignIn : public ISignIn, public Referable {
 public:
  LocalSignIn(Provider provider, std::string_view name, ServiceSettings settings);

  void Start() override;
  std::optional<Proof> Current() const override { return _current; }
  void SignIn(std::function<void(SignInEnd)> done) override;
  void SignOut() override;
  std::vector<std::string> Friends() const override;

 private:
  std::optional<Proof> Read(const std::string& path) const;
  SignInEnd Ask();

  Provider _provider;
  std::string _file;
  ServiceSettings _settings;
  std::optional<Proof> _current;
};
