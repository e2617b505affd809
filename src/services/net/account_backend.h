#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "data/player_services.h"
#include "services/net/online_services.h"

// Who the player is, according to a provider. Must not be logged.
struct Proof {
  Provider provider = Provider::None;
  std::string userId = {}, token = {};
  void Fields(FieldVisitor& field);
  bool operator==(const Proof&) const = default;
};
std::optional<Proof> ReadProof(const std::string& text, Provider provider = Provider::None);
struct Session {
  std::string playerId, ticket;
  bool operator==(const Session&) const = default;
};

enum class SignInEnd { SignedIn, Cancelled, Failed };

// One provider's own sign-in.
class ISignIn {
 public:
  using Done = std::function<void(SignInEnd, const Proof&)>;
  virtual ~ISignIn() = default;

  virtual void SignIn(Done done) = 0;
  virtual std::vector<std::string> Friends() const { return {}; }  // of the player who is signed in
};

struct BackendAnswer {
  std::string error = {};              // empty if it worked
  Session session = {};                // of a sign-in
  std::optional<StringMap> data = {};  // of a read, which may come without any
  bool isDamaged = false;              // some data exists but can't be read
  bool isSignedOut = false;            // an error: the session has ended
  bool Ok() const { return error.empty(); }
};

// Only signing in by hand creates a new account. A known account that isn't found may be on a
// missing drive, or deleted from another device.
enum class Account { Known, KnownOrNew };

// Stores accounts, each with named texts.
class IAccountBackend {
 public:
  using Done = std::function<void(const BackendAnswer&)>;
  using Pairs = std::vector<std::pair<std::string, std::string>>;
  virtual ~IAccountBackend() = default;

  virtual void SignIn(const Proof& proof, Account which, Done done) = 0;
  virtual void Link(const Session& session, const Proof& proof, Done done) = 0;
  virtual void ReadData(const Session& session, Done done) = 0;
  virtual void WriteData(const Session& session, const Pairs& data, Done done) = 0;  // all or none
  virtual void DeleteAccount(const Session& session, const Pairs& names, Done done) = 0;
};

std::string ToJsonObject(const IAccountBackend::Pairs& members);
std::string NewGuid();
std::string LastingGuid(std::string_view preference);  // created on first use
