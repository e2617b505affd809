#pragma once

#include "services/net/online_services.h"

struct GameData;

// Fetches the tuned values, and applies the cached ones until they arrive. Call it once the
// catalogue is loaded: its values at that time are the defaults.
void StartRemoteTuning();

// Writes tuned values into the catalogue and `QRemoteTuningVariables`. Missing, unreadable and
// senseless values get their defaults.
void HandleRemoteUpdate(const StringMap& texts, const GameData& defaults, GameData& catalogue);
