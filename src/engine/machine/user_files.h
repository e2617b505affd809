#pragma once

#include <optional>
#include <string>
#include <string_view>

// This run's folder for the player's files; "" if nothing is saved.
std::string& UserFolder();
// Locks the folder until this program ends, however it ends. False if another program has it.
bool TakeUserFolder(const std::string& folder);

// Files that only their owner can read, from any thread. Reading and writing set `errno` if they
// fail. Reading stops after 64 MB, as only damaged files are larger.
std::optional<std::string> ReadFileAt(const std::string& path);
// If the program dies or the power fails, the file holds the old text or the new one, and after
// this has returned the new one. Several programs may write the same file.
bool WriteFileAt(const std::string& path, std::string_view text);
// Makes a lasting copy beside the file. Returns the copy's path, or "" if it failed.
std::string KeepCopyOf(const std::string& path);
// The preference that names the copy of the damaged file from which the preferences were read.
constexpr std::string_view kDamagedFileKey = "DamagedFile";

// The same for files in the player's folder, by name. A run that saves nothing has none.
std::string UserFilePath(std::string_view name);  // "" in such a run
std::optional<std::string> ReadUserFile(std::string_view name);
bool WriteUserFile(std::string_view name, std::string_view text);
