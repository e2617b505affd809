#pragma once

#include "data/save_records.h"

// Brings a save of an older release up to date, one structure version after the other. `json` is
// the text that it was read from; empty for a profile from an account.
void UpgradeToCurrent(StandaloneSavedData& save, const JsonValue& json);
