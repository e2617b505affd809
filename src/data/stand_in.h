#pragma once

#include <string>

// The player who is there until the first one has a name, and then gives way with all they own.
inline const std::string kStandIn = "default";
