#pragma once

#include "data/save_records.h"
#include "engine/json.h"

// Brings a save of an older release up to date, one structure version after the other. `json` is
// the text that it was read from; nothing for a profile that comes from an account.
void UpgradeToCurrent(StandaloneSavedData& save, const JsonValue& json);
