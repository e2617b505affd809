#pragma once

#include "services/net/online_services.h"

struct GameData;

// Asks for the tuned values, and puts those that are held into force meanwhile. Call it when the
// catalogue is loaded: what that holds then are the defaults.
void StartRemoteTuning();

// Writes tuned values into the catalogue and `QRemoteTuningVariables`. What they don't name, and
// what can't be read or makes no sense, gets its default.
void HandleRemoteUpdate(const StringMap& texts, const GameData& defaults, GameData& catalogue);
