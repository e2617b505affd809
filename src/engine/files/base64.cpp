/*
 * Converts bytes to Base64 text and back, three bytes to four digits at a time through a 24-bit
 * group. Both directions share `kDigits`, from which the decoder builds its reverse table at
 * compile time. Decoding gathers errors as it goes and checks them once at the end.
 */
#include "engine/files/base64.h"

#include <array>
#include <cstdint>

namespace {

constexpr std::string_view kDigits =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

}  // namespace

std::string ToBase64(std::string_view bytes) {
  // Rounds up to whole groups: 4 bytes give (4 + 2) / 3 * 4 = 8 characters. Padding is already in
  // place.
  std::string text((bytes.size() + 2) / 3 * 4, '=');
  std::size_t out = 0;
  for (std::size_t i = 0; i < bytes.size(); i += 3) {
    const std::size_t count = std::min<std::size_t>(3, bytes.size() - i);
    std::uint32_t group = 0;
    for (std::size_t k = 0; k < 3; ++k) {
      group = group << 8 | (k < count ? static_cast<unsigned char>(bytes[i + k]) : 0u);
    }
    for (std::size_t k = 0; k < 4; ++k, ++out) {
      // `count` bytes need `count` + 1 digits. The single byte 77 gives 19 and 16, so "TQ==".
      if (k <= count) text[out] = kDigits[group >> (18 - 6 * k) & 63];
    }
  }
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  static constexpr auto kValues = [] {
    std::array<signed char, 256> values{};
    values.fill(-1);
    for (std::size_t i = 0; i < kDigits.size(); ++i) {
      values[static_cast<unsigned char>(kDigits[i])] = static_cast<signed char>(i);
    }
    return values;
  }();
  if (text.size() % 4 != 0) return {};
  if (text.empty()) return std::string();
  std::string bytes(text.size() / 4 * 3, '\0');
  char* out = bytes.data();
  // -1 has all bits set, so one bad digit keeps this negative whatever follows.
  int allValues = 0;  // negative if any value is
  const auto decode = [&](const char* digits) {
    std::uint32_t group = 0;
    for (int i = 0; i < 4; ++i) {
      const int value = kValues[static_cast<unsigned char>(digits[i])];
      allValues |= value;
      group = group << 6 | static_cast<std::uint32_t>(value & 63);
    }
    for (int shift = 16; shift >= 0; shift -= 8) *out++ = static_cast<char>(group >> shift & 0xff);
  };
  // Can't wrap below zero, since empty text has already returned.
  const std::size_t last = text.size() - 4;
  for (std::size_t i = 0; i < last; i += 4) decode(&text[i]);
  // Only the last group may be padded. Padding counts as zeros.
  std::string end(text.substr(last));
  const std::size_t padding = end.ends_with("==") ? 2 : end.ends_with('=') ? 1 : 0;
  // "TQ==" becomes "TQAA", which decodes to 77, 0, 0; the resize below drops both zeros. A '='
  // elsewhere is refused as a bad digit.
  end.replace(4 - padding, padding, padding, 'A');
  decode(end.data());
  if (allValues < 0) return {};
  bytes.resize(bytes.size() - padding);
  return bytes;
}
