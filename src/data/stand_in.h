#pragma once

#include <string>

// Stands in until the first player has a name, and is then removed with everything it owns.
inline const std::string kStandIn = "default";
