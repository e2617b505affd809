#pragma once

#include "engine/basics/ref.h"
#include "services/net/account_backend.h"

// A provider without a network. Unless the settings name the player, it makes up an identity and
// keeps it in the cloud folder, where all devices that share the folder find it.
class LocalSignIn : public ISignIn, public Referable {
 public:
  LocalSignIn(Provider provider, std::string_view name, ServiceSettings settings);

  void SignIn(Done done) override;
  std::vector<std::string> Friends() const override;

 private:
  SignInEnd Ask(Proof& proof) const;

  Provider _provider;
  std::string _file;
  ServiceSettings _settings;
};
