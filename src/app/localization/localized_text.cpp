#include "app/localization/localized_text.h"

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"
#include "engine/ui/label.h"

void LocalizedText::Enabled() {
  _events.On(EventManager::OnLocalizationLoadedEvent, [this] { RefreshText(); });
  RefreshText();
}

void LocalizedText::SetTextID(std::string_view key) {
  _textId = key;
  RefreshText();
}

void LocalizedText::RefreshText() {
  if (Label* label = Get<Label>()) {
    label->SetText(Localer::GetText(_textId));
  } else {
    LogError("{} has a localized text but no label", Name());
  }
}

namespace {

struct TextStyle {
  std::string key, language;
  Color color;
  float fontSize = 0, smallest = 0, largest = 0;  // with a largest size, the text fits itself in

  void Fields(FieldVisitor& field) {
    field("key", key);
    field("language", language);
    field("color", color);
    field("fontSize", fontSize);
    field("minFont", smallest);
    field("maxFont", largest);
  }
};

struct TextStyles {
  std::vector<TextStyle> styles;
  void Fields(FieldVisitor& field) { field("styles", styles); }
};

}  // namespace

void LocalizedTextConfig::Started() {
  const LocalizedText* text = Get<LocalizedText>();
  Label* label = Get<Label>();
  static const auto styles = Resources().Data<TextStyles>("Data/Locales/TextStyles");
  if (!text || !label || !styles) return;
  const std::string language = Localer::GetSystemLanguage();
  for (const TextStyle& style : styles->styles) {
    if (style.key != text->TextID() || style.language != language) continue;
    label->SetTint(style.color);
    label->SetFontSize(style.fontSize);
    if (style.largest > 0) label->SetAutoSize(style.smallest, style.largest);
  }
}
