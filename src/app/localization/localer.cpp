/*
 * Looks texts up by key, first in the table of the current language and then in the English one.
 * The player's language is kept in the preferences: a change is saved there, read back by Init()
 * and passed to Reload(). Reload() replaces both tables and then calls an event, on which the
 * texts on the screen look themselves up again.
 */
#include "app/localization/localer.h"

#include <algorithm>
#include <cctype>
#include <unordered_map>

#include "app/events/event_manager.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "engine/machine/platform.h"

namespace {

constexpr std::string_view kLanguages[] = {
    "English",   "French",  "German", "Italian",  "Portuguese", "Russian",  "Spanish", "Ukrainian",
    "Polish",    "Czech",   "Dutch",  "Turkish",  "Indonesian", "Japanese", "Korean",  "Malay",
    "Hungarian", "Swedish", "Danish", "Croatian", "Slovakian",  "Romanian"};
constexpr std::string_view kMonths[] = {"January",   "February", "March",    "April",
                                        "May",       "June",     "July",     "August",
                                        "September", "October",  "November", "December"};
constexpr std::string_view kPreference = "SystemLanguage";

using Texts = std::unordered_map<std::string, std::string>;

void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
  // Goes on behind the inserted text, so that a replacement is not searched again. `from` must not
  // be empty, since an empty string is found everywhere.
  for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) {
    text.replace(at, from.size(), to);
  }
}

// Translators' tools leave these in the tables.
std::string Unescaped(std::string text) {
  ReplaceAll(text, "&lt;", "<");
  ReplaceAll(text, "&gt;", ">");
  ReplaceAll(text, "&#13;", "\n");
  ReplaceAll(text, "\r", "\n");
  return text;
}

}  // namespace

template <>
struct FieldType<Texts> {
  static void FromJson(Texts& texts, const JsonValue& json) {
    json.ForEach([&texts](const JsonValue& text) {
      // If a key occurs twice, the later text counts.
      texts[std::string(text.Key())] = Unescaped(text.String());
    });
  }
  static void ToJson(const Texts&, JsonWriter&) {}
};

namespace {

struct LocalizationTextContainer {
  Texts texts;
  void Fields(FieldVisitor& field) { field("Texts", texts); }
};

// The current language, then the one that replaces its missing texts.
std::shared_ptr<const LocalizationTextContainer> tables[2];

std::shared_ptr<const LocalizationTextContainer> Load(std::string_view language) {
  const std::string path = "Data/Locales/" + std::string(language);
  // Without a file the table is null, and FindText() passes over it.
  return Resources().Exists(path) ? Resources().Data<LocalizationTextContainer>(path) : nullptr;
}

const std::string* FindText(std::string_view key) {
  for (const auto& table : tables) {
    if (!table) continue;
    const auto found = table->texts.find(std::string(key));
    // Points into the table, so it must not be kept across a Reload().
    if (found != table->texts.end()) return &found->second;
  }
  return nullptr;
}

}  // namespace

std::span<const std::string_view> Localer::GetLocalerList() {
  return kLanguages;
}

void Localer::Init() {
  Reload(GetSystemLanguage());
}

void Localer::Reload(std::string_view language) {
  tables[0] = Load(language);
  tables[1] = Load(kDefaultLanguage);
  if (!tables[0]) {
    LogWarning("CAN'T FIND LOCALE '{}'. LOADING DEFAULT LOCALE '{}'.", language, kDefaultLanguage);
  }
  // Comes after both tables are set, because listeners ask for their texts at once.
  EventManager::OnLocalizationLoadedEvent.Call();
}

void Localer::SetLanguage(std::string_view language) {
  // Init() reads the language from the preferences, so it has to be stored first.
  Prefs().SetString(kPreference, language);
  Prefs().Flush();
  Init();
}

void Localer::SetSystemLanguage() {
  const Device& device = TheDevice();
  // Some systems know Malay by its code only.
  std::string code = device.locale.substr(0, 2);
  // The parameter is unsigned because std::tolower() is undefined for negative values, which a
  // plain char can have.
  std::ranges::transform(code, code.begin(), [](unsigned char c) { return std::tolower(c); });
  const std::string_view language =
      device.language.empty() && code == "ms" ? "Malay" : std::string_view(device.language);
  const bool known = std::ranges::find(kLanguages, language) != std::end(kLanguages);
  // SetLanguage() doesn't check its argument, so a device language that isn't in the list is
  // replaced here.
  SetLanguage(known ? language : kDefaultLanguage);
}

std::string Localer::GetSystemLanguage() {
  return Prefs().GetString(kPreference, kDefaultLanguage);
}

bool Localer::HasText(std::string_view key) {
  return FindText(key) != nullptr;
}

std::string Localer::GetText(std::string_view key) {
  if (const std::string* text = FindText(key)) return *text;
  // Stays quiet if the current language has no table, as before the first Init(); otherwise every
  // text missing in English too would be logged.
  if (tables[0] && !key.empty()) LogWarning("the key \"{}\" has no text", key);
  return fmt::format("#{}#", key);
}

std::string Localer::Fill(std::string_view text, std::span<const std::string> values) {
  std::string filled;
  // With the values "3" and "5", "{0} of {1}" becomes "3 of 5". Inserted values are not searched,
  // so braces in them stay.
  for (std::size_t at = 0; at < text.size(); ++at) {
    // A translator's slip must not stop the game: a placeholder without a value stays as it is.
    const bool isPlace = text[at] == '{' && at + 2 < text.size() && text[at + 2] == '}';
    // Only one character is read, so "{10}" is no placeholder. A character below '0' gives a
    // negative number, which wraps to a huge one and fails the next check.
    const auto number = isPlace ? static_cast<std::size_t>(text[at + 1] - '0') : values.size();
    if (number < values.size()) {
      filled += values[number];
      // Skips the digit; the loop's own step then skips the closing brace.
      at += 2;
    } else {
      filled += text[at];
    }
  }
  return filled;
}

std::string_view Localer::GetMonthNameByNumber(int month) {
  // Any other number gives an empty key.
  return month >= 1 && month <= 12 ? kMonths[month - 1] : std::string_view();
}
