#pragma once

#include "services/net/account_backend.h"

struct HttpAnswer;

// Accounts on a server: each call is a JSON post to "<address>/Client/<call>".
class HttpBackend : public IAccountBackend {
 public:
  explicit HttpBackend(ServiceSettings settings) : _settings(std::move(settings)) {}

  void SignIn(const Proof& proof, Account which, Done done) override;
  void Link(const Session& session, const Proof& proof, Done done) override;
  void ReadData(const Session& session, Done done) override;
  void WriteData(const Session& session, const Pairs& data, Done done) override;
  void DeleteAccount(const Session& session, const Pairs& names, Done done) override;

  // Anything but a complete, well-formed success is an error.
  static BackendAnswer Parse(const HttpAnswer& answer);

 private:
  std::string ConnectionFor(const Proof& proof) const;  // "" if the token isn't an OpenID one
  void Call(std::string_view call, const Session& session, std::string json, Done done) const;

  ServiceSettings _settings;
};
