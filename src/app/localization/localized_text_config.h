#pragma once

#include <string>

#include "engine/scene/component.h"

// Gives its object's label the look that is saved for the text's key in the player's language: some
// languages need smaller characters in some places. All looks are in the streaming file
// "Locales/LocalerSettings.json", if there is one.
class LocalizedTextConfig : public Component {
 public:
  static void InitAllSettings();  // rereads the file

  void Started() override;

  // ---- For a tool that edits the looks. Each change is written at once.
  void SaveTextSettings(const std::string& language);  // as the label looks now
  void RemoveTextSettings(const std::string& language);
  void RemoveAllTextSettings();
  bool IsLanguageSettingsSaved(const std::string& language) const;
  bool IsIDSettingsSaved() const;
  // Preview the text and the look of another language.
  void ReloadTextValue(const std::string& language);
  void ReloadSettings(const std::string& language);

 private:
  std::string Key() const;
};
