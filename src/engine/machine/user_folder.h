#pragma once

#include <string>

// Where this run keeps what belongs to the player; "" when nothing is kept. The engine sets it.
inline std::string& UserFolder() {
  static std::string folder;
  return folder;
}
