#pragma once

#include <string>

#include "engine/scene/component.h"

// Gives the label beside it the look that is kept for its text's key in the player's language: some
// languages need smaller letters in some places. The looks of all keys are in the streaming file
// "Locales/LocalerSettings.json", if there is one.
class LocalizedTextConfig : public Component {
 public:
  static void InitAllSettings();  // reads the file anew

  void Started() override;

  // ---- For a tool that edits the looks. Each change is written at once.
  void SaveTextSettings(const std::string& language);  // as the label looks now
  void RemoveTextSettings(const std::string& language);
  void RemoveAllTextSettings();
  bool IsLanguageSettingsSaved(const std::string& language) const;
  bool IsIDSettingsSaved() const;
  // Show the text and the look of another language than the player's.
  void ReloadTextValue(const std::string& language);
  void ReloadSettings(const std::string& language);

 private:
  std::string Key() const;
};
