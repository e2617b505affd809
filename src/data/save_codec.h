#pragma once

#include <optional>
#include <string>
#include <string_view>

// The save string: Base64 of the text's length in bytes (32 bits, little-endian) and its gzip form.
struct GZipHelper {
  static std::string Compress(std::string_view text);
  // Returns nullopt for damaged or longer texts: save strings may come from outside.
  static std::optional<std::string> Decompress(std::string_view text,
                                               std::size_t longest = 64 << 20);
};
