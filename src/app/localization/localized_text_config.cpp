/*
 * Keeps one table of label looks, by text key and then by language, that all components share. It
 * is read from the file on first use, and a component applies the entry for its own key when it
 * starts. The editing methods change the table first and then write the whole file anew. A
 * component without a LocalizedText has an empty key.
 */
#include "app/localization/localized_text_config.h"

#include <filesystem>
#include <fstream>
#include <optional>
#include <vector>

#include "app/localization/localer.h"
#include "app/localization/localized_text.h"
#include "engine/basics/log.h"
#include "engine/basics/ordered_map.h"
#include "engine/files/named_fields.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"
#include "engine/ui/label.h"

namespace {

constexpr const char* kFile = "Locales/LocalerSettings.json";

struct TextColor : Color {
  void Fields(FieldVisitor& field) { FIELDS(r, g, b, a); }
};

struct TextFieldSettings {
  // The inner braces fill the Color that it derives from.
  TextColor color{{0, 0, 0, 0}};
  float fontSize = 0;
  bool autoSize = false;  // uses the largest size that fits, between the next two
  float minFont = 0, maxFont = 0;

  void Fields(FieldVisitor& field) { FIELDS(color, fontSize, autoSize, minFont, maxFont); }
};

// The file is a list of keys, each with a list of languages, each with a look. Every inner level is
// a JSON text inside a string.
struct DictionaryPair {
  std::string Key, Value;
  void Fields(FieldVisitor& field) { FIELDS(Key, Value); }
};
struct DictionaryMod {
  std::vector<DictionaryPair> DictList;
  void Fields(FieldVisitor& field) { field("DictList", DictList); }
};

using Looks = OrderedMap<std::string, OrderedMap<std::string, TextFieldSettings>>;
std::optional<Looks> allTextSettings;  // by key and language; read when first needed

// Text that can't be parsed is logged and gives a record with default values, so that one bad
// entry doesn't stop the others from loading.
template <class Record>
Record Parse(const std::string& text) {
  Record record;
  const JsonDocument document(text);
  if (document.Ok()) {
    FromJson(document.Root(), record);
  } else {
    LogError("{}: {}", kFile, document.Error());
  }
  return record;
}

Looks& AllLooks() {
  if (!allTextSettings) LocalizedTextConfig::InitAllSettings();
  // InitAllSettings() creates the table even if there is no file, so there is always one to
  // return.
  return *allTextSettings;
}

// Null if the key or the language has no look. The pointer leads into the shared table, so it must
// not be kept across a change or a reread.
const TextFieldSettings* GetSavedSettings(const std::string& key, const std::string& language) {
  const auto* languages = AllLooks().Find(key);
  return languages ? languages->Find(language) : nullptr;
}

// Deletes the file if no look is left.
void SaveAllSettingsToFile() {
  DictionaryMod keys;
  for (const auto& [key, looks] : AllLooks()) {
    DictionaryMod languages;
    for (const auto& [language, look] : looks) {
      // Built from the inside out: each look becomes a text in the list of languages, and that
      // list becomes a text in the list of keys. InitAllSettings() unpacks them in the opposite
      // order.
      languages.DictList.push_back({language, ToJsonText(look)});
    }
    keys.DictList.push_back({key, ToJsonText(languages)});
  }
  const std::filesystem::path file = Resources().StreamingPath(kFile);
  std::error_code error;
  if (keys.DictList.empty()) {
    // A file that doesn't exist is no error here.
    std::filesystem::remove(file, error);
  } else {
    std::filesystem::create_directories(file.parent_path(), error);
    std::ofstream stream(file);
    // Output is buffered, so a failed write may only show after the flush.
    if (!(stream << ToJsonText(keys)).flush()) error = std::make_error_code(std::errc::io_error);
  }
  if (error) LogError("{} can't be changed: {}", file.string(), error.message());
}

}  // namespace

void LocalizedTextConfig::InitAllSettings() {
  Looks& looks = allTextSettings.emplace();
  // A missing file counts as an empty list and logs nothing.
  const DictionaryMod keys = Parse<DictionaryMod>(Resources().StreamingFile(kFile).value_or("{}"));
  for (const auto& [key, text] : keys.DictList) {
    // If a key is listed twice, the later entry replaces the earlier one with all its languages.
    looks[key].clear();
    const DictionaryMod languages = Parse<DictionaryMod>(text);
    for (const auto& [language, look] : languages.DictList) {
      looks[key][language] = Parse<TextFieldSettings>(look);
    }
  }
}

void LocalizedTextConfig::Started() {
  ReloadSettings(Localer::GetSystemLanguage());
}

std::string LocalizedTextConfig::Key() const {
  const auto* text = Get<LocalizedText>();
  return text ? text->TextID() : std::string();
}

void LocalizedTextConfig::ReloadSettings(const std::string& language) {
  const TextFieldSettings* look = GetSavedSettings(Key(), language);
  Label* label = Get<Label>();
  // Without a saved look the label stays as it is, even if it still has that of another language.
  if (!look || !label) return;
  label->SetTint(look->color);
  label->SetFontSize(look->fontSize);
  // A largest size of 0 means that the size is fixed; SaveTextSettings() relies on the same rule.
  look->autoSize ? label->SetAutoSize(look->minFont, look->maxFont) : label->SetAutoSize(0, 0);
}

void LocalizedTextConfig::ReloadTextValue(const std::string& language) {
  // This switches the whole game's texts, not just this label's.
  if (Get<LocalizedText>()) Localer::Reload(language);
}

bool LocalizedTextConfig::IsLanguageSettingsSaved(const std::string& language) const {
  return GetSavedSettings(Key(), language) != nullptr;
}

bool LocalizedTextConfig::IsIDSettingsSaved() const {
  return AllLooks().Contains(Key());
}

void LocalizedTextConfig::SaveTextSettings(const std::string& language) {
  const Label* label = Get<Label>();
  if (!label) return;
  const auto [smallest, largest] = label->AutoSize();
  // Automatic sizes of 12 to 30 are saved with `autoSize` set; 0 and 0 leave it off. An older look
  // for the same key and language is overwritten.
  AllLooks()[Key()][language] = {
      {label->Tint()}, label->FontSize(), largest > 0, smallest, largest};
  SaveAllSettingsToFile();
}

void LocalizedTextConfig::RemoveTextSettings(const std::string& language) {
  auto* languages = AllLooks().Find(Key());
  if (languages) languages->Remove(language);
  // With its last language gone, the key goes too, so that IsIDSettingsSaved() doesn't find an
  // empty entry. Either way the file is written once.
  !languages || languages->empty() ? RemoveAllTextSettings() : SaveAllSettingsToFile();
}

void LocalizedTextConfig::RemoveAllTextSettings() {
  // Remove() tells whether the key was there; if not, the file is left alone.
  if (!AllLooks().Remove(Key())) return LogError("The text {} has no look of its own", Key());
  SaveAllSettingsToFile();
}
