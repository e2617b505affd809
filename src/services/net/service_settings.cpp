#include "services/net/service_settings.h"

#include <cctype>
#include <cstdlib>

#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/machine/user_files.h"
#include "services/net/checked_record.h"

namespace {

// "tuningAddress" becomes THORNVEX_TUNING_ADDRESS.
std::string VariableFor(std::string_view field) {
  std::string name = "THORNVEX_";
  for (const char letter : field) {
    if (std::isupper(letter)) name += '_';
    name += static_cast<char>(std::toupper(letter));
  }
  return name;
}

struct EnvironmentReader final : FieldVisitor {
  void Field(std::string_view name, void* value, const FieldOps& ops) override {
    const std::string variable = VariableFor(name);
    const char* text = std::getenv(variable.c_str());
    if (text && !ops.readText(value, text)) LogWarning("{} can't be read", variable);
  }
};

}  // namespace

void ServiceSettings::Fields(FieldVisitor& field) {
  FIELDS(tuningAddress, flagsAddress, promoCodes, cloudFolder, accountAddress, functionsAddress,
         titleId, webClientId, limitedLogin, signInId, signInToken, signInAnswer, signInFriends,
         statisticsAddress, analytics, store, adverts, interstitials, osVersion, memory,
         rewardedUnit, interstitialUnit, rewardedUnitSet2, interstitialUnitSet2);
}

ServiceSettings ServiceSettings::Read() {
  ServiceSettings settings;
  if (const auto text = ReadUserFile("services.json")) {
    const JsonDocument json(*text);
    const std::string fault = json.Ok() ? ReadChecked(json.Root(), settings) : json.Error();
    if (!fault.empty()) LogWarning("services.json: {}", fault);
  }
  EnvironmentReader environment;
  settings.Fields(environment);
  return settings;
}
