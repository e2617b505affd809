#pragma once

#include <fmt/format.h>

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// All texts that players read, by key and in their language. Each language is one file; missing
// texts are shown in English.
struct Localer {
  static constexpr std::string_view kDefaultLanguage = "English";
  static std::span<const std::string_view> GetLocalerList();

  // Loads the player's language, and updates all texts on the screen.
  static void Init();
  // Saves the language of the device as the player's.
  static void SetSystemLanguage();
  static void SetLanguage(std::string_view language);  // the player's own choice
  static void Reload(std::string_view language);       // to preview it, without saving
  static std::string GetSystemLanguage();              // the player's saved one

  static bool HasText(std::string_view key);
  // Logs a warning and returns "#key#" if there is no such text.
  static std::string GetText(std::string_view key);
  // Replaces {0}, {1} and so on with the arguments.
  template <class... Args>
  static std::string GetText(std::string_view key, const Args&... args) {
    return Fill(GetText(key), std::array<std::string, sizeof...(Args)>{fmt::format("{}", args)...});
  }
  static std::string Fill(std::string_view text, std::span<const std::string> values);

  static std::string_view GetMonthNameByNumber(int month);  // a text's key; months count from 1
};
