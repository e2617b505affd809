#include "services/net/account_backend.h"

#include <random>

#include "engine/files/json.h"
#include "engine/machine/platform.h"

void Proof::Fields(FieldVisitor& field) {
  field("provider", provider);
  field("id", userId);
  field("token", token);
}

std::optional<Proof> ReadProof(const std::string& text, Provider provider) {
  Proof proof{provider};
  const JsonDocument document(text);
  if (document.Ok()) FromJson(document.Root(), proof);
  return proof.userId.empty() ? std::nullopt : std::optional(proof);
}

std::string ToJsonObject(const IAccountBackend::Pairs& members) {
  JsonWriter json;
  json.BeginObject();
  for (const auto& [name, text] : members) {
    json.Key(name);
    json.String(text);
  }
  json.EndObject();
  return json.Take();
}

// Doesn't use the game's random numbers, which a seed repeats.
std::string NewGuid() {
  std::random_device chance;
  std::string guid = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx";
  for (char& digit : guid) {
    if (digit == 'x') digit = "0123456789abcdef"[chance() % 16];
  }
  return guid;
}

std::string LastingGuid(std::string_view preference) {
  if (!Prefs().Has(preference)) Prefs().SetString(preference, NewGuid());
  return Prefs().GetString(preference);
}
