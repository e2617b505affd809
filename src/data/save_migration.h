#pragma once

#include "data/save_records.h"

// Brings a save of an older release up to date, one structure version after the other. `json` is
// what it was read from; nothing for a profile that comes from an account.
void UpgradeToCurrent(StandaloneSavedData& save, const JsonValue& json);
