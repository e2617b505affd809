#pragma once

#include <optional>
#include <string>
#include <string_view>

// Small files that only their owner can read. The old text or the new one stands there, whenever
// the program dies. Any thread may call these two.
std::optional<std::string> ReadFileAt(const std::string& path);
bool WriteFileAt(const std::string& path, std::string_view text);

// Such files in the player's folder, by name. A run that keeps nothing has none.
std::string UserFilePath(std::string_view name);  // "" in such a run
std::optional<std::string> ReadUserFile(std::string_view name);
bool WriteUserFile(std::string_view name, std::string_view text);
