#pragma once

#include <string>
#include <string_view>

// "3 Gems", from the key of a thing's name. Where a noun would have to agree with its number, the
// language's pattern keeps the two apart: "Самоцветы ×3".
std::string CountOf(int count, std::string_view key);

// The plural has a key of its own, which things like wood do without.
std::string NameForCount(int count, std::string_view key);
