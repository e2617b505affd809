#pragma once

#include <fmt/format.h>

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// All texts that players read, by key and in their language. Each language is one file; English
// helps out where it lacks a text.
struct Localer {
  static constexpr std::string_view kDefaultLanguage = "English";
  static std::span<const std::string_view> GetLocalerList();

  // Loads the player's language, and tells it to all who show texts.
  static void Init();
  // Takes up the language of the device and keeps it as the player's.
  static void SetSystemLanguage();
  static void SetLanguage(std::string_view language);  // the player's own choice
  static void Reload(std::string_view language);       // for a look at it
  static std::string GetSystemLanguage();              // the one the player keeps

  static bool HasText(std::string_view key);
  // "#key#", and a warning, where there is no such text.
  static std::string GetText(std::string_view key);
  // With the arguments in place of {0}, {1} and so on.
  template <class... Args>
  static std::string GetText(std::string_view key, const Args&... args) {
    return Fill(GetText(key), std::array<std::string, sizeof...(Args)>{fmt::format("{}", args)...});
  }
  static std::string Fill(std::string_view text, std::span<const std::string> values);

  static std::string_view GetMonthNameByNumber(int month);  // a text's key; months count from 1
};
