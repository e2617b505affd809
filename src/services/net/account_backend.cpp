#include "services/net/account_backend.h"

#include <random>

#include "engine/files/json.h"
#include "engine/machine/platform.h"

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

// Not from the game's chance, which a seed repeats.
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
