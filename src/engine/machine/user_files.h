#pragma once

#include <optional>
#include <string>
#include <string_view>

// Where this run keeps what belongs to the player; "" when nothing is kept.
std::string& UserFolder();
// Until this program ends, however it ends. False when another one has the folder.
bool TakeUserFolder(const std::string& folder);

// Files that only their owner can read. Any thread may call these, and `errno` says what failed.
// Nothing of the game's is larger than what is read: the rest of a damaged file stays out.
std::optional<std::string> ReadFileAt(const std::string& path);
// The old text or the new one stands there whenever the program dies or the power fails, and the
// new one for good once this has answered. Several programs may write one file.
bool WriteFileAt(const std::string& path, std::string_view text);
// A copy beside it that stays, whatever becomes of the file. Gives its name, or "" when it failed.
std::string KeepCopyOf(const std::string& path);
// Where the preferences name the copy of a damaged file that they were read from.
constexpr std::string_view kDamagedFileKey = "DamagedFile";

// Such files in the player's folder, by name. A run that keeps nothing has none.
std::string UserFilePath(std::string_view name);  // "" in such a run
std::optional<std::string> ReadUserFile(std::string_view name);
bool WriteUserFile(std::string_view name, std::string_view text);
