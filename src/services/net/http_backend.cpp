#include "services/net/http_backend.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdint>

#include "engine/files/fields.h"
#include "engine/machine/http.h"

namespace {

constexpr std::string_view ConnectionID = "FacebookLimitedLogin";

struct DataRecord {
  std::string Value;
  void Fields(FieldVisitor& field) { field("Value", Value); }
};

void ReadPayload(const JsonValue& payload, BackendAnswer& answer) {
  payload.ForEach([&answer](const JsonValue& member) {
    if (member.Key() == "PlayFabId") answer.session.playerId = member.String();
    if (member.Key() == "SessionTicket") answer.session.ticket = member.String();
    if (member.Key() != "Data" || !member.IsObject()) return;
    StringMap& data = answer.data.emplace();
    member.ForEach([&data](const JsonValue& entry) {
      const std::string key(entry.Key());
      DataRecord record;
      FromJson(entry, record);
      data[key] = std::move(record.Value);
    });
  });
}

struct Deletion {
  struct Result {
    bool success = false;
    void Fields(FieldVisitor& field) { field("success", success); }
  } result;
  void Fields(FieldVisitor& field) { field("result", result); }
};

// The ticket goes into a header, where a line break would start another one.
bool IsTicket(std::string_view text) {
  return !text.empty() && std::ranges::all_of(text, [](char c) { return c > ' ' && c <= '~'; });
}

void Post(const std::string& address, const Session& session, std::string json, HttpCallback done) {
  HttpHeaders headers;
  if (!session.ticket.empty()) headers.push_back("X-Authorization: " + session.ticket);
  Http().PostJson(address, std::move(json), std::move(done), headers);
}

// Adds a member to a JSON object.
std::string With(std::string object, std::string_view member) {
  object.pop_back();
  return fmt::format("{},{}}}", object, member);
}

}  // namespace

// The error leaves out the server's own text, which may repeat what was sent.
BackendAnswer HttpBackend::Parse(const HttpAnswer& answer) {
  if (answer.status == 0) return {.error = "no answer: " + answer.error};
  if (!answer.Ok()) {
    return {.error = fmt::format("status {}", answer.status), .isSignedOut = answer.status == 401};
  }
  const JsonDocument document(answer.body);
  if (!document.Ok() || !document.Root().IsObject()) return {.error = "the answer can't be read"};
  BackendAnswer read;
  std::int64_t code = 0;
  document.Root().ForEach([&](const JsonValue& member) {
    if (member.Key() == "code") code = member.Int();
    if (member.Key() == "data" && member.IsObject()) ReadPayload(member, read);
  });
  return code == 200 ? read : BackendAnswer{.error = fmt::format("code {}", code)};
}

void HttpBackend::Call(std::string_view call, const Session& session, std::string json,
                       Done done) const {
  Post(fmt::format("{}/Client/{}", _settings.accountAddress, call), session, std::move(json),
       [done](const HttpAnswer& answer) { done(Parse(answer)); });
}

std::string HttpBackend::ConnectionFor(const Proof& proof) const {
  if (proof.provider == Provider::Google) return _settings.webClientId;
  return std::string(_settings.limitedLogin ? ConnectionID : "");
}

// The server learns who the player is from the token, never from an id that anyone could name.
void HttpBackend::SignIn(const Proof& proof, Account which, Done done) {
  const std::string connection = ConnectionFor(proof);
  Pairs request{{"TitleId", _settings.titleId}};
  if (!connection.empty()) request.emplace_back("ConnectionId", connection);
  request.emplace_back(connection.empty() ? "AccessToken" : "IdToken", proof.token);
  Call(connection.empty() ? "LoginWithFacebook" : "LoginWithOpenIdConnect", {},
       With(ToJsonObject(request),
            fmt::format(R"("CreateAccount":{})", which == Account::KnownOrNew)),
       [done](const BackendAnswer& answer) {
         if (!answer.Ok() || IsTicket(answer.session.ticket)) return done(answer);
         done({.error = "the answer has no ticket"});
       });
}

void HttpBackend::Link(const Session& session, const Proof& proof, Done done) {
  const std::string connection = ConnectionFor(proof);
  if (connection.empty()) {
    Call("LinkFacebookAccount", session, ToJsonObject({{"AccessToken", proof.token}}), done);
  } else {
    Call("LinkOpenIdConnect", session,
         ToJsonObject({{"ConnectionId", connection}, {"IdToken", proof.token}}), done);
  }
}

void HttpBackend::ReadData(const Session& session, Done done) {
  Call("GetUserData", session,
       With(ToJsonObject({{"PlayFabId", session.playerId}}), R"("Keys":[])"), std::move(done));
}

void HttpBackend::WriteData(const Session& session, const Pairs& data, Done done) {
  Call("UpdateUserData", session, fmt::format(R"({{"Data":{}}})", ToJsonObject(data)),
       std::move(done));
}

void HttpBackend::DeleteAccount(const Session& session, const Pairs& names, Done done) {
  Post(_settings.functionsAddress + "/SubmitAccDeletion", session,
       fmt::format(R"({{"data":{}}})", ToJsonObject(names)), [done](const HttpAnswer& answer) {
         Deletion deletion;
         const JsonDocument document(answer.body);
         if (answer.Ok() && document.Ok()) FromJson(document.Root(), deletion);
         done({.error = deletion.result.success ? "" : "the deletion was not confirmed"});
       });
}
